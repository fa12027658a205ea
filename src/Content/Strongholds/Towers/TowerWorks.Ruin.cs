using System.Numerics;
using Content.Props;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Towers;

internal static partial class TowerWorks
{
    private static readonly Vector3 Old = new(.5f, .465f, .41f), Turf = new(.36f, .4f, .2f), Straw = new(.62f, .53f, .3f);

    /// <summary>What is left of a tower: one corner that still stands, and a ring of stumps through which one sees the grass.</summary>
    private static void Ruin(Edifice made, Dice dice)
    {
        const float half = 2.6f, thick = .8f, course = .72f;
        for (var side = 0; side < Shaft.Sides; side++)
        {
            var turn = Matrix4x4.CreateRotationY(side * MathF.PI / 2);

            // Course upon course, each shorter than the last.
            for (var row = 0; row < 9; row++)
            {
                var low = row == 0 ? -1.4f : row * course;
                for (float left = -half, right; left < half - thick - .05f; left = right)
                {
                    right = MathF.Min(left + dice.Between(1, 1.9f), half - thick);
                    if (half - thick - right < .5f) right = half - thick;
                    var gap = side == 0 && MathF.Abs((left + right) / 2 + .3f) < .8f;
                    if ((row + 1) * course > Broken(side + (left + right + 2 * half) / 4 / half) + dice.Around(.2f)
                        || gap) continue;
                    var stone = Old * dice.Between(.84f, 1.16f) * (.8f + .05f * row)
                        + new Vector3(dice.Around(.015f), 0, dice.Around(.02f));
                    var proud = dice.Around(.05f);
                    made.Body.Block(turn, new(left + .015f, low, -half - proud),
                        new(right - .015f, (row + 1) * course - .02f, -half + thick), stone, 0, .02f, row == 0 ? .5f : .8f);
                    if (dice.Chance(.3f))
                        made.Body.Slab(At(left + .05f, -half + .04f), At(right - .05f, -half + .04f),
                            At(right - .05f, -half + thick - .06f), At(left + .05f, -half + thick - .06f), Vector3.UnitY, Turf);

                    Vector3 At(float x, float z) => Vector3.Transform(new(x, (row + 1) * course, z), turn);
                }
            }
        }
        // Stones that fell, most of them where the wall is lowest.
        for (var stone = 0; stone < 15; stone++)
        {
            var angle = -1.57f + dice.Around(1.5f);
            var far = dice.Between(.4f, 4.4f);
            var size = dice.Between(.28f, .6f) * (far > 3.9f ? .8f : 1);
            Vector3 at = new(MathF.Cos(angle) * far, 0, MathF.Sin(angle) * far);
            made.Body.Block(Turns(dice) * Matrix4x4.CreateTranslation(at), new(-size, -size * .5f, -size * .7f),
                new(size, size * .8f, size * .7f), Old * dice.Between(.85f, 1.15f), 0, .06f, .6f);
        }
        // Grass has taken the floor and the ledges.
        for (var tuft = 0; tuft < 34; tuft++)
        {
            Vector3 at = tuft < 20 ? new(dice.Around(1.7f), .04f, dice.Around(1.7f)) : new(dice.Around(4), 0, dice.Around(4));
            Tuft(made.Body, dice, at, dice.Between(.35f, .75f));
        }
        Beam(made.Body, new(-1.9f, 2.7f, 1.9f), new(1.3f, .1f, -1.2f), .13f);
        Beam(made.Body, new(.3f, 2.2f, 2), new(1.6f, .15f, -3.4f), .11f);

        static float Broken(float round) =>
            .9f + .5f * MathF.Sin(round * 5) + 5.6f * MathF.Pow(MathF.Max(0, 1 - MathF.Abs(round - 2.1f) / .95f), 1.3f);

        static Matrix4x4 Turns(Dice dice) =>
            Matrix4x4.CreateFromYawPitchRoll(dice.Next() * 6, dice.Around(.4f), dice.Around(.4f));
    }

    private static void Tuft(Shape shape, Dice dice, Vector3 at, float high)
    {
        for (var blade = 0; blade < 3; blade++)
        {
            var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
            Vector3 side = new Vector3(cos, 0, -sin) * high * .16f, tip = at + new Vector3(sin * .35f, 1, cos * .35f) * high;
            shape.Facet(at - side, at + side, tip, Vector3.UnitY - Vector3.UnitZ,
                Vector3.Lerp(Turf, Straw, dice.Next()) * dice.Between(.85f, 1.15f));
        }
    }

    private static void Beam(Shape shape, Vector3 from, Vector3 to, float thick)
    {
        var along = to - from;
        var timber = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateWorld(from, -along, Vector3.UnitY);
        shape.Block(timber, new(-thick, 0, -thick), new(thick, along.Length(), thick), Timber * .72f, 0);
    }
}
