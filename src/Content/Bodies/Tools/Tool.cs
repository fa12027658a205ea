using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies.Tools;

/// <summary>
/// A held thing, in metres around the origin: the fist is at the origin, z is the way the thing points, y the way its
/// edge is turned.
/// </summary>
public sealed record Tool(params Tool.Part[] Parts)
{
    public Held Reach { get; init; }

    public sealed record Part(Func<Solid> Shape, Paint Paint, float Crease = 30);
}
