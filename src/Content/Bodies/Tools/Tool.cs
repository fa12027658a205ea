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

    /// <summary>How it lies in its own mesh: there, the edge is turned along x.</summary>
    public Matrix4x4 Lies { get; init; } = new(0, -1, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1);

    public sealed record Part(Func<Solid> Shape, Paint Paint, float Crease = 30);
}
