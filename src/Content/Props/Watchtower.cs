using System.Numerics;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Props;

/// <summary>
/// A family's tower, 15 m to the capstone: a tapering shaft of dressed stone, a balcony on brackets on every side, merlons,
/// and a pyramid roof in steps. Stones are single slabs standing a little proud of dark mortar; a ruin lacks the upper ones.
/// </summary>
public sealed class Watchtower(Shape shape, Matrix4x4 frame, Theme theme, bool ruin)
{
    private const float Shaft = 10.9f, HalfFoot = 2.15f, HalfTop = 1.5f, Course = (Shaft + .3f) / 25;
    private static readonly Vector3 Stone = new(.6f, .53f, .43f), Slate = new(.4f, .38f, .37f);
    private static readonly Vector3 Mortar = new(.27f, .24f, .21f), Dark = new(.1f, .085f, .08f);
    private Dice dice = new(1300);

    public void Build()
    {
        for (int side = 0; side < 4; side++)
        {
            Matrix4x4 face = Matrix4x4.CreateRotationY(side * PI / 2) * frame;
            Backing(face, side);
            Courses(face, side);
            if (side == 0)
                Flat(face, -.5f, .5f, 3.1f, 4.75f, .005f, Dark);
            Flat(face, -.11f, .11f, 6.2f, 7, .005f, Dark);
            if (ruin)
                continue;
            Balcony(face);
            Merlons(face);
        }
        if (!ruin)
            Roof();
    }

    private static float Half(float height) => float.Lerp(HalfFoot, HalfTop, height / Shaft);

    /// <summary>How high the wall still stands; the four sides agree at their corners.</summary>
    private float Top(int side, float x) => !ruin
        ? Shaft
        : 7.2f + 3.4f * Noise.Soft((side + x / (2 * HalfTop) + .5f) % 4 * 1.7f, .5f) - 2.2f * Smooth.Step(.9f, .2f, Abs(side - 1.4f + x));

    private static Vector3 On(Matrix4x4 face, float x, float y, float proud) => Vector3.Transform(new(x, y, Half(y) + proud), face);

    /// <summary>An upright piece of one side, a little darker at its foot.</summary>
    private void Flat(Matrix4x4 face, float left, float right, float low, float high, float proud, Vector3 colour) => shape.Slab(
        On(face, left, low, proud), On(face, right, low, proud), On(face, right, high, proud), On(face, left, high, proud),
        Vector3.TransformNormal(Vector3.UnitZ, face), colour, colour * .86f);

    private void Backing(Matrix4x4 face, int side)
    {
        int strips = ruin ? 8 : 1;
        Vector3 mortar = theme.Sooted(Mortar), outward = Vector3.TransformNormal(Vector3.UnitZ, face);
        for (int strip = 0; strip < strips; strip++)
        {
            float left = 2f * strip / strips - 1, right = 2f * (strip + 1) / strips - 1, top = Top(side, (left + right) / 2 * HalfTop);
            Vector3 Edge(float x, float y) => On(face, x * Half(y), y, -.02f);
            shape.Slab(Edge(left, -.6f), Edge(right, -.6f), Edge(right, top), Edge(left, top), outward, mortar);
        }
    }

    private void Courses(Matrix4x4 face, int side)
    {
        for (float low = -.3f; low < Shaft - .1f; low += Course)
        {
            float high = low + Course - .035f, half = Half(low) + .02f, weather = .72f + .28f * Min(1, (low + .8f) / 3.2f);
            for (float x = -half; x < half - .02f;)
            {
                float wide = dice.Between(.45f, 1.05f), end = x + wide > half - .35f ? half : x + wide;
                if (high < Top(side, (x + end) / 2))
                    foreach ((float left, float right) in Around(x, end, low, high, side))
                    {
                        Vector3 stone = theme.Sooted(Stone * dice.Between(.8f, 1.08f) * weather + new Vector3(dice.Around(.02f), 0, 0));
                        Flat(face, left + .015f, right - .015f, low, high, dice.Between(.015f, .05f), stone);
                    }
                x = end;
            }
        }
    }

    /// <summary>What is left of a stone beside the door, which one climbs to, or beside a slit for arrows.</summary>
    private static IEnumerable<(float Left, float Right)> Around(float left, float right, float low, float high, int side)
    {
        float gap = side == 0 && low < 4.7f && high > 3.15f ? .47f : low < 6.95f && high > 6.25f ? .11f : 0;
        if (gap == 0 || left >= gap || right <= -gap)
            return [(left, right)];
        return new[] { (Left: left, Right: Min(right, -gap)), (Left: Max(left, gap), Right: right) }.Where(part => part.Right - part.Left > .08f);
    }

    private void Balcony(Matrix4x4 face)
    {
        float back = Half(9.4f) - .1f;
        Vector3 stone = theme.Sooted(Stone * .94f);
        foreach (float x in (ReadOnlySpan<float>)[-.62f, 0, .62f])
            shape.Block(face, new(x - .11f, 8.75f, back), new(x + .11f, 9.3f, back + .48f), stone * .8f, .02f);
        shape.Block(face, new(-.85f, 9.3f, back), new(.85f, 10.15f, back + .56f), stone, .015f);
        shape.Block(face, new(-.92f, 10.15f, back), new(.92f, 10.28f, back + .64f), theme.Snowed(stone * 1.08f, Vector3.UnitY), .03f);
        foreach (float x in (ReadOnlySpan<float>)[-.42f, .42f])
            Flat(face, x - .07f, x + .07f, 9.5f, 9.95f, .48f, Dark);
    }

    private void Merlons(Matrix4x4 face)
    {
        Vector3 stone = theme.Sooted(Stone);
        float edge = HalfTop + .14f, floor = Shaft + .12f;
        shape.Block(face, new(-edge, Shaft - .12f, edge - .4f), new(edge, floor, edge), stone * 1.03f);
        foreach (float x in (ReadOnlySpan<float>)[-1.33f, -.66f, 0, .66f, 1.33f])
        {
            bool corner = Abs(x) > 1;
            float wide = corner ? .28f : .18f, high = floor + dice.Between(.5f, .62f) + (corner ? .2f : 0);
            Vector3 colour = theme.Snowed(stone * dice.Between(.86f, 1.06f), Vector3.UnitY * .42f);
            shape.Block(face, new(x - wide, floor, edge - .34f), new(x + wide, high, edge - .02f), colour, .03f);
        }
    }

    private void Roof()
    {
        const int steps = 6;
        Vector3 slate = theme.Sooted(Slate), snow = theme.Snowed(slate, Vector3.UnitY);
        for (int step = 0; step < steps; step++)
        {
            float low = Shaft + .12f + step * .52f, half = float.Lerp(1.22f, .3f, step / (steps - 1f)), drift = half - .03f;
            Matrix4x4 turn = Matrix4x4.CreateRotationY(dice.Around(.02f)) * frame;
            shape.Block(turn, new(-half, low, -half), new(half, low + .56f, half), slate * dice.Between(.9f, 1.08f), .1f);
            if (theme.Snow > 0)
                shape.Block(turn, new(-drift, low + .5f, -drift), new(drift, low + .64f, drift), snow, .08f);
        }
        shape.Block(frame, new(-.16f, 14.1f, -.16f), new(.16f, 15, .16f), slate * 1.1f, .1f);
    }
}
