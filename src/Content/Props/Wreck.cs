using System.Numerics;
using Content.Places;
using Content.Shaping;

namespace Content.Props;

/// <summary>The black frame of a house that burnt down: corner posts, what is left of the beams, fallen rafters.</summary>
public static class Wreck
{
    /// <summary>Each timber as foot, end and thickness, in metres about the middle of the house.</summary>
    private static readonly (Vector3 From, Vector3 To, float Thick)[] Timbers =
    [
        (new(-2, -.2f, -1.6f), new(-2.05f, 2.7f, -1.6f), .16f), (new(2, -.2f, -1.6f), new(2.1f, 1.9f, -1.7f), .16f),
        (new(-2, -.2f, 1.6f), new(-1.9f, 2.9f, 1.65f), .17f), (new(2, -.2f, 1.6f), new(2, 2.5f, 1.6f), .15f),
        (new(-2.3f, 2.6f, -1.6f), new(-1.8f, 2.75f, 1.95f), .12f), (new(-2.2f, 2.8f, 1.65f), new(2.4f, 2.35f, 1.6f), .13f),
        (new(-1.9f, 2.65f, -1.6f), new(1.2f, .1f, -1.2f), .11f),
        (new(.2f, 0, .6f), new(-.9f, 3.5f, .1f), .1f), (new(1.4f, 0, -.4f), new(-.4f, 1.5f, 1.5f), .1f), (new(-3, .05f, .9f), new(-.4f, .3f, -.7f), .12f),
        (new(.4f, .1f, 2.6f), new(2.9f, .2f, .9f), .11f), (new(2.8f, .1f, -2.3f), new(.9f, .35f, -.4f), .12f),
    ];

    public static void Add(Shape shape, Vector3 middle, float yaw, Theme theme)
    {
        Matrix4x4 house = Matrix4x4.CreateRotationY(yaw) * Matrix4x4.CreateTranslation(middle);
        foreach ((Vector3 from, Vector3 to, float thick) in Timbers)
        {
            Vector3 along = to - from, side = MathF.Abs(along.Y) > along.Length() * .9f ? Vector3.UnitX : Vector3.UnitY;
            Matrix4x4 timber = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateWorld(from, -along, side) * house;
            shape.Block(timber, new(-thick, 0, -thick), new(thick, along.Length(), thick), theme.Weathered(new(.4f, .33f, .28f)), .02f);
        }
    }
}
