using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>Things of farmers and herdsmen, as a battle shows them from above.</summary>
public static class FarmProps
{
    private static readonly Vector3 Straw = new(.64f, .53f, .3f), Wood = new(.4f, .32f, .24f), Iron = new(.2f, .19f, .19f);

    /// <summary>Four sheaves that lean on each other.</summary>
    public static Shape Sheaves()
    {
        Shape shape = new();
        for (var sheaf = 0; sheaf < 4; sheaf++)
        {
            var leans = Matrix4x4.CreateRotationX(-.3f)
                * Matrix4x4.CreateTranslation(0, 0, .34f) * Matrix4x4.CreateRotationY(sheaf * MathF.PI / 2 + .3f);
            var tint = Straw * (.92f + .05f * sheaf);
            shape.Lathe(leans, 5, new(Height: -.1f, Radius: .27f, tint * .6f), new(.6f, .13f, tint * .8f),
                new(1.05f, .25f, tint * 1.15f), new(1.1f, .02f, tint * .9f));
        }
        return shape;
    }

    /// <summary>A metre of fence: a post and two rails, whose other ends lie on the post of the following piece.</summary>
    public static Shape Rails()
    {
        Shape shape = new();
        shape.Block(Matrix4x4.CreateRotationZ(.05f), new(-.09f, -.3f, -.08f), new(.07f, 1.15f, .08f), Wood * .9f, bevel: 0, taper: .01f, foot: .6f);
        foreach (var height in (ReadOnlySpan<float>)[.42f, .84f])
            shape.Block(Matrix4x4.CreateRotationZ(.04f - height * .06f), new(-.16f, height, .07f), new(1.12f, height + .11f, .16f), Wood * 1.15f, 0);
        return shape;
    }

    /// <summary>A grazing sheep, a little more than a metre long, with its head along z.</summary>
    public static Shape Sheep(int seed)
    {
        Shape shape = new();
        Dice dice = new(seed);
        Vector3 wool = dice.Chance(.2f) ? new(.3f, .24f, .2f) : new(.74f, .7f, .61f), face = dice.Chance(.6f) ? new(.22f, .19f, .18f) : wool * .9f;
        var frame = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, .62f, 0);
        shape.Lathe(frame, 7, new(-.5f, .03f, wool * .8f), new(-.42f, .24f, wool * .9f), new(-.12f, .34f, wool), new(.22f, .33f, wool * 1.03f),
            new(.44f, .22f, wool * .95f), new(.52f, .02f, wool * .8f));
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            foreach (var end in (ReadOnlySpan<float>)[-.28f, .28f])
                shape.Block(Matrix4x4.Identity, new(side * .16f - .05f, -.05f, end - .05f), new(side * .16f + .05f, .4f, end + .05f), face * .8f, 0);
        var neck = Matrix4x4.CreateRotationX(.85f + dice.Around(.25f)) * Matrix4x4.CreateRotationY(dice.Around(.5f))
            * Matrix4x4.CreateTranslation(0, .66f, .44f);
        shape.Block(neck, new(-.1f, -.12f, 0), new(.1f, .1f, .46f), face, 0, 0, .85f);
        shape.Block(neck, new(-.24f, .02f, .12f), new(.24f, .08f, .2f), face * .9f, 0);
        return shape;
    }

    /// <summary>A beacon by the road: an iron basket on a post, with stones around its foot. It burns at <see cref="Flame"/>.</summary>
    public static Shape Beacon(int seed)
    {
        Shape shape = new();
        Dice dice = new(seed);
        for (var stone = 0; stone < 5; stone++)
        {
            var size = dice.Between(.17f, .28f);
            shape.Block(Matrix4x4.CreateTranslation(0, 0, .26f) * Matrix4x4.CreateRotationY(stone * MathF.Tau / 5 + dice.Around(.2f)),
                new(-size, -.3f, -size), new(size, size * 1.3f, size), new Vector3(.5f, .46f, .4f) * dice.Between(.8f, 1.1f), 0, .05f, .6f);
        }
        shape.Block(Matrix4x4.CreateRotationZ(dice.Around(.05f)), new(-.07f, -.3f, -.07f), new(.07f, Flame.Y - .12f, .07f), Wood, 0, .01f, .7f);
        shape.Lathe(Matrix4x4.CreateTranslation(Flame), 6, new(-.16f, .06f, Iron), new(-.12f, .15f, Iron), new(.1f, .23f, Iron * 1.5f),
            new(.1f, .19f, Iron), new(-.02f, .01f, Iron * .5f));
        return shape;
    }

    /// <summary>Place of a beacon's fire, relative to its foot.</summary>
    public static readonly Vector3 Flame = new(0, 1.95f, 0);
}
