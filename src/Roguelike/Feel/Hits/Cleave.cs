namespace Roguelike.Feel;

/// <summary>
/// How far a heavy blow cuts through a crowd. Every victim has a mass, and each time their sum has used up the blow's budget once more,
/// the blow gets weaker.
/// </summary>
public static class Cleave
{
    public static float BudgetFor(int level, HeroClass heroClass) =>
        RunDifficulty.CleaveBudget(level) + HeroClasses.Of(heroClass).Kit.CleaveBonus();

    /// <summary>Returns the share of its strength that the blow has left after cutting through a mass.</summary>
    public static float Multiplier(float massBefore, float budget, float falloff) =>
        MathF.Pow(falloff, MathF.Floor(massBefore / budget));

    /// <summary>Returns a victim's mass: 1 for a hero, that of their kind for foes, and a giant's for all others.</summary>
    public static float Mass(CombatTargetComponent victim) =>
        victim.Get<PlayerController>() != null ? 1 : FoeKind.Of(victim)?.Mass ?? FoeKind.Giant.Mass;
}
