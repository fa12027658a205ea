using System.Numerics;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>A tree that branches and drops its leaves. Lengths are metres for a tree of usual size.</summary>
/// <param name="Crown">Half-width and half-height of the crown.</param>
/// <param name="Bare">Where the lowest limb leaves the trunk, as a share of the height.</param>
/// <param name="Lift">How steeply limbs rise: 0 is flat, 1 is half-way up.</param>
/// <param name="Droop">How far the leaves at a limb's end hang down.</param>
/// <param name="Clump">Size of the cloud of leaves at a limb's end.</param>
public sealed record Broadleaf(
    float Height, float Girth, Vector2 Crown, float Bare, int Limbs, float Lift, float Droop, float Crooked,
    float Clump, int Sprays, float SpraySize, Vector3 Bark, Vector3 Scars, Vector3[] Colours)
{
    public static readonly Broadleaf Birch = new(
        7.4f, .12f, new(1.35f, 2.5f), .34f, 12, .9f, .55f, .25f, .48f, 380, .27f,
        new(.8f, .77f, .7f), new(.2f, .17f, .15f), [new(.78f, .6f, .24f), new(.72f, .54f, .2f), new(.66f, .57f, .27f), new(.8f, .67f, .34f)]);

    public static readonly Broadleaf Rowan = new(
        4.6f, .1f, new(1.3f, 1.4f), .28f, 9, .8f, .2f, .4f, .5f, 400, .25f,
        new(.42f, .36f, .31f), new(.3f, .25f, .22f), [new(.47f, .29f, .2f), new(.52f, .37f, .21f), new(.41f, .24f, .19f), new(.54f, .44f, .25f)]);

    public static readonly Broadleaf Oak = new(
        7.2f, .34f, new(2.9f, 2), .3f, 13, .55f, .05f, .8f, .95f, 520, .36f,
        new(.34f, .29f, .24f), new(.24f, .2f, .17f), [new(.47f, .34f, .2f), new(.52f, .4f, .22f), new(.41f, .3f, .18f), new(.47f, .42f, .24f)]);

    public void Grow(Greenery into, Vector3 root, float size, Theme theme, float detail, Dice dice)
    {
        float height = Height * size, girth = Girth * size;
        Vector3 lean = new Vector3(dice.Around(.08f), 0, dice.Around(.08f)) * height;
        Span<Vector3> trunk = stackalloc Vector3[6];
        for (int i = 0; i < trunk.Length; i++)
        {
            float up = i / (trunk.Length - 1f);
            Vector3 bend = new Vector3(dice.Around(1), 0, dice.Around(1)) * (Crooked * .22f * size * Sin(up * PI));
            trunk[i] = root + Vector3.UnitY * (height * .9f * up - .1f) + lean * up + bend;
        }
        Vector3 bark = theme.Weathered(Bark), scars = theme.Weathered(Scars);
        int tree = (int)(root.X * 31);
        into.Bough(trunk, girth, girth * .15f, detail > .5f ? 5 : 3, (ring, side) =>
            Noise.Hash(ring * 7 + side, tree) < .3f ? scars : ring == 0 ? bark * .6f : bark);

        Vector3 heart = root + lean * .7f + Vector3.UnitY * (height - Crown.Y * size);
        for (int limb = 0; limb < Limbs; limb++)
        {
            float up = Bare + (.98f - Bare) * (limb + .3f * dice.Next()) / (Limbs - 1), turn = limb * 2.4f + dice.Around(.4f);
            Vector3 fork = Along(trunk, up), way = Vector3.Normalize(new(Cos(turn), Lift * (.5f + up), Sin(turn)));
            // Limbs reach as far as the crown is wide at their height.
            float off = (fork.Y - heart.Y + .4f * size) / (Crown.Y * size * 1.2f);
            float reach = Crown.X * size * Sqrt(Max(.1f, 1 - off * off)) * dice.Between(.72f, 1);
            Vector3 crook = new Vector3(dice.Around(1), dice.Around(.6f), dice.Around(1)) * (Crooked * .3f) - Vector3.UnitY * Droop * .3f;
            Vector3 end = fork + way * reach + crook * size;
            float thick = girth * (1 - up) * .5f + .02f * size;
            if (detail > .35f || theme.Leaves == 0)
                into.Bough([fork, end], thick, thick * .3f, 3, (_, _) => bark * .85f);
            if (theme.Leaves > 0)
                Foliage(into, end, heart, size, detail, dice);
            else
                Twigs(into, fork, end, size, bark, theme, dice);
        }
    }

    /// <summary>Leaves about a limb's end: a few large dark ones inside, many small bright ones around them.</summary>
    private void Foliage(Greenery into, Vector3 end, Vector3 heart, float size, float detail, Dice dice)
    {
        // Fewer leaves are larger, so that a crown keeps its weight.
        int sprays = (int)(Sprays * detail / Limbs);
        float usual = SpraySize * size / Sqrt(detail);
        Vector3 colour = dice.Pick<Vector3>(Colours) * dice.Between(.9f, 1.08f), middle = end - Vector3.UnitY * Droop * .35f * size;
        Vector3 room = new Vector3(1, .72f + Droop * .7f, 1) * (Clump * size * dice.Between(.8f, 1.2f));
        for (int spray = 0; spray < sprays; spray++)
        {
            bool inside = spray < sprays * .3f;
            float length = usual * (inside ? 1.7f : 1) * dice.Between(.8f, 1.25f);
            Vector3 off = dice.Direction(), stalk = middle + off * room * (inside ? dice.Between(0, .5f) : dice.Between(.5f, 1.2f));
            Vector3 way = Vector3.Normalize(off * .6f + dice.Direction() - Vector3.UnitY * (.1f + Droop));
            Vector3 across = Vector3.Normalize(Vector3.Cross(way, dice.Direction())) * length * dice.Between(.28f, .42f);
            Vector3 normal = Vector3.Normalize(off + Vector3.Normalize(stalk - heart) * .7f + Vector3.UnitY * .2f);
            Vector3 tint = Vector3.Lerp(colour, dice.Pick<Vector3>(Colours), .5f) * (inside ? .72f : .94f + .2f * off.Y) * dice.Between(.88f, 1.14f);
            into.Fleck(stalk, stalk + way * length, across, normal, new(tint, .14f));
        }
    }

    private static void Twigs(Greenery into, Vector3 fork, Vector3 end, float size, Vector3 bark, Theme theme, Dice dice)
    {
        for (int twig = 0; twig < 5; twig++)
        {
            Vector3 from = Vector3.Lerp(fork, end, dice.Between(.35f, 1));
            Vector3 way = Vector3.Normalize(Vector3.Normalize(end - fork) + dice.Direction() * .8f + Vector3.UnitY * .4f);
            Vector3 across = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitY)) * .017f * size;
            Vector3 normal = Vector3.Normalize(Vector3.UnitY + way * .3f);
            into.Leaf(from, from + way * dice.Between(.6f, 1.1f) * size, across, normal, new(theme.Snowed(bark * .8f, normal * .62f), .06f, 0), 1);
        }
    }

    private static Vector3 Along(ReadOnlySpan<Vector3> spine, float share)
    {
        float place = Math.Clamp(share, 0, .999f) * (spine.Length - 1);
        return Vector3.Lerp(spine[(int)place], spine[(int)place + 1], place - (int)place);
    }
}
