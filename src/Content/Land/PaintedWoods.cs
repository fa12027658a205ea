using System.Numerics;
using Engine.Numerics;
using static System.MathF;
using static Engine.Numerics.Noise;
using static Engine.Numerics.Smooth;

namespace Content.Land;

/// <summary>Paints the woods on the hills around an arena: firs and autumn trees, with clearings between them.</summary>
internal static class PaintedWoods
{
    private static readonly Vector3[] Crowns = [new(.46f, .28f, .07f), new(.36f, .19f, .07f), new(.3f, .14f, .07f), new(.4f, .3f, .1f)];

    public static void Plant(PanoramaPainter painter)
    {
        Dice dice = new(900);
        // A leaf tree's kind is the index of its crown's colour, a fir's is -1.
        List<(float Away, float Bearing, float Tall, int Kind, float Light)> trees = [];
        for (var tree = 0; tree < 26000; tree++)
        {
            float bearing = dice.Next() * 360, distance = float.Lerp(185, 1350, Sqrt(dice.Next())), chance = dice.Next(),
                light = dice.Between(.8f, 1.15f), height = dice.Between(8, 15);
            var (sin, cos) = SinCos(bearing * Angles.ToRadians);
            float x = sin * distance, z = cos * distance;
            // Noise divides the hills into woods and clearings, and the woods into parts with more firs or more leaf trees.
            if (Layered(x / 95 + 11, z / 95, 3) < .47f + .08f * chance) continue;
            var fir = Soft(x / 120, z / 120 + 50) + (chance - .5f) * .5f > .4f;
            trees.Add((distance, bearing, height * (fir ? 1.15f : .72f), fir ? -1 : dice.Below(Crowns.Length), light));
        }
        foreach (var (distance, bearing, height, kind, light) in trees.OrderByDescending(static tree => tree.Away))
        {
            var (sin, cos) = SinCos(bearing * Angles.ToRadians);
            var foot = painter.Seen(bearing, distance, Mountains.Hills(sin * distance, cos * distance) - .6f);
            var (side, front) = PanoramaPainter.SunOn(new(sin, cos));
            Tree tree = new(painter, foot, distance, height * foot.Z, side, front, Air: .3f * Step(150, 1500, distance));
            if (kind < 0) tree.PaintFir(light);
            else tree.PaintCrown(Crowns[kind] * light, dice);
        }
    }

    /// <summary>A tree as it is seen in the picture.</summary>
    /// <param name="Foot">Column and row where it stands.</param>
    /// <param name="Height">Pixels that it is high.</param>
    /// <param name="Side">How the sun lights it from the left (-1) or the right, as <paramref name="Front"/> from the front or from behind.</param>
    /// <param name="Air">Share of haze before it.</param>
    private readonly record struct Tree(PanoramaPainter Painter, Vector3 Foot, float Distance, float Height, float Side, float Front, float Air)
    {
        /// <summary>Paints a fir in ragged steps that narrow upwards.</summary>
        public void PaintFir(float light)
        {
            var lean = Foot.X % 1;
            for (var y = 0; y < Height + 1; y++)
            {
                float rise = y / Height, halfWidth = Height * .2f * (1.02f - rise) * (.66f + .5f * (1 - rise * 6.5f % 1));
                for (var x = -(int)halfWidth - 1; x <= halfWidth + 1; x++)
                {
                    var coverage = Math.Clamp(halfWidth + .5f - Abs(x + .5f - lean), 0, 1);
                    var lit = .42f + .3f * Front + .55f * Side * x / Max(halfWidth, 1) + .35f * (rise - .5f);
                    Dab(x, y, new Vector3(.075f, .12f, .08f) * light, lit, coverage);
                }
            }
        }

        /// <summary>Paints a leaf tree as lumps that merge above a short stem.</summary>
        public void PaintCrown(Vector3 colour, Dice dice)
        {
            Span<Vector3> lumps = stackalloc Vector3[5];
            for (var i = 0; i < lumps.Length; i++)
                lumps[i] = new Vector3(dice.Around(.26f), dice.Between(.4f, .82f), dice.Between(.13f, .24f)) * Height;
            lumps[0] = new Vector3(0, .55f, .27f) * Height;
            for (var y = 0; y < Height * 1.05f; y++)
                for (var x = -(int)(Height * .55f); x <= Height * .55f; x++)
                {
                    float thickness = 0, across = 0, over = 0;
                    foreach (var lump in lumps)
                    {
                        float right = (x - lump.X) / lump.Z, up = (y - lump.Y) / lump.Z, near = 1 - right * right - up * up;
                        if (near > thickness) (thickness, across, over) = (near, right, up);
                    }
                    var rough = Hash(x + (int)Foot.X, y + (int)(Foot.Y * 7)) * .34f;
                    if (thickness > 0)
                        Dab(x, y, colour * (.8f + rough), .3f + .28f * Front + .42f * Side * across + .4f * over,
                            Math.Clamp((thickness - rough) * Height * .18f, 0, 1));
                    else if (Abs(x) < Max(Height * .025f, .6f) && y < Height * .4f)
                        Dab(x, y, new(.12f, .1f, .09f), light: .3f, coverage: .8f);
                }
        }

        /// <summary>Paints a pixel, counted from the foot.</summary>
        private void Dab(int x, int y, Vector3 colour, float light, float coverage)
        {
            if (coverage <= 0) return;
            var seen = colour * (new Vector3(1.3f, 1, .68f) * Math.Clamp(light, .06f, 1.1f) + new Vector3(.3f, .35f, .45f));
            Painter.PaintPixel((int)Foot.X + x, (int)Foot.Y + y, Distance, Vector3.Lerp(seen, Mountains.Haze, Air), coverage);
        }
    }
}
