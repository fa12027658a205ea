using System.Numerics;

namespace Engine.Graphics;

/// <summary>Builds a band through points that turns its flat side to the eye.</summary>
internal static class Ribbon
{
    /// <param name="Along">Place in the texture along the band.</param>
    public readonly record struct Knot(Vector3 Place, float Width, Vector4 Colour, float Along);

    /// <param name="plane">The direction that the band's flat side faces; the eye when zero.</param>
    /// <param name="roundness">Number of corners that round off each end.</param>
    public static void Fill(ReadOnlySpan<Knot> knots, Camera view, BatchBuffer corners, bool closed, Vector3 plane, int roundness)
    {
        if (knots.Length < 2) return;
        var pieces = closed ? knots.Length : knots.Length - 1;
        var vertices = corners.Quads(pieces);
        var side = Side(knots, 0, view, closed, plane);
        for (var i = 0; i < pieces; i++)
        {
            ref readonly var from = ref knots[i];
            ref readonly var to = ref knots[(i + 1) % knots.Length];
            var nextSide = Side(knots, (i + 1) % knots.Length, view, closed, plane);
            // The piece that closes a band goes on along the texture as far as the one before, instead of back to its start.
            var endAlong = i + 1 < knots.Length ? to.Along : from.Along + (from.Along - knots[i - 1].Along);
            vertices[i * 4] = new(from.Place - side, from.Colour, new(from.Along, 0, 0, 0));
            vertices[i * 4 + 1] = new(from.Place + side, from.Colour, new(from.Along, 1, 0, 0));
            vertices[i * 4 + 2] = new(to.Place + nextSide, to.Colour, new(endAlong, 1, 0, 0));
            vertices[i * 4 + 3] = new(to.Place - nextSide, to.Colour, new(endAlong, 0, 0, 0));
            side = nextSide;
        }
        if (closed || roundness == 0) return;
        Cap(knots[0], knots[0].Place - knots[1].Place, Side(knots, 0, view, closed, plane), corners, roundness);
        Cap(knots[^1], knots[^1].Place - knots[^2].Place, Side(knots, knots.Length - 1, view, closed, plane), corners, roundness);
    }

    /// <summary>Returns the way from a knot to the band's edge beside it.</summary>
    private static Vector3 Side(ReadOnlySpan<Knot> knots, int at, Camera view, bool closed, Vector3 plane)
    {
        var before = at > 0 ? at - 1 : closed ? knots.Length - 1 : 0;
        var after = at < knots.Length - 1 ? at + 1 : closed ? 0 : at;
        var place = knots[at].Place;
        var toEye = plane != default ? plane : view.Orthographic ? -view.Transform.Forward : view.Transform.Position - place;
        var side = Vector3.Cross(knots[after].Place - knots[before].Place, toEye);
        var length = side.Length();
        return length < 1e-9f ? default : side * (knots[at].Width / 2 / length);
    }

    /// <summary>Rounds off an end.</summary>
    /// <param name="outward">Any way that leads on beyond the end.</param>
    private static void Cap(in Knot end, Vector3 outward, Vector3 side, BatchBuffer corners, int roundness)
    {
        var reach = side.Length();
        if (reach == 0 || outward == default) return;
        outward = Vector3.Normalize(outward) * reach;
        // Each quad has two corners in the end's middle, and so is a triangle.
        var room = corners.Quads(roundness);
        for (var i = 0; i < roundness; i++)
        {
            var (from, to) = (At(i, side), At(i + 1, side));
            room[i * 4] = room[i * 4 + 3] = new(end.Place, end.Colour, new(end.Along, .5f, 0, 0));
            room[i * 4 + 1] = new(end.Place + from, end.Colour, new(end.Along, 1, 0, 0));
            room[i * 4 + 2] = new(end.Place + to, end.Colour, new(end.Along, 1, 0, 0));
        }

        Vector3 At(int step, Vector3 side)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * step / roundness);
            return side * cos + outward * sin;
        }
    }
}
