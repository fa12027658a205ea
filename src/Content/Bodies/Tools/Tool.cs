using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies.Tools;

/// <summary>
/// A held tool or weapon, in metres around the origin: the fist is at the origin, the tool points along z and its edge is turned to y.
/// </summary>
/// <param name="Name">Name of its object and its material.</param>
public sealed record Tool(string Name, params Tool.Part[] Parts)
{
    /// <summary>Space that the tool takes up in a fist. Things that no fist holds, such as shields, have none.</summary>
    public HeldBounds Reach { get; init; }

    /// <summary>Turns the tool for its own mesh, in which its edge points along x.</summary>
    public Matrix4x4 MeshRotation { get; init; } = new(0, -1, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1);

    public sealed record Part(Func<Solid> Shape, Paint Paint, float Crease = 30);
}
