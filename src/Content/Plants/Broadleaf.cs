using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>A tree that branches and drops its leaves. Lengths are metres for a full-grown tree.</summary>
/// <param name="Girth">Radius of the trunk at its foot, above the roots.</param>
/// <param name="Spread">Length of the longest limbs.</param>
/// <param name="Bare">Share of the height at which the lowest limb leaves the trunk.</param>
/// <param name="Lift">How steeply limbs rise: 0 is flat, 1 is half-way up.</param>
/// <param name="Droop">How far the leaves at a limb's end hang down.</param>
/// <param name="Crooked">How far trunk and limbs stray from a straight line.</param>
/// <param name="Clump">Size of the clump of leaves at a limb's end.</param>
/// <param name="Leaf">Length of a leaf.</param>
public sealed record Broadleaf(
    float Height, float Girth, float Spread, float Bare, int Limbs, float Lift, float Droop, float Crooked,
    float Clump, float Leaf, Vector3 Bark, Vector3 Scars, Vector3[] Colours)
{
    public static readonly Broadleaf Birch = new(
        Height: 12.4f, Girth: .3f, Spread: 2.5f, Bare: .36f, Limbs: 8, Lift: .95f, Droop: .5f, Crooked: .4f, Clump: 1.35f, Leaf: .36f,
        new(.8f, .77f, .7f), new(.46f, .43f, .39f), [new(.58f, .46f, .25f), new(.53f, .42f, .225f), new(.49f, .44f, .245f),
            new(.6f, .5f, .29f)]);

    public static readonly Broadleaf Rowan = new(
        9.6f, .34f, 3.1f, .44f, 6, .8f, .1f, .6f, 1.55f, .37f,
        new(.42f, .36f, .31f), new(.3f, .25f, .22f), [new(.37f, .21f, .175f), new(.4f, .29f, .19f), new(.33f, .175f, .165f),
            new(.41f, .34f, .2f)]);

    public static readonly Broadleaf Oak = new(
        11.6f, .62f, 4.6f, .46f, 7, .6f, .05f, 1.1f, 2.15f, .44f,
        new(.34f, .29f, .24f), new(.24f, .2f, .17f), [new(.42f, .3f, .17f), new(.45f, .34f, .18f), new(.37f, .27f, .165f),
            new(.41f, .36f, .19f)]);

    private const int Rings = 6;

    /// <summary>Grows a tree. Another seed gives another tree of the same kind.</summary>
    public Shape Grow(int seed, float size = 1)
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(seed);
        float height = Height * dice.Between(.94f, 1.06f);
        var lean = new Vector3(dice.Around(.09f), 0, dice.Around(.09f)) * height;
        Span<Vector3> trunk = stackalloc Vector3[Rings];
        Span<float> girths = stackalloc float[Rings];
        for (var i = 0; i < Rings; i++)
        {
            var up = i == 0 ? 0 : .06f + .94f * (i - 1) / (Rings - 2f);
            trunk[i] = Vector3.UnitY * (height * .88f * up - (i == 0 ? .15f : 0)) + lean * up
                + new Vector3(dice.Around(1), 0, dice.Around(1)) * (Crooked * .35f * Sin(up * PI));
            girths[i] = i == 0 ? Girth * 1.75f : Girth * (1 - up * .92f);
        }
        greenery.Bough(trunk, girths, 6, (ring, side) =>
            (Noise.Hash(ring * 7 + side, seed) < .3f ? Scars : Bark) * (ring == 0 ? .5f : .85f + .15f * ring / Rings));

        // Limbs wind upwards around the trunk, and each carries a flat cloud of leaves: dim ones below, light ones on top.
        var start = dice.Next() * Tau;
        var colour = Colours[dice.Below(Colours.Length)];
        Crown crown = new(lean * .7f + Vector3.UnitY * (height * float.Lerp(Bare, 1, .3f)), seed, Leaf);
        for (var limb = 0; limb <= Limbs; limb++)
        {
            var isTop = limb == Limbs;
            float share = isTop ? 1 : (limb + .4f * dice.Next()) / Limbs, up = isTop ? .98f : Bare + (.9f - Bare) * share,
                turn = start + limb * Spiral.Step + dice.Around(.35f), breadth = Sin(PI * float.Lerp(.25f, .82f, share));
            var fork = Along(trunk, up);
            var (sin, cos) = SinCos(turn);
            var direction = Vector3.Normalize(new Vector3(cos, Lift * (.3f + up), sin));
            var end = isTop
                ? fork + Vector3.UnitY * Clump * .3f
                : fork + direction * Spread * breadth * dice.Between(.68f, .94f)
                    + new Vector3(dice.Around(1), dice.Around(.5f), dice.Around(1)) * (Crooked * .45f);
            if (!isTop)
            {
                var radius = Girth * (1 - up) * .55f + .05f;
                var knee = Vector3.Lerp(fork, end, .5f) + (Vector3.UnitY * -.5f + dice.Direction()) * (Crooked * .2f);
                greenery.Bough([fork, knee, end], [radius, radius * .65f, radius * .2f], 3, (_, _) => Bark * .8f);
                for (var twig = 0; twig < 3; twig++)
                {
                    var from = Vector3.Lerp(knee, end, dice.Between(.1f, .9f));
                    greenery.Twig(from, from + Vector3.Normalize(direction + dice.Direction() * .8f + Vector3.UnitY * .4f) * Clump
                        * dice.Between(.5f, .9f), .045f, Bark * .7f, upright: true);
                }
            }
            var reach = new Vector3(1, .45f + Droop * .5f, 1) * (Clump * dice.Between(.9f, 1.2f) * (.6f + .4f * breadth));
            crown.Clump(end - Vector3.UnitY * Droop * Clump * .4f, reach, new(Vector3.Lerp(colour, Colours[dice.Below(Colours.Length)], .35f)
                * (dice.Between(.94f, 1.08f) * float.Lerp(.74f, 1, share)), Flutter: .5f, Shine: .4f, dice.Between(.1f, 1)));
        }
        crown.GrowTufts(greenery);
        return size == 1 ? shape : new Shape().With(shape, Matrix4x4.CreateScale(size));
    }

    /// <summary>Returns the place at a share of a trunk's length.</summary>
    private static Vector3 Along(ReadOnlySpan<Vector3> spine, float share)
    {
        var place = Math.Clamp(share, 0, .999f) * (spine.Length - 1);
        return Vector3.Lerp(spine[(int)place], spine[(int)place + 1], place - (int)place);
    }
}
