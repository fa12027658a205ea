using System.Numerics;

namespace Engine.Numerics;

/// <summary>
/// The random stream of the rules, which a seed makes repeatable. What is only seen or heard draws from <see cref="Dice"/> of its own, so that
/// a fight takes the same course whoever watches it.
/// </summary>
public static class Chance
{
    private static Dice dice = new(Environment.TickCount);

    /// <summary>A random number from 0 to 1, both included.</summary>
    public static float Value => (dice.Roll() >> 8) / 16777215f;

    public static void Seed(int seed) => dice = new(seed);

    /// <summary>Returns a random number between two others, both included.</summary>
    public static float Between(float low, float high)
    {
        var share = Value;
        return share < 1 ? low + (high - low) * share : high;
    }

    /// <summary>Returns a random whole number from the low one up to, but not including, the high one.</summary>
    public static int Whole(int low, int below)
    {
        if (below < low) throw new ArgumentException($"There is no whole number from {low} up to {below}.");
        return low + (int)((ulong)dice.Roll() * (uint)(below - low) >> 32);
    }

    /// <summary>Returns a random point inside the circle of radius 1, every one equally likely.</summary>
    public static Vector2 InDisc() => Dice.PlaceInDisc(Value, Value);

    /// <summary>Returns a random point inside the sphere of radius 1, every one equally likely.</summary>
    public static Vector3 InSphere()
    {
        var direction = dice.Direction();
        return direction * MathF.Cbrt(Value);
    }
}
