using Engine.Numerics;

namespace Content.Sounds.Synthesis;

public static class DiceExtensions
{
    /// <summary>Returns a random number that is mostly near 0 and seldom beyond 1.</summary>
    public static float Bell(this Dice dice) => (dice.Next() + dice.Next() + dice.Next() - 1.5f) * 1.16f;
}
