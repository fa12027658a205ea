using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>A tree that branches and drops its leaves. Lengths are metres for a full-grown tree.</summary>
/// <param name="Girth">The trunk's reach at its foot, above the roots.</param>
/// <param name="Crown">Half-width and half-height of the crown.</param>
/// <param name="Bare">Where the lowest limb leaves the trunk, as a share of the height.</param>
/// <param name="Lift">How steeply limbs rise: 0 is flat, 1 is half-way up.</param>
/// <param name="Droop">How far the leaves at a limb's end hang down.</param>
/// <param name="Crooked">How far trunk and limbs stray from their way.</param>
/// <param name="Clump">Size of the clump of leaves at a limb's end.</param>
/// <param name="Leaf">How long a leaf is.</param>
public sealed record Broadleaf(
    float Height, float Girth, Vector2 Crown, float Bare, int Limbs, float Lift, float Droop, float Crooked,
    float Clump, float Leaf, Vector3 Bark, Vector3 Scars, Vector3[] Colours)
{
    public static readonly Broadleaf Birch = new(
        12.4f, .3f, new(2.5f, 4.4f), .36f, 8, .95f, .5f, .4f, 1.75f, .42f,
        new(.8f, .77f, .7f), new(.2f, .17f, .15f), [new(.58f, .46f, .25f), new(.53f, .42f, .225f), new(.49f, .44f, .245f),
            new(.6f, .5f, .29f)]);

    public static readonly Broadleaf Rowan = new(
        9.6f, .34f, new(3.1f, 2.7f), .44f, 6, .8f, .1f, .6f, 2.05f, .44f,
        new(.42f, .36f, .31f), new(.3f, .25f, .22f), [new(.37f, .21f, .175f), new(.4f, .29f, .19f), new(.33f, .175f, .165f),
            new(.41f, .34f, .2f)]);

    public static readonly Broadleaf Oak = new(
        11.6f, .62f, new(4.6f, 3f), .46f, 7, .6f, .05f, 1.1f, 2.85f, .52f,
        new(.34f, .29f, .24f), new(.24f, .2f, .17f), [new(.42f, .3f, .17f), new(.45f, .34f, .18f), new(.37f, .27f, .165f),
            new(.41f, .36f, .19f)]);

    private const int Rings = 6;

    /// <summary>The same for places that nobody reaches: one mass of leaves with clumps around it, and no twigs.</summary>
    public Broadleaf Sparing() => this with { Limbs = Limbs + 4, Clump = Clump * .72f, IsSparing = true };

    private bool IsSparing { get; init; }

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
            girths[i] = i == 0 ? Girth * 1.75f : Girth * (1 - up * .82f);
        }
        greenery.Bough(trunk, girths, IsSparing ? 4 : 6, (ring, side) =>
            (Noise.Hash(ring * 7 + side, seed) < .3f ? Scars : Bark) * (ring == 0 ? .5f : .85f + .15f * ring / Rings));

        // Limbs wind upwards around the trunk and reach as far as the crown is wide at their height.
        var heart = lean * .7f + Vector3.UnitY * (height - Crown.Y);
        var start = dice.Next() * Tau;
        var own = Colours[dice.Below(Colours.Length)];
        Plants.Crown crown = new(heart - Vector3.UnitY * Crown.Y * .3f, seed, Leaf, .2f, .66f);
        for (var limb = 0; limb <= Limbs; limb++)
        {
            var last = limb == Limbs;
            float up = last ? .98f : Bare + (.9f - Bare) * (limb + .4f * dice.Next()) / Limbs,
                turn = start + limb * 2.4f + dice.Around(.35f);
            var fork = Along(trunk, up);
            var (sin, cos) = SinCos(turn);
            var way = Vector3.Normalize(new Vector3(cos, Lift * (.5f + up), sin));
            float off = (fork.Y + Crown.X * .25f - heart.Y) / (Crown.Y * 1.15f), room = Crown.X * Sqrt(Max(.12f, 1 - off * off));
            var end = last ? fork : fork + way * room * dice.Between(.4f, .6f)
                + new Vector3(dice.Around(1), dice.Around(.5f), dice.Around(1)) * (Crooked * .45f);
            if (!last)
            {
                var thick = Girth * (1 - up) * .55f + .05f;
                var knee = Vector3.Lerp(fork, end, .5f) + (Vector3.UnitY * -.5f + dice.Direction()) * (Crooked * .2f);
                if (IsSparing) greenery.Bough([fork, end], [thick, thick * .2f], 3, (_, _) => Bark * .8f);
                else greenery.Bough([fork, knee, end], [thick, thick * .65f, thick * .2f], 3, (_, _) => Bark * .8f);
                for (var twig = 0; twig < (IsSparing ? 0 : 3); twig++)
                {
                    var from = Vector3.Lerp(knee, end, dice.Between(.1f, .9f));
                    greenery.Twig(from, from + Vector3.Normalize(way + dice.Direction() * .8f + Vector3.UnitY * .4f) * Clump
                        * dice.Between(.7f, 1.2f), .045f, Bark * .7f);
                }
            }
            var reach = new Vector3(1, .78f + Droop * .5f, 1) * (Clump * dice.Between(1.05f, 1.4f) * (1.1f - .3f * up));
            if (IsSparing) reach *= .5f + .6f * room / Crown.X;   // an egg, not a column
            crown.Clump(end - Vector3.UnitY * Droop * Clump * .4f, reach,
                new(Vector3.Lerp(own, Colours[dice.Below(Colours.Length)], .35f) * dice.Between(.94f, 1.08f), .5f, .4f, dice.Between(.1f, 1)));
        }
        if (IsSparing)
            crown.Clump(heart, new Vector3(Crown.X * .74f, Crown.Y * .86f, Crown.X * .74f), new(own * .66f, .5f, .4f, .6f))
                .Grow(greenery, [6, 7], 2.35f);
        else crown.GrowTufts(greenery, new(own, .5f, .4f, .6f));
        return size == 1 ? shape : new Shape().With(shape, Matrix4x4.CreateScale(size));
    }

    private static Vector3 Along(ReadOnlySpan<Vector3> spine, float share)
    {
        var place = Math.Clamp(share, 0, .999f) * (spine.Length - 1);
        return Vector3.Lerp(spine[(int)place], spine[(int)place + 1], place - (int)place);
    }
}
