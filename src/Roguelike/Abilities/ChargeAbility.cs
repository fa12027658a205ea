namespace Roguelike.Abilities;

/// <summary>Sends the hero's kinsmen against a single foe.</summary>
public sealed class ChargeAbility : ActiveAbility
{
    public static readonly Colour DrumBronze = new(.92f, .68f, .35f);

    /// <summary>Metres from the hero within which the nearest foe is found.</summary>
    private const float CommandRange = 16;

    /// <summary>Degrees to either side of the hero's direction within which the foe must stand.</summary>
    private const float FrontHalfAngle = 70;

    public override string AbilityName => "Charge";

    public override float Cooldown => 16;

    private float ChargeSeconds => Lasting(SecondsAt(Level));

    public static float SecondsAt(int level) => 6 + 2 * ExtraStacksAt(level);

    /// <summary>Returns the hero's locked target, or the nearest foe in front of him.</summary>
    public static CombatTargetComponent? KinTarget(PlayerController hero)
    {
        if (hero.Targetable == null) return null;
        var locked = hero.LockedTarget;
        if (locked != null && locked.IsAlive) return locked;
        Nearest<CombatTargetComponent> nearest = new(hero.Transform.Position, CommandRange);
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
            if (Hostiles.AreHostile(candidate, hero.Targetable) && hero.Faces(candidate, FrontHalfAngle))
                nearest.Weigh(candidate, candidate.Position);
        return nearest.Found;
    }

    public override bool CanUse() =>
        Array.Exists(SceneQuery.All<AllyFollower>(), IsKinsman) && KinTarget(Hero) != null;

    public override bool WantsAutoUse()
    {
        var target = KinTarget(Hero);
        return target != null && Hostiles.IsGiant(target) && Vector3.Distance(target.Position, At) < 8;
    }

    public override IEnumerator<Wait> Execute()
    {
        var target = KinTarget(Hero);
        if (target == null) yield break;
        foreach (var ally in SceneQuery.All<AllyFollower>())
            if (IsKinsman(ally)) ally.Charge(target, ChargeSeconds);
        JuiceKit.PlayEverywhere(SharedSound.ChargeDrum, At);
        CoopFx.Show(CoopFx.Kind.Glow, target.Position);
        Announce("CHARGE", DrumBronze);
        Log.Info($"{LogMarkers.WarCharge} -> {target.Name} ({ChargeSeconds:0.#}s)");
    }

    private bool IsKinsman(AllyFollower ally) => ally != null && ally.Leader == Hero;
}
