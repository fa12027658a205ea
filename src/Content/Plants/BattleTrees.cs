using System.Numerics;

using Content.Shaping;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>
/// Trees and bushes for battles, where many are seen at once from above. Only the outline of the crown and its lit top matter.
/// </summary>
public static class BattleTrees
{
    /// <summary>How much detail a tree has, from nearby to far away.</summary>
    private enum Form
    {
        Full,
        Plain,
        Plainest,
    }

    private static readonly Vector3 Needles = new(.18f, .26f, .17f), Bluish = new(.2f, .3f, .245f),
        PineGreen = new(.27f, .34f, .2f);

    /// <summary>Share of the leaf texture that a metre of needles covers.</summary>
    private const float LeafScale = .3f;

    /// <summary>Metres that a tree's leaf is long.</summary>
    private const float LeafLength = .27f;

    // Tufts stand out of the clump that they fill, so it is made smaller by these factors.

    /// <summary>Factors for a clump on a tree's bough, where tufts lie flat.</summary>
    private static readonly Vector3 Bough = new(.78f, .48f, .78f);

    /// <summary>Factors for a clump of a bush.</summary>
    private static readonly Vector3 Twigs = new(.78f, .9f, .78f);

    /// <summary>Factor that darkens a bush's tufts. They face upwards more than a closed surface does, and so look lighter.</summary>
    private const float BushShade = .85f;

    private static readonly Dictionary<string, Func<Form, Shape>> Growers = new()
    {
        ["Oak_A"] = static form => Broad(seed: 1, height: 5.7f, radius: 2.7f, clumps: 5, Oak, new(.34f, .29f, .24f), form),
        ["Oak_B"] = static form => Broad(2, 5.1f, 2.9f, 5, Russet, new(.34f, .29f, .24f), form),
        ["Birch_A"] = static form => Tall(seed: 3, height: 6.6f, radius: 1.45f, clumps: 6, Gold, new(.78f, .75f, .68f), form),
        ["Birch_B"] = static form => Tall(4, 5.7f, 1.35f, 5, Gold, new(.78f, .75f, .68f), form),
        ["Rowan_A"] = static form => Broad(5, 4.4f, 1.7f, 3, Burgundy, new(.42f, .36f, .31f), form),
        ["Apple"] = static form => Broad(11, 3.5f, 1.6f, 3, Apple, new(.36f, .3f, .25f), form),
        ["Fir_A"] = static form => Fir(seed: 8, height: 8, form), ["Fir_B"] = static form => Fir(9, 6.9f, form),
        ["Fir_C"] = static form => Fir(10, 5.3f, form),
        ["Pine_A"] = static form => Pine(6, form), ["Pine_B"] = static form => Pine(7, form),
        ["Barberry"] = static form => Bush(seed: 21, radius: .8f, height: .85f, new(.34f, .2f, .18f), form),
        ["Hazel"] = static form => Bush(22, 1.1f, 1.15f, new(.42f, .36f, .18f), form),
        ["Willow"] = static form => Bush(23, 1.2f, .95f, new(.37f, .39f, .22f), form),
        ["Heather"] = static form => Bush(24, .72f, .36f, new(.36f, .27f, .3f), form),
        ["Thorn"] = static form => Bush(25, .85f, .65f, new(.33f, .34f, .21f), form),
        ["Juniper"] = static form => Bush(26, .55f, 1.6f, new(.19f, .28f, .2f), form),
        ["Tussock"] = static _ => Tussock(seed: 27, height: .75f, new(.58f, .5f, .32f)),
        ["Sedge"] = static _ => Tussock(28, .6f, new(.4f, .42f, .22f)),
    };

    private static readonly Dictionary<string, Lazy<Mesh>> Near = Grow(Form.Full), Far = Grow(Form.Plain),
        Farther = Grow(Form.Plainest);

    private static Vector3[] Oak => [new(.4f, .33f, .17f), new(.33f, .335f, .18f), new(.43f, .32f, .17f), new(.36f, .34f, .17f)];

    private static Vector3[] Russet => [new(.4f, .285f, .165f), new(.42f, .32f, .17f), new(.37f, .265f, .16f), new(.4f, .33f, .175f)];

    private static Vector3[] Gold => [new(.58f, .45f, .2f), new(.54f, .42f, .19f), new(.5f, .44f, .21f), new(.6f, .49f, .24f)];

    private static Vector3[] Burgundy => [new(.345f, .195f, .175f), new(.38f, .25f, .185f), new(.31f, .17f, .17f), new(.4f, .31f, .2f)];

    private static Vector3[] Apple => [new(.38f, .37f, .18f), new(.45f, .38f, .18f), new(.43f, .31f, .17f)];

    public static IReadOnlyCollection<string> Names => Growers.Keys;

    public static Mesh Mesh(string name) => Near[name].Value;

    /// <summary>Returns a simpler mesh, for a view of half the map.</summary>
    public static Mesh FarMesh(string name) => Far[name].Value;

    /// <summary>Returns the simplest mesh, for a view in which a tree is a few pixels wide.</summary>
    public static Mesh FartherMesh(string name) => Farther[name].Value;

    private static Dictionary<string, Lazy<Mesh>> Grow(Form form) =>
        Growers.ToDictionary(static kind => kind.Key, kind => new Lazy<Mesh>(() => kind.Value(form).ToMesh(kind.Key)));

    /// <summary>Adds a bough with its clump of leaves.</summary>
    private static void Branch(Crown crown, Greenery greenery, Form form, Vector3 fork, Vector3 end, Vector3 reach, Leafage leafage, Vector3 bark)
    {
        if (form == Form.Full) greenery.Twig(fork, end, .08f, bark * .8f);
        if (form == Form.Plainest) crown.Clump(end, reach, leafage);
        else crown.Clump(end, reach * Bough, leafage * 1.08f);
    }

    /// <summary>
    /// Fills the crown with leaves. There are fewer tufts from high up, and in the plainest form each clump is a pointed hat whose brim
    /// is as light as the rest.
    /// </summary>
    private static void Grow(Crown crown, Greenery greenery, Form form)
    {
        if (form == Form.Plainest) crown.Grow(greenery, [5], 1.3f, sprays: false);
        else if (form == Form.Full) crown.GrowTufts(greenery, tufts: 6, depth: 1.45f);
        else crown.GrowTufts(greenery, 4, 1.45f, 1.35f);
    }

    /// <summary>A tree with a broad crown: clumps around a higher one in the middle, on a short trunk.</summary>
    private static Shape Broad(int seed, float height, float radius, int clumps, Vector3[] colours, Vector3 bark, Form form)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        Vector3 lean = new(dice.Around(.35f), 0, dice.Around(.35f)), centre = Vector3.UnitY * height * .56f + lean;
        Trunk(greenery, centre, height * .045f + .05f, bark, form);
        Crown crown = new(centre, seed, LeafLength);
        var colour = colours[dice.Below(colours.Length)];
        var turn = dice.Next() * Tau;
        for (var clump = 0; clump < clumps; clump++)
        {
            var (sin, cos) = SinCos(turn + Tau * (clump + dice.Around(.18f)) / clumps);
            var clumpRadius = radius * dice.Between(.5f, .66f);
            var distance = radius - clumpRadius * dice.Between(.95f, 1.1f);
            var up = dice.Between(-.1f, .09f);
            Branch(crown, greenery, form, centre * .8f, centre + new Vector3(sin * distance, height * up, cos * distance),
                new Vector3(1, dice.Between(.78f, .92f), 1) * clumpRadius, Leaves(colour, dice) * (1 + up), bark);
        }
        var topRadius = radius * dice.Between(.6f, .72f);
        Branch(crown, greenery, form, centre * .8f, new(centre.X * 1.2f, height - topRadius * .85f, centre.Z * 1.2f),
            new(topRadius, topRadius * .85f, topRadius), Leaves(colour, dice), bark);
        Grow(crown, greenery, form);
        return shape;
    }

    /// <summary>A tree with a tall crown: clumps that wind upwards around the trunk and grow smaller.</summary>
    private static Shape Tall(int seed, float height, float radius, int clumps, Vector3[] colours, Vector3 bark, Form form)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        Vector3 lean = new(dice.Around(.5f), 0, dice.Around(.5f)), centre = Vector3.UnitY * height * .58f + lean * .6f;
        Trunk(greenery, centre + Vector3.UnitY * height * .2f, .13f, bark, form);
        Crown crown = new(centre, seed, LeafLength);
        var colour = colours[dice.Below(colours.Length)];
        for (var clump = 0; clump < clumps; clump++)
        {
            var up = clump / (clumps - 1f);
            var (sin, cos) = SinCos(seed + clump * Spiral.Step);
            var clumpRadius = radius * float.Lerp(.92f, .56f, up * up) * dice.Between(.92f, 1.1f);
            var distance = (radius - clumpRadius) * 1.05f;
            Branch(crown, greenery, form, centre * (.6f + .6f * up),
                lean * up + new Vector3(sin * distance, height * float.Lerp(.4f, .97f, up) - clumpRadius * 1.3f * up, cos * distance),
                new Vector3(1, 1.3f, 1) * clumpRadius, Leaves(colour, dice), bark);
        }
        Grow(crown, greenery, form);
        return shape;
    }

    private static void Trunk(Greenery greenery, Vector3 top, float radius, Vector3 bark, Form form)
    {
        if (form == Form.Plainest)
        {
            greenery.Stem(-.3f * Vector3.UnitY, top, radius * 1.5f, bark * .8f);
            return;
        }
        greenery.Bough([-.3f * Vector3.UnitY, top * .45f, top], [radius * 1.5f, radius, radius * .6f], form > Form.Full ? 3 : 4,
            (ring, side) => bark * (ring == 0 ? .55f : side % 2 == 0 ? .8f : 1));
    }

    /// <summary>Returns the leaves of one clump. Clumps differ in colour, and in when their leaves fall.</summary>
    private static Leafage Leaves(Vector3 colour, Dice dice) =>
        new(colour * dice.Between(.92f, 1.08f) * Vector3.Lerp(new(.96f, 1.03f, 1), new(1.05f, .98f, .94f), dice.Next()), Flutter: .4f, Shine: .2f,
            dice.Between(.1f, 1));

    /// <summary>
    /// A bush, which is green or brown until snow covers it. Only from nearby does it have tufts, which would look flat and torn from
    /// high up. A narrow upright bush has a closed surface of needles instead.
    /// </summary>
    private static Shape Bush(int seed, float radius, float height, Vector3 colour, Form form)
    {
        Shape shape = new();
        Dice dice = new(seed);
        var hasTufts = form == Form.Full && height < 2 * radius;
        Crown crown = new(Vector3.UnitY * height * .2f, seed, (.16f + .12f * height) * (hasTufts ? .8f : 1));
        for (var clump = 0; clump < 3; clump++)
        {
            var (sin, cos) = SinCos(seed + clump * 2.3f);
            var clumpRadius = radius * dice.Between(.5f, .66f) * (clump == 0 ? 1.15f : 1);
            crown.Clump(new Vector3(sin * (radius - clumpRadius), height * (clump == 0 ? .48f : .3f), cos * (radius - clumpRadius)),
                new Vector3(clumpRadius, height * dice.Between(.5f, .62f), clumpRadius) * (hasTufts ? Twigs : Vector3.One),
                new(colour * dice.Between(.9f, 1.1f) * (hasTufts ? BushShade : 1), .4f, .2f));
        }
        if (hasTufts) crown.GrowTufts(new(shape), 5, .75f, 1.65f);
        else crown.Grow(new(shape), form > Form.Full ? [6] : [5, 7], form > Form.Full ? 1.5f : 1.9f, sprays: form < Form.Plainest);
        return shape;
    }

    /// <summary>A tussock of long dry grass.</summary>
    private static Shape Tussock(int seed, float height, Vector3 colour)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        for (var blade = 0; blade < 11; blade++)
        {
            var (sin, cos) = SinCos(blade * Spiral.Step);
            Vector3 direction = new(sin, 0, cos), side = new Vector3(cos, 0, -sin) * .075f;
            var tip = direction * height * dice.Between(.35f, .8f) + Vector3.UnitY * height * dice.Between(.6f, 1);
            Leafage leaf = new(colour * dice.Between(.85f, 1.12f), .6f, .3f);
            greenery.Face(greenery.Point(direction * -.05f - side, default, Vector3.UnitY, leaf * .6f, 0),
                greenery.Point(direction * -.05f + side, default, Vector3.UnitY, leaf * .65f, 0),
                greenery.Point(tip, default, Vector3.Normalize(Vector3.UnitY + direction * .4f), leaf * 1.2f, 1));
        }
        return shape;
    }

    private static Shape Fir(int seed, float height, Form form)
    {
        var whorls = form == Form.Plainest ? 5 : 8;
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        var needles = Vector3.Lerp(Needles, Bluish, dice.Next());
        Vector3 top = new(dice.Around(.3f), height, dice.Around(.3f));
        Vector3 bark = new(.22f, .17f, .14f);
        if (form == Form.Plainest) greenery.Stem(-.3f * Vector3.UnitY, top * .4f, .3f, bark);
        else greenery.Bough([-.3f * Vector3.UnitY, top * .4f], [.3f, .2f], 4, (_, _) => bark);
        for (var whorl = 0; whorl < whorls; whorl++)
        {
            var up = whorl / (float)whorls;
            var hub = Vector3.Lerp(Vector3.Zero, top, .2f + .8f * up) + Vector3.UnitY * height * .05f;
            var reach = (Pow(1 - up, .85f) * .245f + .035f) * height * dice.Between(.9f, 1.1f);
            int boughs = form > Form.Full ? 5 : up < .3f ? 10 : up < .65f ? 8 : 6;
            float turn = dice.Next() * Tau, ragged = float.Lerp(.88f, .3f, up * up * up);
            for (var bough = 0; bough < boughs; bough++)
            {
                var (sin, cos) = SinCos(turn + Tau * (bough + dice.Around(.2f)) / boughs);
                var length = reach * dice.Between(.78f, 1.12f);
                Vector3 direction = new(cos, 0, sin),
                    side = new Vector3(-sin, 0, cos) * length * (form == Form.Full ? .3f : form == Form.Plain ? .46f : .6f);
                Leafage leaf = new(needles * (.62f + .55f * up) * dice.Between(.9f, 1.12f), .3f, .1f);
                var knee = hub + direction * length * .52f - Vector3.UnitY * length * .34f;
                var tip = hub + direction * length - Vector3.UnitY * length * .62f;
                Vector3 normal = Vector3.Normalize(direction * .6f + Vector3.UnitY), tilt = Vector3.Normalize(side) * .5f;
                Vector2 leafPlace = new(dice.Next(), dice.Next()), along = new(0, length * LeafScale), across = new(length * .3f * LeafScale, 0);
                int start = greenery.Point(hub, hub, normal, leaf * .6f, 0, leafPlace),
                    end = greenery.Point(tip, hub, normal, leaf * 1.45f, 1, leafPlace + along, -ragged);
                int left = greenery.Point(knee - side - Vector3.UnitY * length * .12f, hub, Vector3.Normalize(normal - tilt),
                    leaf * 1.05f, .5f, leafPlace + along * .5f - across, -ragged * .9f),
                    right = greenery.Point(knee + side - Vector3.UnitY * length * .12f, hub, Vector3.Normalize(normal + tilt),
                        leaf * .95f, .5f, leafPlace + along * .5f + across, -ragged * .9f);
                greenery.Face(start, end, left);
                greenery.Face(start, right, end);
            }
        }
        greenery.Blade(top - Vector3.UnitY * .5f, top - Vector3.UnitY * .1f, top + Vector3.UnitY * .05f * height, Vector3.UnitX * .12f,
            Vector3.UnitY, new(needles * 1.1f, .3f, .1f));
        return shape;
    }

    private static Shape Pine(int seed, Form form)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        Vector3 up = Vector3.UnitY * 6.4f, lean = new(dice.Around(1.1f), 0, dice.Around(1.1f)), bark = new(.5f, .35f, .25f),
            centre = up * .82f + lean;
        if (form == Form.Plainest) greenery.Stem(-.3f * Vector3.UnitY, up * .95f + lean, .36f, bark * .8f);
        else greenery.Bough([-.3f * Vector3.UnitY, up * .5f + lean * .3f, up * .95f + lean], [.36f, .24f, .08f], 4, (ring, side) =>
            bark * (.6f + .2f * ring) * (side % 2 == 0 ? .85f : 1.05f));
        Crown crown = new(centre - up * .25f, seed, .12f);
        for (var limb = 0; limb < 5; limb++)
        {
            // Needles grow in flat pads at the ends of a few boughs.
            float share = .58f + .105f * limb, reach = (1.12f - share) * 3.6f * dice.Between(.85f, 1.1f);
            var (sin, cos) = SinCos(limb * Spiral.Step + dice.Around(.4f));
            var end = up * share + lean * share + new Vector3(sin * reach, .35f, cos * reach);
            Branch(crown, greenery, form, up * (share - .06f) + lean * share * .8f, end, new Vector3(1.35f, .62f, 1.35f) * dice.Between(.9f, 1.15f),
                new(PineGreen * dice.Between(.86f, 1.08f) * (.74f + .36f * share), .4f, .12f), bark);
        }
        Grow(crown, greenery, form);
        return shape;
    }
}
