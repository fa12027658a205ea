using System.Numerics;
using Content.Plants;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>Hummocks and dead trees of a bog.</summary>
public static class Bogland
{
    /// <summary>A cushion of moss and sedge.</summary>
    public static Shape Hummock()
    {
        Shape shape = new();
        Vector3 moss = new(.34f, .4f, .2f);
        shape.Lathe(Matrix4x4.Identity, 8, new(Height: -.1f, Radius: .62f, moss * .5f), new(.12f, .56f, moss * .8f), new(.26f, .36f, moss),
            new(.32f, .02f, moss * 1.1f));
        return shape.With(Herb.FeatherGrass(seed: 9, size: .8f), Matrix4x4.CreateTranslation(0, .2f, 0));
    }

    /// <summary>A dead tree that still stands, with the stumps of its limbs.</summary>
    public static Shape Snag()
    {
        Shape shape = new();
        Greenery greenery = new(shape);
        Dice dice = new(31);
        Vector3 bark = new(.4f, .37f, .33f);
        greenery.Bough([new(0, -.2f, 0), new(.03f, .3f, 0), new(.16f, 1.6f, .1f), new(.1f, 2.9f, .26f), new(.3f, 3.9f, .3f)],
            [.34f, .2f, .15f, .1f, .03f], 6,
            (ring, side) => bark * (ring == 0 ? .45f : side % 2 == 0 ? .85f : 1.05f));
        for (var limb = 0; limb < 6; limb++)
        {
            float up = 1.1f + limb * .42f, turn = limb * Spiral.Step + dice.Around(.4f),
                reach = dice.Between(.5f, 1.3f) * (1.2f - limb * .12f);
            Vector3 fork = new(.1f, up, .15f), end = fork + new Vector3(MathF.Cos(turn), dice.Between(.1f, .6f), MathF.Sin(turn))
                * reach;
            greenery.Bough([fork, (fork + end) / 2 + Vector3.UnitY * .08f, end], [.07f, .045f, .012f], 3, (_, _) => bark * .9f);
        }
        return shape;
    }
}
