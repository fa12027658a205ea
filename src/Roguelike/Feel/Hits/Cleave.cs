namespace Roguelike.Feel;

/// <summary>
/// How far a heavy blow cuts through a crowd. Every victim has a mass, and each time their sum has used up the blow's budget once more,
/// the blow gets weaker.
/// </summary>
public static class Cleave
{
    public static float BudgetFor(int level, HeroClass heroClass) =>
        RunDifficulty.CleaveBudget(level) + (heroClass == HeroClass.Axeman ? WaveManager.Tuned(BalanceNumbers.AxeBudget, 2) : 0);

    /// <summary>Returns the share of a blow's strength that is left each time its budget has been used up.</summary>
    public static float FalloffFor(HeroClass heroClass) =>
        heroClass == HeroClass.Axeman ? WaveManager.Tuned(BalanceNumbers.AxeFalloff, .8f) : WaveManager.Tuned(BalanceNumbers.CleaveFalloff, .5f);

    /// <summary>Returns the share of its strength that the blow has left after cutting through a mass.</summary>
    public static float Multiplier(float massBefore, float budget, float falloff) =>
        MathF.Pow(falloff, MathF.Floor(massBefore / budget));

    /// <summary>Returns a victim's mass: 1 for a hero, that of their kind for foes, and a giant's for all others.</summary>
    public static float Mass(CombatTargetComponent victim) =>
        victim.Get<PlayerController>() != null ? 1 : FoeKind.Of(victim)?.Mass ?? FoeKind.Giant.Mass;
}
