namespace Roguelike.Abilities;

/// <summary>Throws the dagger at the biggest foe in reach.</summary>
public sealed class KinzhalThrowAbility : ActiveAbility
{
    /// <summary>Metres from the hero within which foes can be hit.</summary>
    private const float Reach = 15;

    private const float FlightSeconds = .16f;

    /// <summary>Share of the dealt damage that the wound costs once more while it bleeds.</summary>
    private const float BleedShare = .4f;

    private const float BleedSeconds = 4;

    /// <summary>Metres beyond which a bot throws the dagger even at a thrall, whom his blade can't reach there.</summary>
    private const float ThrallThrowDistance = 8;

    private static readonly Colour Steel = new(.85f, .9f, .95f);

    public override string AbilityName => "Kinzhal Throw";

    public override float Cooldown => 40;

    /// <summary>Whether each throw has two more blades.</summary>
    public bool SheathOfThree { get; set; }

    private int Blades => Level + (SheathOfThree ? 2 : 0);

    private Vector3 Hand => At + Vector3.UnitY * 1.4f;

    public override bool CanUse() => FindPrey() != null;

    public override bool WantsAutoUse()
    {
        var prey = FindPrey();
        return prey != null && (Hostiles.IsGiant(prey) || Ground.Distance(prey.Position, At) > ThrallThrowDistance);
    }

    public override IEnumerator<Wait> Execute()
    {
        var prey = FindPrey();
        if (prey == null) yield break;
        var targets = ChooseTargets(prey);
        if (Blades == 1) Hero.FaceTarget(prey);
        JuiceKit.PlayEverywhere(SharedSound.KnifeDraw, At);
        JuiceKit.PlayEverywhere(SharedSound.LightThrow, At);
        Announce(Blades == 1 ? "KINZHAL" : SheathOfThree ? $"THREE BLADES ({Blades})" : $"KINZHAL x{Blades}", Steel);
        foreach (var target in targets)
        {
            Run(FlyBlade(Hand, target.AimPoint.Position));
            CoopFx.Send(CoopFx.Kind.Blade, Hand, RoguelikeNetworkManager.IdOf(target), reliable: true);
        }
        yield return Wait.Seconds(FlightSeconds);
        foreach (var target in targets)
            if (Hostiles.AreHostile(target, Body)) Wound(target);
        Log.Info(Blades == 1 ? "[Roguelike] kinzhal thrown"
            : SheathOfThree ? $"[Roguelike] sheath of three: {Blades} blades"
            : $"[Roguelike] kinzhal thrown x{Blades}");
    }

    internal static IEnumerator<Wait> FlyBlade(Vector3 from, Vector3 to)
    {
        var blade = BowVisual.MakeArrow(heavy: false, fire: false, from, Rotations.Look(to - from), knife: true);
        blade.Name = "Kinzhal";
        blade.Transform.LocalScale = new(2);
        try
        {
            for (var elapsed = 0f; elapsed < FlightSeconds; elapsed += Clock.Delta)
            {
                blade.Transform.Place(Vector3.Lerp(from, to, elapsed / FlightSeconds), Rotations.Look(to - from));
                yield return Wait.Frame;
            }
            BowVisual.LeaveStreak(blade);
        }
        finally
        {
            // Also runs when the hero's player leaves the party meanwhile.
            blade.Destroy();
        }
    }

    private CombatTargetComponent? FindPrey() => SkillTargeting.Prey(Hero, Reach);

    /// <summary>Returns a target for each blade: the prey, and any other foes in reach. There may be fewer than blades.</summary>
    private List<CombatTargetComponent> ChooseTargets(CombatTargetComponent prey)
    {
        List<CombatTargetComponent> targets = [prey];
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
        {
            if (targets.Count >= Blades) break;
            if (candidate != prey && Hostiles.AreHostile(candidate, Body) && Ground.Distance(candidate.Position, At) <= Reach) targets.Add(candidate);
        }
        return targets;
    }

    private void Wound(CombatTargetComponent victim)
    {
        var giant = victim.Get<UlmarGiant>();
        var health = victim.Get<HealthComponent>();
        var heavyBlows = WaveManager.Tuned(BalanceNumbers.KinzhalHeavy, 2.5f)
            * (giant != null ? WaveManager.Tuned(BalanceNumbers.KinzhalGiant, 1.4f) : 1);
        var healthShare =
            giant != null && !giant.IsBoss && health != null ? WaveManager.Tuned(BalanceNumbers.KinzhalMaxHp, .04f) * health.MaxHealth : 0;
        var amount = (healthShare + Stats.RollDamage(heavyBlows * Hero.HeavyBlow, forceCrit: false, out var crit)) * BossAffinity.Thrown(victim);
        var at = victim.AimPoint.Position;
        var hostile = victim.Membership.Value == CombatTeam.Enemy;
        var dealt = MeleeStrike.Strike(Body, victim, new(amount, canEvade: true));
        // The hit is always shown as a critical one.
        if (dealt > 0) CoopFx.Show(CoopFx.Kind.Hit, at, dealt, (byte)(hostile ? CoopFx.CritHit | CoopFx.HostileHit : CoopFx.CritHit));
        if (giant != null) Hero.FeelOwn(hitstop: .12f, shake: .3f, shakeSeconds: .25f, fovPunch: 0);
        BleedEffect.Apply(victim, dealt * BleedShare / BleedSeconds, BleedSeconds);
        Log.Info(
            $"[Roguelike] kinzhal hit {victim.Name}{(giant != null ? " (giant)" : "")}: {amount:0} "
            + $"({heavyBlows:0.##}x heavy {Hero.HeavyBlow:0}, dmg x{Stats.DamageMultiplier:0.##}{(crit ? ", crit" : "")}, "
            + $"max-health share {healthShare:0}), dealt {dealt:0}, "
            + $"health {(health != null ? health.CurrentHealth : 0):0}/{(health != null ? health.MaxHealth : 0):0}, "
            + $"bleed {dealt * BleedShare:0} over {BleedSeconds:0}s");
    }
}
