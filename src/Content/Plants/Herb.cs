using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>Low plants: ferns, bushes, grass, reeds and flowers.</summary>
public static class Herb
{
    private static readonly Vector3[] Bronze = [new(.42f, .33f, .2f), new(.47f, .39f, .23f), new(.37f, .37f, .2f)];
    private static readonly Vector3[] Verdure = [new(.2f, .34f, .13f), new(.26f, .42f, .16f), new(.34f, .47f, .2f)];

    private static readonly Vector3[] Burgundy = [new(.34f, .17f, .17f), new(.39f, .21f, .18f), new(.4f, .29f, .19f),
        new(.31f, .15f, .17f)];
    private static readonly Vector3[] Heath = [new(.44f, .31f, .36f), new(.39f, .3f, .28f), new(.48f, .36f, .38f)];
    private static readonly Vector3 Bark = new(.3f, .23f, .2f), Stem = new(.4f, .42f, .22f), Straw = new(.66f, .56f, .35f),
        Plume = new(.72f, .61f, .42f);
    private static readonly Vector3 ReedGreen = new(.42f, .44f, .24f), Club = new(.3f, .2f, .13f);

    public static Shape Fern(int seed, float size = 1)
    {
        const int fronds = 9, pairs = 6;
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        var colour = dice.Pick<Vector3>(Bronze);
        for (var frond = 0; frond < fronds; frond++)
        {
            float turn = Tau * frond / fronds + dice.Around(.35f), length = dice.Between(.6f, .95f) * size, arch = dice.Between(1.35f, 1.75f);
            Vector3 direction = new(Cos(turn), 0, Sin(turn)), side = new(-direction.Z, 0, direction.X), tint = colour * dice.Between(.8f, 1.1f);
            var normal = Vector3.Normalize(Vector3.UnitY + direction * .4f);
            greenery.Twig(default, On(.6f), .012f * size, tint * .5f);
            for (var pair = 0; pair < pairs; pair++)
            {
                var along = .24f + .76f * pair / (pairs - 1);
                var leafLength = length * (pair == pairs - 1 ? .05f : .3f * Sin(PI * (.3f + .62f * (along - .24f) / .76f)));
                var leaf = new Leafage(tint * (.72f + .5f * along), Flutter: .5f, Shine: .35f);
                foreach (var half in (ReadOnlySpan<float>)[-1, 1])
                    greenery.LeafTriangle(On(along), On(along - .055f), On(along + .06f),
                        On(along + .07f) + side * (half * leafLength) - Vector3.UnitY * leafLength * .28f,
                        Vector3.Normalize(normal + side * (half * .25f)), leaf);
            }

            // A frond rises, bends over and hangs.
            Vector3 On(float along) => (direction * along + Vector3.UnitY * (arch * along - along * along * (arch - .25f))) * length;
        }
        return shape;
    }

    /// <summary>A barberry bush, red with autumn.</summary>
    public static Shape Shrub(int seed, float size = 1) => Bush(seed, size, Burgundy, .95f);

    /// <summary>A thorn bush whose leaves are still green.</summary>
    public static Shape Thorns(int seed) => Bush(seed, size: 1, Verdure, height: .95f);

    /// <summary>A cushion of heather: fine sprigs, green at their feet and purple at their tips.</summary>
    public static Shape Heather(int seed, float size = 1)
    {
        const int sprigs = 84;
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        for (var sprig = 0; sprig < sprigs; sprig++)
        {
            float distance = Sqrt((sprig + .5f) / sprigs), turn = sprig * Spiral.Step + dice.Around(.4f),
                height = (.3f - .14f * distance * distance) * size * dice.Between(.7f, 1.15f);
            Vector3 direction = new(Cos(turn), 0, Sin(turn)), side = new Vector3(-direction.Z, 0, direction.X) * .022f * size;
            var foot = direction * (distance * .3f + dice.Around(.03f)) * size;
            var tip = foot + (direction * distance * .16f + dice.Direction() * .04f) * size + Vector3.UnitY * height;
            var normal = Vector3.Normalize(direction * distance * .8f + Vector3.UnitY);
            Leafage leaf = new(Stem * dice.Between(.6f, .8f), .4f, .3f),
                bloom = leaf with { Colour = dice.Pick<Vector3>(Heath) * dice.Between(.9f, 1.3f) };
            greenery.Face(
                greenery.Point(foot, foot, normal, leaf, 0), greenery.Point(tip - side, foot, normal, bloom * .92f, .8f),
                greenery.Point(tip + side + Vector3.UnitY * .05f * size, foot, normal, bloom * 1.1f, 1));
        }
        return shape;
    }

    public static Shape FeatherGrass(int seed, float size = 1)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        for (var blade = 0; blade < 16; blade++)
        {
            float turn = dice.Next() * Tau, height = dice.Between(.42f, .85f) * size;
            Vector3 direction = new(Cos(turn), 0, Sin(turn)), side = new Vector3(-direction.Z, 0, direction.X) * .016f;
            var bend = direction * dice.Between(.15f, .55f) * height;
            greenery.Blade(bend * .08f, bend * .35f + Vector3.UnitY * height * .6f, bend + Vector3.UnitY * height, side,
                Vector3.UnitY, new(Straw * dice.Between(.78f, 1.06f), .8f, .5f));
            if (blade % 3 != 0) continue;
            Vector3 tip = bend + Vector3.UnitY * height, head = (direction * .34f + Vector3.UnitY * .2f) * size * .62f;
            greenery.Blade(tip - head * .3f, tip + head * .3f, tip + head, side * 1.15f, Vector3.UnitY,
                new(Plume * dice.Between(.82f, 1), 1, .6f), .9f);
        }
        return shape;
    }

    public static Shape Reed(int seed, float size = 1)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        for (var stem = 0; stem < 12; stem++)
        {
            float turn = dice.Next() * Tau, height = dice.Between(.9f, 1.6f) * size;
            Vector3 direction = new(Cos(turn), 0, Sin(turn)), side = new Vector3(-direction.Z, 0, direction.X) * .024f,
                foot = direction * dice.Between(.05f, .3f) * size;
            var tip = foot + (direction * dice.Between(.05f, .3f) + Vector3.UnitY) * height;
            var hasClub = stem % 3 == 0;
            // A stem with a club is thicker, ends inside the club and bends only with the whole plant, so that the club never seems to
            // float.
            greenery.Blade(foot, Vector3.Lerp(foot, tip, .55f), hasClub ? tip + Vector3.UnitY * .22f * size : tip,
                hasClub ? 1.5f * side : side, Vector3.UnitY,
                new(Vector3.Lerp(ReedGreen, Straw, dice.Next()) * dice.Between(.8f, 1), hasClub ? 0 : .5f, .4f));
            if (hasClub)
                greenery.Bough(
                    [tip - Vector3.UnitY * .02f, tip + Vector3.UnitY * .05f * size, tip + Vector3.UnitY * .2f * size,
                    tip + Vector3.UnitY * .24f * size], [.01f, .032f * size, .03f * size, .004f], 4, (_, _) => Club);
        }
        return shape;
    }

    /// <summary>A handful of late flowers on thin stems.</summary>
    public static Shape Flower(int seed, Vector3 petals, float size = 1)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        for (var flower = 0; flower < 6; flower++)
        {
            float turn = dice.Next() * Tau, height = dice.Between(.2f, .42f) * size;
            Vector3 direction = new(Cos(turn), 0, Sin(turn)), foot = direction * dice.Between(0, .22f) * size,
                side = new(-direction.Z, 0, direction.X);
            var head = foot + direction * .06f * size + Vector3.UnitY * height;
            greenery.Blade(foot, Vector3.Lerp(foot, head, .5f), head, side * .012f, Vector3.UnitY, new(Stem, .6f, .4f));
            greenery.Blade(foot, foot + side * .09f * size + Vector3.UnitY * height * .25f,
                foot + side * .16f * size + Vector3.UnitY * height * .3f, direction * .025f, Vector3.UnitY, new(Stem * .9f, .4f, .4f));
            for (var petal = 0; petal < 4; petal++)
            {
                var (sin, cos) = SinCos(Tau * petal / 4 + turn);
                Vector3 spread = new Vector3(cos, .45f, sin) * .055f * size, across = new Vector3(-sin, 0, cos) * .032f * size;
                greenery.LeafTriangle(head, head + spread * .6f - across, head + spread * .6f + across, head + spread * 1.25f, Vector3.UnitY,
                    new(petals * dice.Between(.88f, 1.1f), .7f, .5f));
            }
        }
        return shape;
    }

    private static Shape Bush(int seed, float size, Vector3[] colours, float height)
    {
        const int stems = 5;
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        Crown crown = new(Vector3.UnitY * .15f * size, seed, .12f * size);
        for (var stem = 0; stem < stems; stem++)
        {
            float turn = Tau * stem / (stems - 1) + dice.Around(.4f), distance = stem == 0 ? .05f : dice.Between(.26f, .42f);
            var end = new Vector3(Cos(turn) * distance, height * (stem == 0 ? .72f : dice.Between(.38f, .62f)), Sin(turn) * distance) * size;
            greenery.Twig(default, end, .03f * size, Bark);
            crown.Clump(end, new Vector3(.34f, .3f, .34f) * size * dice.Between(.85f, 1.2f),
                new(dice.Pick<Vector3>(colours), .5f, .25f, dice.Between(.1f, .9f)));
        }
        crown.GrowTufts(greenery);
        return shape.DarkenedBelow(.5f * size, .6f);
    }
}
