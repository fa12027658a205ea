using System.Numerics;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>Evergreens: firs in drooping whorls, pines with needles in pads at the top, junipers like dark flames.</summary>
public static class Conifer
{
    private static readonly Vector3 Needles = new(.2f, .29f, .22f), Bluish = new(.25f, .35f, .33f), PineNeedles = new(.29f, .37f, .23f);

    public static void Fir(Greenery into, Vector3 root, float size, Theme theme, float detail, Dice dice)
    {
        float height = 8.5f * size, foot = .7f * size;
        Vector3 bark = theme.Weathered(new(.3f, .24f, .2f)), needles = Vector3.Lerp(Needles, Bluish, dice.Next()) * dice.Between(.88f, 1.1f);
        Vector3 top = root + new Vector3(dice.Around(.2f), height, dice.Around(.2f));
        Vector3[] trunk = [root - Vector3.UnitY * .1f, Vector3.Lerp(root, top, .5f), top];
        into.Bough(trunk, .16f * size, .02f * size, 4, (ring, _) => bark * (.7f + .15f * ring));
        if (theme.Burnt > 0)
        {
            Snags(into, root, top, size, bark, dice);
            return;
        }
        int whorls = (int)float.Lerp(5, 10.5f, detail);
        for (int whorl = 0; whorl < whorls; whorl++)
        {
            float up = (whorl + .6f) / whorls, reach = (Pow(1 - up, .85f) * 2.05f + .22f) * size * dice.Between(.9f, 1.1f);
            Vector3 hub = Vector3.Lerp(root, top, (foot + up * (height - foot)) / height) + Vector3.UnitY * .25f * size;
            Vector3 tint = needles * (.75f + .4f * up);
            into.Whorl(hub, reach, reach * .55f + .5f * size, up < .6f ? 8 : 6, normal => theme.Snowed(tint, normal * 1.1f), dice);
        }
    }

    public static void Pine(Greenery into, Vector3 root, float size, Theme theme, float detail, Dice dice)
    {
        const int limbs = 10;
        Vector3 up = Vector3.UnitY * 8.8f * size, lean = new(dice.Around(.9f), 0, dice.Around(.9f));
        Vector3[] trunk = [root - Vector3.UnitY * .1f, root + up * .35f + lean * .2f, root + up * .7f + lean * .7f, root + up + lean];
        Vector3 low = theme.Weathered(new(.36f, .28f, .23f)), high = theme.Weathered(new(.56f, .38f, .26f));
        into.Bough(trunk, .2f * size, .05f * size, 5, (ring, side) => Vector3.Lerp(low, high, ring / 3f) * (side % 2 == 0 ? .88f : 1.04f));
        for (int limb = 0; limb < limbs; limb++)
        {
            float share = .52f + .48f * limb / (limbs - 1), turn = limb * 2.4f + dice.Around(.5f);
            float reach = (1.22f - share) * 2.6f * size * dice.Between(.7f, 1.1f);
            int below = (int)(share * 2.99f);
            Vector3 fork = Vector3.Lerp(trunk[below], trunk[below + 1], share * 2.99f - below);
            Vector3 end = fork + new Vector3(Cos(turn) * reach, reach * .22f + .15f * size, Sin(turn) * reach);
            if (detail > .5f || theme.Burnt > 0)
                into.Bough([fork, end], .05f * size, .015f * size, 3, (_, _) => high * .8f);
            if (theme.Burnt == 0)
                Pad(into, end, size, theme, detail, dice);
        }
    }

    public static void Juniper(Greenery into, Vector3 root, float size, Theme theme, Dice dice)
    {
        Vector3 needles = theme.Weathered(Vector3.Lerp(Needles, Bluish, dice.Next()) * .92f);
        for (int spire = 0; spire < 4; spire++)
        {
            bool main = spire == 0;
            Vector3 foot = root + (main ? default : new Vector3(dice.Around(.34f), 0, dice.Around(.34f)) * size);
            float tall = (main ? 2 : dice.Between(.9f, 1.6f)) * size;
            for (int tier = 0; tier < 4; tier++)
            {
                float up = tier / 4f, reach = (.46f - .3f * up) * size * (main ? 1 : .8f);
                Vector3 hub = foot + Vector3.UnitY * tall * (up + .42f), tint = needles * (.8f + .5f * up);
                into.Whorl(hub, reach, tall * .36f, 5, normal => theme.Snowed(tint, normal), dice);
            }
        }
    }

    /// <summary>What fire leaves of branches.</summary>
    private static void Snags(Greenery into, Vector3 root, Vector3 top, float size, Vector3 bark, Dice dice)
    {
        for (int snag = 0; snag < 18; snag++)
        {
            float up = dice.Between(.15f, .95f), turn = dice.Next() * Tau, reach = (1.1f - up) * dice.Between(.4f, 1.3f) * size;
            Vector3 hub = Vector3.Lerp(root, top, up);
            into.Bough([hub, hub + new Vector3(Cos(turn), -.25f, Sin(turn)) * reach], .03f * size, .008f, 3, (_, _) => bark * .8f);
        }
    }

    private static void Pad(Greenery into, Vector3 end, float size, Theme theme, float detail, Dice dice)
    {
        Vector3 colour = PineNeedles * dice.Between(.82f, 1.12f), room = new Vector3(.8f, .32f, .8f) * (size * dice.Between(.85f, 1.25f));
        into.Dome(end + Vector3.UnitY * .05f * size, room * .9f, new(theme.Snowed(colour * .95f, Vector3.UnitY * .55f), .06f, .25f), dice);
        for (int needle = 0; needle < 18 * detail; needle++)
        {
            float angle = dice.Next() * Tau;
            Vector3 outward = Vector3.Normalize(new(Cos(angle), dice.Between(-.1f, .8f), Sin(angle)));
            Vector3 stalk = end + outward * room * .8f, normal = Vector3.Normalize(outward + Vector3.UnitY * .5f);
            Vector3 across = Vector3.Normalize(Vector3.Cross(outward, dice.Direction())) * .11f * size;
            into.Fleck(stalk, stalk + outward * .36f * size, across, normal, new(theme.Snowed(colour * 1.08f, normal), .08f, .15f));
        }
    }
}
