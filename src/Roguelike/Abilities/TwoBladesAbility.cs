namespace Roguelike.Abilities;

/// <summary>Switches between two weapons: the long blade is better against giants, the short one against men.</summary>
public sealed class TwoBladesAbility : ActiveAbility
{
    /// <summary>Share of damage that the drawn blade loses against the other kind of foe.</summary>
    private const float Neglected = .15f;

    private bool shashkaDrawn = true;

    public override string AbilityName => "Two Blades";

    public override float Cooldown => 3;

    /// <summary>Returns the share by which the drawn blade hits its own kind of foe harder.</summary>
    public static float BonusAt(int level) => .35f + .1f * ExtraStacksAt(level);

    public override bool WantsAutoUse()
    {
        var nearest = Hostiles.Nearest(At, Body, 9);
        return nearest != null && Hostiles.IsGiant(nearest) != shashkaDrawn;
    }

    public override IEnumerator<Wait> Execute()
    {
        shashkaDrawn = !shashkaDrawn;
        var (name, colour) = shashkaDrawn ? ("SHASHKA", new Colour(.8f, .86f, 1)) : ("KINZHAL", new Colour(1, .85f, .6f));
        Announce(name, colour);
        Shimmer(colour, .8f);
        JuiceKit.PlayEverywhere(SharedSound.Swing, At, 2);
        Log.Info($"[Roguelike] two blades: {name.ToLowerInvariant()} drawn");
        yield return Wait.Seconds(.12f);
    }

    protected override void Subscribe() => Events.AddDamageScaler(DamageScale);

    protected override void Unsubscribe() => Events.RemoveDamageScaler(DamageScale);

    private float DamageScale(CombatTargetComponent victim) =>
        victim == null ? 1
        : Hostiles.IsGiant(victim) == shashkaDrawn ? 1 + BonusAt(Level)
        : 1 - Neglected;
}
