using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>Evergreens: firs with drooping boughs, pines with pads of needles at the top, and junipers shaped like flames.</summary>
public static class Conifer
{
    private static readonly Vector3 Needles = new(.2f, .29f, .22f), Bluish = new(.25f, .35f, .33f),
        PineNeedles = new(.29f, .37f, .23f);
    private static readonly Vector3 FirBark = new(.3f, .24f, .2f);

    public static Shape Fir(int seed, float size = 1)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        float height = 12.5f * size, foot = dice.Between(.9f, 1.7f) * size;
        var needles = Vector3.Lerp(Needles, Bluish, dice.Next()) * dice.Between(.9f, 1.1f);
        Vector3 top = new(dice.Around(.35f), height, dice.Around(.35f));
        greenery.Bough([-Vector3.UnitY * .15f, Vector3.UnitY * .5f * size, top * .5f, top],
            [.42f * size, .27f * size, .16f * size, .02f * size], 5,
            (ring, _) => FirBark * (.55f + .15f * ring));
        const int whorls = 10;
        for (var whorl = 0; whorl < whorls; whorl++)
        {
            var up = (whorl + dice.Between(.1f, .5f)) / whorls;
            var hub = Vector3.Lerp(Vector3.Zero, top, (foot + up * (height - foot)) / height) + Vector3.UnitY * .35f * size;
            var reach = (Pow(1 - up, .8f) * 3 + .35f) * size * dice.Between(.86f, 1.1f);
            int boughs = up < .35f ? 8 : up < .7f ? 7 : 5;
            var turn = dice.Next() * Tau;
            for (var bough = 0; bough < boughs; bough++)
            {
                var (sin, cos) = SinCos(turn + Tau * (bough + dice.Around(.22f)) / boughs);
                var length = reach * dice.Between(.72f, 1.12f);
                Feather(greenery, hub, new(cos, 0, sin), length,
                    Min((.34f + .3f * (1 - up)) * length + .25f * size, hub.Y - .1f * size),
                    new(needles * (.72f + .42f * up) * dice.Between(.9f, 1.1f), Flutter: .35f, Shine: .12f));
                // The twig lies under its bough, and stays when the needles have burnt.
                var wood = hub - Vector3.UnitY * .1f * size;
                if (bough % 3 == 0) greenery.Twig(wood, wood + new Vector3(cos, -.5f, sin) * length * dice.Between(.4f, .8f),
                    .05f * size, FirBark * .7f, upright: true);
            }
        }
        greenery.Blade(top - Vector3.UnitY * .7f * size, top - Vector3.UnitY * .3f * size, top + Vector3.UnitY * .5f * size,
            Vector3.UnitX * .16f * size, Vector3.UnitY, new(needles * 1.2f, .3f, .1f));
        return shape;
    }

    public static Shape Pine(int seed, float size = 1)
    {
        const int limbs = 9;
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        Vector3 up = Vector3.UnitY * 11.4f * size, lean = new Vector3(dice.Around(1.3f), 0, dice.Around(1.3f)) * size;
        Vector3[] trunk = [-Vector3.UnitY * .15f, up * .06f, up * .4f + lean * .2f, up * .72f + lean * .75f, up + lean];
        Vector3 low = new(.36f, .28f, .23f), high = new(.56f, .38f, .26f);
        greenery.Bough(trunk, [.62f * size, .38f * size, .3f * size, .2f * size, .06f * size], 6,
            (ring, side) => Vector3.Lerp(low, high, ring / 3f) * (side % 2 == 0 ? .86f : 1.04f) * (ring == 0 ? .6f : 1));
        Crown crown = new(up * .6f + lean, seed, .34f * size);
        for (var limb = 0; limb < limbs; limb++)
        {
            float share = .5f + .5f * limb / (limbs - 1), turn = limb * Spiral.Step + dice.Around(.5f),
                reach = (1.24f - share) * 3.6f * size * dice.Between(.75f, 1.1f);
            var below = Math.Min((int)(share * 3.99f), 3);
            var fork = Vector3.Lerp(trunk[below], trunk[below + 1], share * 3.99f - below);
            var (sin, cos) = SinCos(turn);
            var end = fork + new Vector3(cos * reach, reach * .25f + .25f * size, sin * reach);
            greenery.Bough([fork, Vector3.Lerp(fork, end, .6f) - Vector3.UnitY * .12f * size, end],
                [.1f * size, .06f * size, .02f * size], 3, (_, _) => high * .8f);
            var colour = PineNeedles * dice.Between(.86f, 1.1f) * (.8f + .3f * share);
            crown.Clump(end + Vector3.UnitY * .15f * size, new Vector3(1.4f, .6f, 1.4f) * (size * dice.Between(.85f, 1.2f)), new(colour, .3f, .12f));
        }
        crown.Grow(greenery, [6, 8], 2.1f);
        return shape;
    }

    public static Shape Juniper(int seed, float size = 1)
    {
        Shape shape = new();
        Dice dice = new(seed);
        var needles = Vector3.Lerp(Needles, Bluish, dice.Next()) * .95f;
        Crown crown = new(Vector3.UnitY * .2f * size, seed, .14f * size);
        for (var spire = 0; spire < 4; spire++)
        {
            var (sin, cos) = SinCos(spire * 2.1f + seed);
            float height = (spire == 0 ? 1.9f : dice.Between(.85f, 1.45f)) * size, distance = spire == 0 ? 0 : .26f * size,
                radius = dice.Between(.24f, .32f) * size;
            crown.Clump(new(sin * distance, height * .45f, cos * distance), new(radius, height * .52f, radius),
                new(needles * dice.Between(.88f, 1.1f), .25f, .1f));
        }
        crown.Grow(new(shape), [5, 6, 6], 2.6f);
        return shape;
    }

    /// <summary>Adds a bough of a fir: a ridge that rises and then droops, with a ragged hem on both sides.</summary>
    private static void Feather(Greenery greenery, Vector3 hub, Vector3 direction, float length, float droop, Leafage leafage)
    {
        Vector3 side = new Vector3(-direction.Z, 0, direction.X) * length * .3f, knee = hub + direction * length * .55f - Vector3.UnitY * droop * .3f;
        var tip = hub + direction * length - Vector3.UnitY * droop;
        var normal = Vector3.Normalize(direction * .55f + Vector3.UnitY);
        Vector3 left = Vector3.Normalize(normal - side / length * 1.6f), right = Vector3.Normalize(normal + side / length * 1.6f);
        int start = greenery.Point(hub, hub, normal, leafage * .5f, 0),
            ridge = greenery.Point(knee, hub, normal, leafage * 1.05f, .4f);
        int lowerLeft = greenery.Point(knee - side - Vector3.UnitY * droop * .32f, hub, left, leafage * .74f, .6f);
        int lowerRight = greenery.Point(knee + side - Vector3.UnitY * droop * .32f, hub, right, leafage * .7f, .6f);
        var end = greenery.Point(tip, hub, normal, leafage * 1.2f, 1);
        greenery.Face(start, lowerLeft, ridge);
        greenery.Face(start, ridge, lowerRight);
        greenery.Face(lowerLeft, end, ridge);
        greenery.Face(ridge, end, lowerRight);
    }
}
