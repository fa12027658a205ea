using System.Numerics;

using Content.Shaping;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>
/// Trees and bushes as a battle sees them: from above, many at once. What counts is the crown's outline and its lit top.
/// </summary>
public static class BattleTrees
{
    private static readonly Vector3 Needles = new(.18f, .26f, .17f), Bluish = new(.2f, .3f, .245f),
        PineGreen = new(.27f, .34f, .2f);

    private static readonly Dictionary<string, Func<bool, Shape>> Growers = new()
    {
        ["Oak_A"] = static far => Broad(1, 5.7f, 2.7f, far ? 2 : 4, Oak, new(.34f, .29f, .24f)),
        ["Oak_B"] = static far => Broad(2, 5.1f, 2.9f, far ? 2 : 4, Russet, new(.34f, .29f, .24f)),
        ["Birch_A"] = static far => Broad(3, 6.6f, 1.35f, 1, Gold, new(.78f, .75f, .68f), far),
        ["Birch_B"] = static far => Broad(4, 5.7f, 1.25f, 1, Gold, new(.78f, .75f, .68f), far),
        ["Rowan_A"] = static far => Broad(5, 4.4f, 1.7f, far ? 1 : 3, Burgundy, new(.42f, .36f, .31f), far),
        ["Apple"] = static far => Broad(11, 3.5f, 1.5f, far ? 1 : 2, Apple, new(.36f, .3f, .25f), far),
        ["Fir_A"] = static far => Fir(8, 8, far ? 4 : 8), ["Fir_B"] = static far =>
            Fir(9, 6.9f, far ? 4 : 8), ["Fir_C"] = static far => Fir(10, 5.3f, far ? 4 : 7),
        ["Pine_A"] = static far => Pine(6, far ? 3 : 5), ["Pine_B"] = static far => Pine(7, far ? 3 : 5),
        ["Barberry"] = static _ => Bush(21, .75f, .8f, new(.36f, .2f, .19f)), ["Hazel"] = static _ =>
            Bush(22, 1.05f, 1.1f, new(.46f, .41f, .2f)),
        ["Willow"] = static _ => Bush(23, 1.15f, .9f, new(.4f, .42f, .24f)), ["Heather"] = static _ =>
            Bush(24, .62f, .4f, new(.42f, .3f, .35f)),
        ["Thorn"] = static _ => Bush(25, .8f, .6f, new(.36f, .33f, .25f)), ["Juniper"] = static _ => Fir(26, 2.1f, 4),
        ["Tussock"] = static _ => Tussock(27, .75f, new(.58f, .5f, .32f)), ["Sedge"] = static _ =>
            Tussock(28, .6f, new(.4f, .42f, .22f)),
    };

    private static readonly Dictionary<string, Lazy<Mesh>> Near = Grow(far: false), Far = Grow(far: true);

    private static Vector3[] Oak => [new(.42f, .385f, .2f), new(.38f, .38f, .2f), new(.46f, .4f, .22f), new(.35f, .37f, .2f)];

    private static Vector3[] Russet => [new(.42f, .34f, .19f), new(.45f, .36f, .2f), new(.38f, .31f, .18f),
        new(.45f, .39f, .22f)];

    private static Vector3[] Gold => [new(.62f, .52f, .25f), new(.58f, .48f, .24f), new(.54f, .5f, .26f), new(.64f, .55f, .3f)];

    private static Vector3[] Burgundy => [new(.4f, .25f, .22f), new(.44f, .33f, .24f), new(.35f, .2f, .2f), new(.45f, .4f, .25f)];

    private static Vector3[] Apple => [new(.43f, .43f, .2f), new(.5f, .45f, .22f), new(.47f, .36f, .2f)];

    public static Mesh Mesh(string name) => Near[name].Value;

    /// <summary>The same for a picture of half the map.</summary>
    public static Mesh FarMesh(string name) => Far[name].Value;

    private static Dictionary<string, Lazy<Mesh>> Grow(bool far) =>
        Growers.ToDictionary(static kind => kind.Key, kind => new Lazy<Mesh>(() => kind.Value(far).ToMesh(kind.Key)));

    /// <summary>A crown of a few domes, each shingled with boughs of leaves that point outwards and down.</summary>
    private static Shape Broad(int seed, float height, float wide, int domes, Vector3[] colours, Vector3 bark,
        bool sparing = false)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        Vector3 lean = new(dice.Around(.35f), 0, dice.Around(.35f));
        greenery.Bough([-.3f * Vector3.UnitY, Vector3.UnitY * height * .3f + lean * .4f, Vector3.UnitY * height * .62f + lean],
            [.3f, .2f, .1f], 4,
            (ring, side) => bark * (ring == 0 ? .55f : side % 2 == 0 ? .8f : 1));
        var own = colours[dice.Below(colours.Length)];
        var heart = Vector3.UnitY * height * .6f + lean;
        for (var limb = 0; limb < 7; limb++)
        {
            // Seen only when leaves have fallen.
            var (sin, cos) = SinCos(limb * 2.4f + seed);
            greenery.Twig(heart - Vector3.UnitY * height * .2f, heart + new Vector3(sin * wide * .75f,
                height * (.02f + .05f * limb), cos * wide * .75f), .09f, bark * .8f);
        }
        for (var dome = 0; dome < domes; dome++)
        {
            var (sin, cos) = SinCos(dome * Tau / Max(domes - 1, 1) + seed);
            var top = dome == domes - 1;
            var far = top || domes == 1 ? 0 : wide * dice.Between(.42f, .56f) * (domes == 2 ? .7f : 1);
            var middle = heart + new Vector3(sin * far, top ? height * .1f : dice.Between(-.08f, .02f) * height, cos * far);
            var reach = new Vector3(1, dice.Between(.82f, .98f), 1) * (domes == 1 ? wide : wide
                * (domes == 2 ? .74f : top ? .66f : dice.Between(.5f, .62f)));
            Dome(greenery, middle, reach with { Y = Max(reach.Y, height * .26f) }, heart, own * dice.Between(.92f, 1.08f),
                sparing || domes == 2 ? 4 : domes == 1 ? 7 : 6, dice);
        }
        return shape;
    }

    /// <summary>So small, it is green or brown until snow covers it.</summary>
    private static Shape Bush(int seed, float wide, float height, Vector3 colour)
    {
        Shape shape = new();
        Dice dice = new(seed);
        for (var part = 0; part < 2; part++)
        {
            var middle = new Vector3(dice.Around(.5f) * wide, height * .25f, dice.Around(.5f) * wide) * part;
            Dome(new(shape), middle, new Vector3(wide, height, wide) * (1 - .35f * part), default, colour * (1 + .08f * part), 3,
                dice, 2);
        }
        return shape;
    }

    /// <summary>Long dry grass in a bunch.</summary>
    private static Shape Tussock(int seed, float height, Vector3 colour)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        for (var blade = 0; blade < 11; blade++)
        {
            var (sin, cos) = SinCos(blade * 2.4f);
            Vector3 way = new(sin, 0, cos), side = new Vector3(cos, 0, -sin) * .075f;
            var tip = way * height * dice.Between(.35f, .8f) + Vector3.UnitY * height * dice.Between(.6f, 1);
            Leafage leaf = new(colour * dice.Between(.85f, 1.12f), .6f, .3f);
            greenery.Face(greenery.Point(way * .08f - side, default, Vector3.UnitY, leaf * .6f, 0),
                greenery.Point(way * .08f + side, default, Vector3.UnitY, leaf * .65f, 0),
                greenery.Point(tip, default, Vector3.Normalize(Vector3.UnitY + way * .4f), leaf * 1.2f, 1));
        }
        return shape;
    }

    /// <param name="falls">2 for needles, which never fall; each bough of leaves has a time of its own.</param>
    private static void Dome(Greenery greenery, Vector3 middle, Vector3 reach, Vector3 heart, Vector3 colour, int rows,
        Dice dice, float falls = 0)
    {
        var turn = dice.Next() * Tau;
        for (var row = rows - 1; row >= 0; row--)
        {
            // From the lowest row, which hangs below the middle, up to the tuft on top.
            float slant = .16f + 1.75f * row / (rows - 1), round = Sin(slant);
            var boughs = 3 + (int)(round * (rows > 5 ? 8 : rows > 3 ? 7 : 5));
            for (var bough = 0; bough < boughs; bough++)
            {
                var angle = turn + row * 1.7f + Tau * (bough + dice.Around(.22f)) / boughs;
                Vector3 hub = On(slant - .5f, angle, .9f), tip = On(slant + dice.Between(.2f, .42f), angle + dice.Around(.12f),
                    dice.Between(1.05f, 1.28f));
                float half = Tau / boughs * dice.Between(.52f, .68f);
                Vector3 left = On(slant - .05f, angle - half, .95f), right = On(slant - .05f, angle + half, .95f);
                var normal = Vector3.Normalize((tip - middle) / reach + (tip - heart) * .25f + Vector3.UnitY * .25f);
                var side = Vector3.Normalize(right - left) * .42f;
                Leafage leaf = new(colour * (1.12f - .42f * row / (rows - 1)) * dice.Between(.93f, 1.07f), .4f, .22f,
                    falls > 0 ? falls : dice.Between(.04f, 1));
                int start = greenery.Point(hub, middle, normal, leaf * .78f, .2f),
                    end = greenery.Point(tip, middle, normal, leaf * 1.16f, 1);
                int one = greenery.Point(left, middle, Vector3.Normalize(normal - side), leaf, .5f),
                    other = greenery.Point(right, middle, Vector3.Normalize(normal + side), leaf * .96f, .5f);
                greenery.Face(start, one, end);
                greenery.Face(start, end, other);
            }
        }

        Vector3 On(float slant, float angle, float far)
        {
            var (sin, cos) = SinCos(angle);
            return middle + new Vector3(Sin(slant) * cos, Cos(slant), Sin(slant) * sin) * reach * far;
        }
    }

    private static Shape Fir(int seed, float height, int whorls = 8)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        var needles = Vector3.Lerp(Needles, Bluish, dice.Next());
        Vector3 top = new(dice.Around(.3f), height, dice.Around(.3f));
        greenery.Bough([-.3f * Vector3.UnitY, top * .4f], [.3f, .2f], 4, static (_, _) => new(.22f, .17f, .14f));
        for (var whorl = 0; whorl < whorls; whorl++)
        {
            var up = whorl / (float)whorls;
            var hub = Vector3.Lerp(Vector3.Zero, top, .2f + .8f * up) + Vector3.UnitY * height * .05f;
            var reach = (Pow(1 - up, .85f) * .245f + .035f) * height * dice.Between(.9f, 1.1f);
            int boughs = up < .3f ? 10 : up < .65f ? 8 : 6;
            var turn = dice.Next() * Tau;
            for (var bough = 0; bough < boughs; bough++)
            {
                var (sin, cos) = SinCos(turn + Tau * (bough + dice.Around(.2f)) / boughs);
                var far = reach * dice.Between(.78f, 1.12f);
                Vector3 way = new(cos, 0, sin), side = new Vector3(-sin, 0, cos) * far * .3f;
                Leafage leaf = new(needles * (.62f + .55f * up) * dice.Between(.9f, 1.12f), .3f, .1f);
                var knee = hub + way * far * .52f - Vector3.UnitY * far * .34f;
                var tip = hub + way * far - Vector3.UnitY * far * .62f;
                Vector3 normal = Vector3.Normalize(way * .6f + Vector3.UnitY), tilt = Vector3.Normalize(side) * .5f;
                int start = greenery.Point(hub, hub, normal, leaf * .6f, 0),
                    end = greenery.Point(tip, hub, normal, leaf * 1.45f, 1);
                int left = greenery.Point(knee - side - Vector3.UnitY * far * .12f, hub, Vector3.Normalize(normal - tilt),
                    leaf * 1.05f, .5f),
                    right = greenery.Point(knee + side - Vector3.UnitY * far * .12f, hub, Vector3.Normalize(normal + tilt),
                        leaf * .95f, .5f);
                greenery.Face(start, left, end);
                greenery.Face(start, end, right);
            }
        }
        return shape;
    }

    private static Shape Pine(int seed, int pads)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        Vector3 up = Vector3.UnitY * 6.4f, lean = new(dice.Around(1.1f), 0, dice.Around(1.1f)), bark = new(.5f, .35f, .25f),
            heart = up * .82f + lean;
        greenery.Bough([-.3f * Vector3.UnitY, up * .5f + lean * .3f, up * .95f + lean], [.36f, .24f, .08f], 4, (ring, side) =>
            bark * (.6f + .2f * ring) * (side % 2 == 0 ? .85f : 1.05f));
        for (var limb = 5 - pads; limb < 5; limb++)
        {
            // Needles stand in flat pads at the ends of few boughs.
            float share = .58f + .105f * limb, reach = (1.12f - share) * 3.6f * dice.Between(.85f, 1.1f);
            var (sin, cos) = SinCos(limb * 2.4f + dice.Around(.4f));
            var end = up * share + lean * share + new Vector3(sin * reach, .35f, cos * reach);
            if (limb < 4) greenery.Twig(up * (share - .06f) + lean * share * .8f, end, .1f, bark * .8f);
            Dome(greenery, end, new Vector3(1.2f, .62f, 1.2f) * dice.Between(.9f, 1.15f), heart - up * .2f,
                PineGreen * dice.Between(.82f, 1.06f) * (.74f + .36f * share), 3, dice, 2);
        }
        return shape;
    }
}
