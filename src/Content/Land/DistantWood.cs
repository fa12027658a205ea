using System.Numerics;
using Content.Places;
using Content.Plants;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Land;

/// <summary>Woods on the far slopes: a dozen triangles make a fir or an autumn crown when nobody comes nearer than fifty metres.</summary>
public sealed class DistantWood(FarLand land, Theme theme, Detail detail)
{
    private static readonly Vector3[] Autumn = [new(.56f, .45f, .22f), new(.5f, .35f, .2f), new(.46f, .42f, .24f), new(.58f, .48f, .27f)];

    public IEnumerable<Shape> Build() => ParallelEnumerable.Range(0, 12).Select(Sector);

    private Shape Sector(int sector)
    {
        Shape shape = new();
        Dice dice = new(900 + sector);
        for (int tree = 0; tree < 66 * detail.Leaves; tree++)
        {
            float bearing = Tau * (sector + dice.Next()) / 12, far = float.Lerp(62, 185, Sqrt(dice.Next()));
            float x = Sin(bearing) * far, z = Cos(bearing) * far;
            // Woods stand together and leave clearings.
            if (Noise.Layered(x / 34 + 11, z / 34, 2) < .47f)
                continue;
            Vector3 root = new(x, land.Height(x, z) - .3f, z);
            if (Noise.Soft(x / 20, z / 20 + 50) + dice.Around(.2f) > .38f)
                Fir(shape, root, dice.Between(.8f, 1.35f), dice);
            else
                Crown(shape, root, dice.Between(.8f, 1.25f), dice);
        }
        return shape;
    }

    private void Fir(Shape shape, Vector3 root, float size, Dice dice)
    {
        Greenery greenery = new(shape);
        Vector3 needles = theme.Weathered(new Vector3(.18f, .26f, .215f) * dice.Between(.8f, 1.15f));
        if (theme.Burnt > 0)
        {
            Vector3 top = root + new Vector3(dice.Around(.5f), dice.Between(3, 8) * size, dice.Around(.5f));
            greenery.Bough([root, top], .2f * size, .03f, 3, (_, _) => needles);
            return;
        }
        for (int tier = 0; tier < 3; tier++)
        {
            float low = (.5f + tier * 2) * size, reach = (1.9f - tier * .5f) * size;
            Vector3 tint = needles * (.85f + .15f * tier);
            greenery.Whorl(root + Vector3.UnitY * (low + 3.1f * size), reach, 3 * size, 4, normal => theme.Snowed(tint, normal), dice);
        }
    }

    private void Crown(Shape shape, Vector3 root, float size, Dice dice)
    {
        if (theme.Leaves == 0)
            return;
        Greenery greenery = new(shape);
        Vector3 colour = dice.Pick<Vector3>(Autumn) * dice.Between(.72f, .9f);
        Vector3 aside = new(dice.Around(1.6f), dice.Between(1.4f, 2.4f), dice.Around(1.6f));
        greenery.Dome(root + Vector3.UnitY * 3.4f * size, new Vector3(1.25f, 2.3f, 1.25f) * size, new(colour, 0, .3f), dice);
        greenery.Dome(root + aside * size, new Vector3(1.2f, 1.5f, 1.2f) * size, new(colour * .9f, 0, .3f), dice);
    }
}
