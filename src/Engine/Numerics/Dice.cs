using System.Numerics;

namespace Engine.Numerics;

/// <summary>A small repeatable random stream: the same seed gives the same numbers on every machine.</summary>
public sealed class Dice(int seed)
{
    /// <summary>The state from which the next number comes. Seeds that follow each other are spread far apart.</summary>
    private uint state = (uint)seed * 2654435761u + 0x9E3779B9u;

    /// <summary>Returns a random number from 0 up to, but not including, 1.</summary>
    public float Next() => (Roll() >> 8) * (1f / 16777216f);

    /// <summary>Returns a random number between two others.</summary>
    public float Between(float low, float high) => low + (high - low) * Next();

    /// <summary>Returns a random number from -reach to reach.</summary>
    public float Around(float reach) => (Next() * 2 - 1) * reach;

    /// <summary>Returns a value up to the given share higher or lower.</summary>
    public float Vary(float value, float share) => value * (1 + Around(share));

    /// <summary>Returns a random whole number from 0 up to, but not including, the count.</summary>
    public int Below(int count) => (int)(Next() * count);

    /// <summary>Returns true in the given share of calls.</summary>
    public bool Chance(float share) => Next() < share;

    public T Pick<T>(params ReadOnlySpan<T> choices) => choices[Below(choices.Length)];

    /// <summary>Returns a random direction, every one equally likely.</summary>
    public Vector3 Direction()
    {
        float height = Around(1), angle = Next() * MathF.Tau, flat = MathF.Sqrt(1 - height * height);
        return new(flat * MathF.Cos(angle), height, flat * MathF.Sin(angle));
    }

    /// <summary>Returns a random direction over the ground.</summary>
    public Vector3 Heading()
    {
        var (sin, cos) = MathF.SinCos(Next() * MathF.Tau);
        return new(cos, 0, sin);
    }

    /// <summary>Returns a random point inside the circle of radius 1, every one equally likely.</summary>
    public Vector2 InDisc() => PlaceInDisc(Next(), Next());

    /// <summary>Returns a random point in the cube from -1 to 1.</summary>
    public Vector3 InCube() => new(Around(1), Around(1), Around(1));

    /// <summary>Returns the point inside the circle of radius 1 that belongs to two random numbers from 0 to 1.</summary>
    internal static Vector2 PlaceInDisc(float turn, float area)
    {
        float angle = turn * MathF.Tau, distance = MathF.Sqrt(area);
        return new(distance * MathF.Cos(angle), distance * MathF.Sin(angle));
    }

    /// <summary>Returns 32 random bits, all equally likely.</summary>
    internal uint Roll()
    {
        // A permuted congruential generator (PCG) of 32 bits. Other factors would change everything that is made from seeds.
        state = state * 747796405u + 2891336453u;
        uint word = ((state >> (int)((state >> 28) + 4)) ^ state) * 277803737u;
        return (word >> 22) ^ word;
    }
}
