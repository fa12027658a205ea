namespace Roguelike.Feel;

/// <summary>How far one heavy blow carries through several bodies.</summary>
public static partial class Cleave
{
    public static float Mass(CombatTargetComponent victim) => 1;

    public static float Multiplier(float massBefore, float budget, float falloff) =>
        MathF.Pow(falloff, MathF.Floor(massBefore / budget));

    public static float BudgetFor(int level, HeroClass heroClass) => 1;

    public static float FalloffFor(HeroClass heroClass) => .5f;
}
