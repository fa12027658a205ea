namespace Roguelike.Abilities;

/// <summary>A full turn with the blade held out, which hurts all foes around the hero.</summary>
public sealed class WhirlwindAbility : ActiveAbility
{
    /// <summary>Share of the damage that a wound costs once more while it bleeds.</summary>
    private const float BleedShare = .4f;

    private const float BleedSeconds = 3;

    /// <summary>Damage as a multiple of a light blow's.</summary>
    public static float Multiple => WaveManager.Tuned(BalanceNumbers.WhirlwindLight, 3.5f);

    public override string AbilityName => "Whirlwind";

    public override float Cooldown => 8;

    /// <summary>Returns the factor for the damage to a victim. Giants take less.</summary>
    public static float BodyScale(CombatTargetComponent victim) =>
        Hostiles.IsGiant(victim) ? WaveManager.Tuned(BalanceNumbers.WhirlwindGiant, .3f) : 1;

    /// <summary>Makes the struck foes bleed, and returns how many of them are dead.</summary>
    public static int Bleed(List<CombatTargetComponent> struck, float damage)
    {
        var dead = 0;
        foreach (var victim in struck)
        {
            if (victim == null || !victim.IsAlive) dead++;
            else BleedEffect.Apply(victim, BodyScale(victim) * damage * BleedShare / BleedSeconds, BleedSeconds);
        }
        return dead;
    }

    public override bool WantsAutoUse() => Hostiles.Count(At, Body, 3.4f) > 1;

    public override IEnumerator<Wait> Execute() => Hero.PerformWhirlwind();
}
