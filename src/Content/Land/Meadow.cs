using System.Numerics;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;
using static Engine.Numerics.Noise;
using static System.MathF;

namespace Content.Land;

/// <summary>
/// Wind-bent grass in squares of four metres. The tufts of a square stand in random order, the broadest first, so that
/// drawing only the first part of a square thins it evenly: that is the whole level of detail.
/// </summary>
public sealed class Meadow(Ground ground, Theme theme, Detail detail)
{
    private const int Cell = 4, Cells = 2 * (int)Ground.PaintedHalf / Cell, BladesInTuft = 5;

    public IEnumerable<Shape> Build() =>
        ParallelEnumerable.Range(0, Cells * Cells).Select(Square).Where(square => square.Triangles > 0);

    private Shape Square(int cell)
    {
        Shape shape = new();
        Dice dice = new(31337 + cell);
        float left = cell % Cells * Cell - Ground.PaintedHalf, near = cell / Cells * Cell - Ground.PaintedHalf;
        int tufts = (int)(Cell * Cell * detail.Blades * theme.Meadow / BladesInTuft);
        for (int tuft = 0; tuft < tufts; tuft++)
        {
            float x = left + dice.Next() * Cell, z = near + dice.Next() * Cell;
            if (x * x + z * z > 29 * 29 || ground.Pool(x, z) > .2f)
                continue;
            (Vector3 colour, float worn) = ground.Surface(x, z);
            if (dice.Next() > worn * 1.2f)
                Tuft(shape, new(x, ground.Height(x, z) - .02f, z), colour * dice.Between(.82f, 1.02f), 1 - (float)tuft / tufts, dice);
        }
        return shape;
    }

    private static void Tuft(Shape shape, Vector3 root, Vector3 colour, float broad, Dice dice)
    {
        float dry = Ground.Dry(root.X, root.Z), tall = Smooth.Step(.42f, .7f, Soft(root.X * .45f + 7, root.Z * .45f));
        float height = (.13f + .17f * tall + .07f * dry) * dice.Between(.75f, 1.3f), width = .011f + .015f * broad * broad;
        Vector3 straw = Vector3.Lerp(colour, new(.64f, .54f, .33f), .25f + .4f * dice.Next() * dry) * 1.06f;
        for (int blade = 0; blade < BladesInTuft; blade++)
        {
            float turn = dice.Next() * Tau, rise = height * dice.Between(.6f, 1.15f);
            Vector3 outward = new(Cos(turn), 0, Sin(turn)), across = new Vector3(-outward.Z, 0, outward.X) * width;
            Vector3 bend = (outward * dice.Between(.15f, .6f) + Theme.Wind * .45f) * rise;
            Vector3 foot = root + outward * dice.Between(0, .1f), tip = foot + Vector3.UnitY * rise * .94f + bend;
            Vector3 normal = Vector3.Normalize(Vector3.UnitY + outward * .35f);
            uint end = shape.Point(tip, normal, straw, rise, .6f);
            if (broad > .7f)
            {
                // These are drawn even far away, where a single triangle does.
                uint near = shape.Point(foot - across, normal, colour * .66f, 0, .15f);
                shape.Face(near, shape.Point(foot + across, normal, colour * .66f, 0, .15f), end);
                continue;
            }
            Vector3 middle = foot + Vector3.UnitY * rise * .62f + bend * .24f;
            uint start = shape.Point(foot, normal, colour * .5f, 0, .1f);
            uint left = shape.Point(middle - across, normal, colour * .92f, rise * .35f, .3f);
            uint right = shape.Point(middle + across, normal, colour * .92f, rise * .35f, .3f);
            shape.Face(start, left, right);
            shape.Face(left, end, right);
        }
    }
}
