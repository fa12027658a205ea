using System.Numerics;
using Engine.Numerics;

namespace Engine.Effects;

/// <summary>
/// The place where particles start, relative to the system's object, and their direction. By default a point that sends them forward.
/// </summary>
public readonly record struct EmissionShape
{
    private readonly Kind kind;

    /// <summary>Size of a box, else the radius; of a cone, z is the angle in degrees instead.</summary>
    private readonly Vector3 size;

    private EmissionShape(Kind kind, Vector3 size) => (this.kind, this.size) = (kind, size);

    private enum Kind
    {
        Point,
        Box,
        Sphere,
        Cone,
    }

    public Vector3 Centre { get; init; }

    /// <summary>Whether each particle gets a random direction.</summary>
    public bool Scatters { get; init; }

    /// <summary>Starts particles anywhere in a box, all forward.</summary>
    public static EmissionShape Box(Vector3 size) => new(Kind.Box, size);

    /// <summary>Starts particles anywhere in a ball, away from its centre.</summary>
    public static EmissionShape Sphere(float radius) => new(Kind.Sphere, new(radius));

    /// <summary>Starts particles on a disc, forward, leaning outward by up to <paramref name="angle"/> degrees at its rim.</summary>
    public static EmissionShape Cone(float angle, float radius) => new(Kind.Cone, new(radius, radius, angle));

    /// <summary>Returns a random start and a direction of length 1.</summary>
    internal (Vector3 Place, Vector3 Direction) Pick(Dice dice)
    {
        var (place, direction) = (default(Vector3), Vector3.UnitZ);
        switch (kind)
        {
            case Kind.Box:
                place = new Vector3(dice.Around(.5f), dice.Around(.5f), dice.Around(.5f)) * size;
                break;
            case Kind.Sphere:
                direction = dice.Direction();
                place = direction * (size.X * MathF.Cbrt(dice.Next()));
                break;
            case Kind.Cone:
                var (sine, cosine) = MathF.SinCos(dice.Next() * MathF.Tau);
                Vector3 outward = new(cosine, sine, 0);
                var reach = MathF.Sqrt(dice.Next());
                place = outward * (size.X * reach);
                var (aside, ahead) = MathF.SinCos(size.Z * reach * Angles.ToRadians);
                direction = outward * aside + Vector3.UnitZ * ahead;
                break;
        }
        return (Centre + place, Scatters ? dice.Direction() : direction);
    }
}
