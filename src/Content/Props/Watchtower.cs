using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Props;

/// <summary>
/// Tower of a family, modelled 15 m high to the capstone and then scaled to one metre: a tapering shaft of dressed stone, a balcony on
/// each side, merlons, and a stepped pyramid roof. The stones stand a little proud of dark mortar; a ruin or an unfinished tower lacks
/// the upper ones.
/// </summary>
public sealed class Watchtower
{
    /// <summary>Metres from the ground to the capstone before the tower is scaled.</summary>
    internal const float Height = 15;

    /// <summary>Half the shaft's width at its foot and at its top, in metres.</summary>
    internal const float HalfFoot = 2.15f, HalfTop = 1.5f;

    /// <summary>Height of the shaft, in metres.</summary>
    private const float Shaft = 10.9f;

    /// <summary>Height of a course, in metres. There are 17 of them, the first of which begins 30 cm below the ground.</summary>
    private const float Course = (Shaft + .3f) / 17;

    private static readonly Vector3 Stone = new(.62f, .55f, .45f), Slate = new(.42f, .39f, .38f),
        Mortar = new(.28f, .245f, .215f), Dark = new(.1f, .085f, .08f);

    private readonly Shape shape = new();
    private readonly Dice dice = new(1300);
    private readonly float built;
    private readonly bool ragged;

    private Watchtower(float built, bool ragged) => (this.built, this.ragged) = (built, ragged);

    /// <param name="built">Share of the shaft that stands; only a whole tower has its roof.</param>
    /// <param name="ragged">Whether the upper edge is broken instead of cleanly laid.</param>
    public static Shape Raise(float built = 1, bool ragged = false)
    {
        Watchtower tower = new(built * Shaft, ragged);
        for (var side = 0; side < 4; side++) tower.Wall(side, Matrix4x4.CreateRotationY(side * PI / 2));
        if (built >= 1 && !ragged) tower.Roof();
        return new Shape().With(tower.shape, Matrix4x4.CreateScale(1 / Height));
    }

    private static float Half(float height) => float.Lerp(HalfFoot, HalfTop, height / Shaft);

    private static Vector3 On(Matrix4x4 face, float x, float y, float protrusion) =>
        Vector3.Transform(new(x, y, Half(y) + protrusion), face);

    /// <summary>Returns the height up to which the wall stands at a place of a side. The four sides agree at their corners.</summary>
    private float Top(int side, float x) => ragged
        ? built * (.62f + .38f * Noise.Soft((side + x / (2 * HalfTop) + .5f) % 4 * 1.7f, .5f))
        : built;

    private void Wall(int side, Matrix4x4 face)
    {
        var outward = Vector3.TransformNormal(Vector3.UnitZ, face);
        var strips = ragged ? 8 : 1;
        for (var strip = 0; strip < strips; strip++)
        {
            float left = 2f * strip / strips - 1, right = 2f * (strip + 1) / strips - 1,
                top = Top(side, (left + right) / 2 * HalfTop);
            shape.Slab(Edge(left, -.6f), Edge(right, -.6f), Edge(right, top), Edge(left, top), outward, Mortar);
        }
        Courses(face, side);
        if (side == 0 && built > 5) AddRectangle(face, left: -.5f, right: .5f, low: 3.1f, high: 4.75f, protrusion: .005f, Dark);
        if (built > 7.2f) AddRectangle(face, -.11f, .11f, 6.2f, 7, .005f, Dark);
        if (built < Shaft || ragged) return;
        Balcony(face);
        Merlons(face);

        Vector3 Edge(float x, float y) => On(face, x * Half(y), y, -.02f);
    }

    /// <summary>Adds an upright rectangle to a side, a little darker at its foot.</summary>
    private void AddRectangle(Matrix4x4 face, float left, float right, float low, float high, float protrusion, Vector3 colour) => shape.Slab(
        On(face, left, low, protrusion), On(face, right, low, protrusion), On(face, right, high, protrusion), On(face, left, high, protrusion),
        Vector3.TransformNormal(Vector3.UnitZ, face), colour, colour * .84f);

    private void Courses(Matrix4x4 face, int side)
    {
        for (var low = -.3f; low < Shaft - .1f; low += Course)
        {
            float high = low + Course - .04f, half = Half(low) + .02f, weather = .7f + .3f * Min(1, (low + .8f) / 3.2f);
            for (var x = -half; x < half - .02f;)
            {
                float width = dice.Between(.7f, 1.4f), end = x + width > half - .4f ? half : x + width;
                if (high < Top(side, (x + end) / 2))
                    foreach (var (left, right) in Around(x, end, low, high, side))
                    {
                        var stone = Stone * dice.Between(.8f, 1.08f) * weather + new Vector3(dice.Around(.02f), 0, 0);
                        AddRectangle(face, left + .015f, right - .015f, low, high, dice.Between(.015f, .06f), stone);
                    }
                x = end;
            }
        }
    }

    /// <summary>Returns the parts of a stone that are left beside the raised door or an arrow slit.</summary>
    private static IEnumerable<(float Left, float Right)> Around(float left, float right, float low, float high, int side)
    {
        // Half the width of the opening at this height. The measures are those of the dark door and slit that Wall adds, but for the
        // few centimetres by which stones may cover their edges.
        var gap = side == 0 && low < 4.7f && high > 3.15f ? .47f : low < 6.95f && high > 6.25f ? .11f : 0;
        if (gap == 0 || left >= gap || right <= -gap) return [(left, right)];
        return new[] { (Left: left, Right: Min(right, -gap)), (Left: Max(left, gap), Right: right) }.Where(
            part => part.Right - part.Left > .08f);
    }

    private void Balcony(Matrix4x4 face)
    {
        var back = Half(9.4f) - .1f;
        var stone = Stone * .94f;
        foreach (var x in (ReadOnlySpan<float>)[-.62f, 0, .62f])
            shape.Block(face, new(x - .11f, 8.75f, back), new(x + .11f, 9.32f, back + .48f), stone * .8f, bevel: 0);
        shape.Block(face, new(-.85f, 9.3f, back), new(.85f, 10.15f, back + .56f), stone, 0);
        shape.Block(face, new(-.92f, 10.13f, back), new(.92f, 10.28f, back + .64f), stone * 1.08f, 0);
        foreach (var x in (ReadOnlySpan<float>)[-.42f, .42f]) AddRectangle(face, x - .07f, x + .07f, 9.5f, 9.95f, .48f, Dark);
    }

    private void Merlons(Matrix4x4 face)
    {
        float edge = HalfTop + .14f, floor = Shaft + .12f;
        shape.Block(face, new(-edge, Shaft - .12f, edge - .4f), new(edge, floor, edge), Stone * 1.03f, 0);
        foreach (var x in (ReadOnlySpan<float>)[-1.33f, -.66f, 0, .66f, 1.33f])
        {
            var corner = Abs(x) > 1;
            float halfWidth = corner ? .28f : .18f, top = floor + dice.Between(.5f, .62f) + (corner ? .2f : 0);
            shape.Block(face, new(x - halfWidth, floor - .03f, edge - .34f), new(x + halfWidth, top, edge - .02f),
                Stone * dice.Between(.86f, 1.06f), 0);
        }
    }

    private void Roof()
    {
        const int steps = 6;
        for (var step = 0; step < steps; step++)
        {
            float low = Shaft + .12f + step * .52f, half = float.Lerp(1.22f, .3f, step / (steps - 1f));
            shape.Block(Matrix4x4.CreateRotationY(dice.Around(.02f)), new(-half, low, -half), new(half, low + .56f, half),
                Slate * dice.Between(.9f, 1.08f), 0, .1f);
        }
        shape.Block(Matrix4x4.Identity, new(-.16f, 14.1f, -.16f), new(.16f, Height, .16f), Slate * 1.1f, 0, .1f);
    }
}
