namespace Roguelike.Feel;

/// <summary>
/// How far one heavy blow carries through a crowd. Every body has a mass; each time the blow has cut through its budget once
/// more, it loses strength.
/// </summary>
public static class Cleave
{
    /// <summary>By difficulty, the easiest first.</summary>
    private static readonly float[] Budgets = [6, 5, 4, 3];

    public static float Budget(int level) => Budgets[RunDifficulty.Clamp(level) - 1];

    public static float BudgetFor(int level, HeroClass heroClass) =>
        Budget(level) + (heroClass == HeroClass.Axeman ? WaveManager.Tuned(Levers.AxeBudget, 2) : 0);

    public static float FalloffFor(HeroClass heroClass) =>
        heroClass == HeroClass.Axeman ? WaveManager.Tuned(Levers.AxeFalloff, .8f) : WaveManager.Tuned(Levers.CleaveFalloff, .5f);

    /// <summary>What is left of the blow for the next victim.</summary>
    public static float Multiplier(float massBefore, float budget, float falloff) =>
        MathF.Pow(falloff, MathF.Floor(massBefore / budget));

    public static float Mass(CombatTargetComponent victim) => 
        victim.Get<PlayerController>() != null ? 1 : FoeKind.Of(victim)?.Mass ?? FoeKind.Giant.Mass;
}
