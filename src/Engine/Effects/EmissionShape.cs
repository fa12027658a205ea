using System.Numerics;
using Engine.Numerics;

namespace Engine.Effects;

/// <summary>
/// Where particles come into the world, seen from the system's object, and the way they go. By default a point that sends them
/// forward.
/// </summary>
public readonly record struct EmissionShape
{
    private readonly Kind kind;
    private readonly Vector3 size;

    private EmissionShape(Kind kind, Vector3 size) => (this.kind, this.size) = (kind, size);

    private enum Kind
    {
        Point,
        Box,
        Sphere,
        Cone,
        Circle,
    }

    public Vector3 Centre { get; init; }

    /// <summary>Sends each particle in a direction of its own.</summary>
    public bool Scatters { get; init; }

    /// <summary>Anywhere in a box, all forward.</summary>
    public static EmissionShape Box(Vector3 size) => new(Kind.Box, size);

    /// <summary>Anywhere in a ball, away from its centre.</summary>
    public static EmissionShape Sphere(float radius) => new(Kind.Sphere, new(radius));

    /// <summary>From a disc forward, leaning outward by as much as the angle at its rim.</summary>
    public static EmissionShape Cone(float angle, float radius) => new(Kind.Cone, new(radius, radius, angle));

    /// <summary>Anywhere on a disc across the forward axis, away from its centre.</summary>
    public static EmissionShape Circle(float radius) => new(Kind.Circle, new(radius));

    /// <summary>A place and a direction of length 1.</summary>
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
            case Kind.Cone or Kind.Circle:
                var (sine, cosine) = MathF.SinCos(dice.Next() * MathF.Tau);
                Vector3 outward = new(cosine, sine, 0);
                var reach = MathF.Sqrt(dice.Next());
                place = outward * (size.X * reach);
                var (aside, ahead) = kind == Kind.Circle ? (1, 0) : MathF.SinCos(size.Z * reach * Angles.ToRadians);
                direction = outward * aside + Vector3.UnitZ * ahead;
                break;
        }
        return (Centre + place, Scatters ? dice.Direction() : direction);
    }
}
