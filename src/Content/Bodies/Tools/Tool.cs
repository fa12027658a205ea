using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies.Tools;

/// <summary>
/// A held thing, in metres around the origin: the fist is at the origin, z is the way the thing points, y the way its
/// edge is turned.
/// </summary>
/// <param name="Name">What its object and its surface are called.</param>
public sealed record Tool(string Name, params Tool.Part[] Parts)
{
    public Held Reach { get; init; }

    /// <summary>Named places on it; what hangs on one of them moves with it.</summary>
    public (string Name, Vector3 Place)[] Marks { get; init; } = [];

    /// <summary>Whether the game shows it only at times.</summary>
    public bool Hidden { get; init; }

    /// <param name="Mark">Which mark carries a point, counted from 1; 0 is the thing itself.</param>
    public sealed record Part(Func<Solid> Shape, Paint Paint, float Crease = 30, Func<Vector3, int>? Mark = null);
}
