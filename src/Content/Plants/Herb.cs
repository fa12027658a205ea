using System.Numerics;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>What grows below the knee and the shoulder: ferns, shrubs, feather grass and late flowers.</summary>
public static class Herb
{
    private static readonly Vector3[] Bronze = [new(.47f, .33f, .2f), new(.53f, .4f, .23f), new(.43f, .38f, .21f)];
    private static readonly Vector3[] Burgundy = [new(.34f, .17f, .17f), new(.39f, .21f, .18f), new(.4f, .29f, .19f), new(.31f, .15f, .17f)];
    private static readonly Vector3 Twig = new(.3f, .23f, .2f), Stem = new(.4f, .42f, .22f), Lilac = new(.6f, .5f, .68f);
    private static readonly Vector3 Straw = new(.66f, .56f, .35f), Plume = new(.76f, .67f, .5f);

    public static void Fern(Greenery into, Vector3 root, float size, Theme theme, Dice dice)
    {
        const int fronds = 14;
        Vector3 colour = theme.Weathered(dice.Pick<Vector3>(Bronze));
        for (int frond = 0; frond < fronds; frond++)
        {
            float turn = Tau * frond / fronds + dice.Around(.3f), length = dice.Between(.45f, .8f) * size;
            Vector3 way = new(Cos(turn), 0, Sin(turn)), side = new Vector3(-way.Z, 0, way.X) * size, tint = colour * dice.Between(.85f, 1.1f);
            Vector3 knee = root + (way * .4f + Vector3.UnitY * .6f) * length, tip = root + (way * 1.05f + Vector3.UnitY * .34f) * length;
            Vector3 normal = Vector3.Normalize(Vector3.UnitY + way * .4f);
            into.Fleck(root, Vector3.Lerp(knee, tip, .15f), side * .035f, normal, new(tint * .7f, .08f));
            into.Leaf(Vector3.Lerp(root, knee, .7f), tip, side * .075f, normal, new(tint, .16f, .25f));
        }
    }

    public static void Shrub(Greenery into, Vector3 root, float size, Theme theme, float detail, Dice dice)
    {
        const int stems = 6;
        Vector3 bark = theme.Weathered(Twig), heart = root + Vector3.UnitY * .3f * size;
        for (int stem = 0; stem < stems; stem++)
        {
            float turn = Tau * stem / stems + dice.Around(.4f);
            Vector3 end = root + new Vector3(Cos(turn) * .5f, dice.Between(.6f, 1), Sin(turn) * .5f) * size;
            into.Bough([root, end], .02f * size, .008f * size, 3, (_, _) => bark);
            for (int leaf = 0; leaf < 26 * detail * theme.Leaves; leaf++)
            {
                Vector3 stalk = Vector3.Lerp(root, end, dice.Between(.4f, 1.05f)) + dice.Direction() * .24f * size;
                Vector3 outward = Vector3.Normalize(stalk - heart), way = Vector3.Normalize(outward + dice.Direction());
                Vector3 across = Vector3.Normalize(Vector3.Cross(way, dice.Direction())) * .06f * size;
                Vector3 colour = dice.Pick<Vector3>(Burgundy) * (.75f + .4f * (stalk.Y - root.Y) / size);
                into.Fleck(stalk, stalk + way * .19f * size, across, Vector3.Normalize(outward + Vector3.UnitY * .5f), new(colour, .1f, .25f));
            }
        }
    }

    public static void Tuft(Greenery into, Vector3 root, float size, Theme theme, Dice dice)
    {
        Vector3 straw = theme.Weathered(Straw), plume = theme.Weathered(Plume);
        for (int blade = 0; blade < 20; blade++)
        {
            float turn = dice.Next() * Tau, tall = dice.Between(.4f, .85f) * size;
            Vector3 way = new(Cos(turn), 0, Sin(turn)), side = new Vector3(-way.Z, 0, way.X) * .014f;
            Vector3 bend = (way * dice.Between(.15f, .55f) + Theme.Wind * .25f) * tall;
            Vector3 foot = root + bend * .08f, tip = root + bend + Vector3.UnitY * tall;
            into.Fleck(foot, tip, side, Vector3.UnitY, new(straw * dice.Between(.75f, 1.05f), tall * .5f, .5f));
            if (blade % 4 == 0)
            {
                Vector3 end = tip + bend * .16f + Vector3.UnitY * .05f;
                into.Leaf(Vector3.Lerp(foot, tip, .86f), end, side * 1.1f, Vector3.UnitY, new(plume, tall * .55f, .6f));
            }
        }
    }

    public static void Flower(Greenery into, Vector3 root, float size, Theme theme, Dice dice)
    {
        Vector3 green = theme.Weathered(Stem), lilac = theme.Weathered(Lilac);
        for (int head = 0; head < 6; head++)
        {
            Vector3 foot = root + new Vector3(dice.Around(.2f), 0, dice.Around(.2f));
            Vector3 top = foot + new Vector3(dice.Around(.08f), dice.Between(.22f, .42f), dice.Around(.08f)) * size;
            into.Fleck(foot, top, new(.01f, 0, .006f), Vector3.UnitY, new(green, .1f));
            float turn = dice.Next() * Tau;
            Vector3 way = new Vector3(Cos(turn), .3f, Sin(turn)) * .05f * size, side = new Vector3(-way.Z, .01f, way.X) * .8f;
            into.Leaf(top - way, top + way, side, Vector3.UnitY, new(lilac * dice.Between(.9f, 1.15f), .2f, .5f));
        }
    }
}
