using Engine.Numerics;

namespace Content.Sounds.Synthesis;

public static class DiceExtensions
{
    /// <summary>Mostly near 0, seldom beyond 1.</summary>
    public static float Bell(this Dice dice) => (dice.Next() + dice.Next() + dice.Next() - 1.5f) * 1.16f;
}
