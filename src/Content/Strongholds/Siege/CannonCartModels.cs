using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;

namespace Content.Strongholds.Siege;

/// <summary>Makes the parts of a cannon cart: tarred wood, cold iron, and a barrel cast as a beast.</summary>
internal static class CannonCartModels
{
    private static readonly Vector3 Tar = new(.23f, .19f, .17f), Iron = new(.23f, .235f, .27f), Bronze = new(.4f, .33f, .25f),
        Hide = new(.2f, .2f, .24f), Bone = new(.68f, .66f, .6f);

    public static Shape Cart()
    {
        Shape shape = new();
        var frame = Matrix4x4.Identity;
        foreach (var side in (ReadOnlySpan<float>)[-.38f, .38f])
        {
            shape.Pole(new(side, .95f, .75f), new(side * 1.05f, .98f, -1.25f), startRadius: .11f, endRadius: .08f, Tar * 1.5f);
            shape.Block(frame, new(side - .1f, .66f, -.35f), new(side + .1f, 1.12f, .45f), Tar * 1.3f, bevel: 0, taper: .02f);
        }
        shape.Block(frame, new(-.46f, 1.06f, -1.2f), new(.46f, 1.17f, -1.1f), Iron * 1.6f, 0);
        shape.Block(frame, new(-.95f, .66f, -.02f), new(.95f, .8f, .12f), Iron * 1.2f, 0);
        // Slanted boards with a hide over them shield the crew.
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            var board = Matrix4x4.CreateRotationX(-.38f) * Matrix4x4.CreateRotationY(side * .3f)
                * Matrix4x4.CreateTranslation(side * .66f, .62f, .98f);
            shape.Block(board, new(-.36f, 0, -.05f), new(.36f, 1.25f, .05f), Hide * (side > 0 ? 1.1f : 1.35f), 0, .04f);
            shape.Block(board, new(-.38f, .82f, -.08f), new(.38f, .95f, .08f), Iron * 1.5f, 0);
            shape.Stake(Vector3.Transform(new(side * .3f, 1.1f, 0), board), Vector3.Normalize(new(side * .4f, 1, .5f)), length: .35f,
                radius: .06f, Tar * 1.4f, Bone);
        }
        // Powder and balls within the crew's reach.
        shape.Lathe(Matrix4x4.CreateTranslation(.62f, .86f, -1.3f), 6, new(Height: 0, Radius: .17f, Tar * 1.2f), new(.2f, .22f, Tar * 1.9f),
            new(.36f, .17f, Iron * 1.4f), new(.34f, .01f, new(.08f, .08f, .09f)));
        for (var ball = 0; ball < 3; ball++)
            shape.Lathe(Matrix4x4.CreateTranslation(-.2f + ball * .2f, 1, -.62f), 5, new(0, .05f, Iron * .8f),
                new(.1f, .11f, Iron * 1.6f), new(.2f, .02f, Iron * 1.9f));
        return shape;
    }

    /// <summary>Makes a wheel that turns about the x axis.</summary>
    public static Shape Wheel()
    {
        Shape shape = new();
        const int sides = 12;
        var frame = Matrix4x4.CreateRotationZ(MathF.PI / 2);
        shape.Lathe(frame, sides, new(-.07f, .58f, Tar * 1.2f), new(-.08f, .73f, Iron * 1.7f), new(.08f, .73f, Iron * 1.7f),
            new(.07f, .58f, Tar * 1.2f), new(-.07f, .58f, Tar * .7f));
        for (var spoke = 0; spoke < 6; spoke++)
        {
            var (sin, cos) = MathF.SinCos(spoke * MathF.Tau / 6);
            shape.Pole(default, new(0, cos * .62f, sin * .62f), .07f, .05f, Tar * 1.9f);
        }
        shape.Lathe(frame, 6, new(-.16f, .02f, Iron), new(-.14f, .14f, Iron * 1.6f), new(.14f, .14f, Iron * 1.6f),
            new(.16f, .02f, Iron));
        return shape;
    }

    /// <summary>Makes the barrel, which points forward and a little up.</summary>
    public static Shape Barrel()
    {
        Shape shape = new();
        var frame = Matrix4x4.CreateRotationX(MathF.PI / 2 - .12f);
        shape.Lathe(frame, 8, new(-.85f, .02f, Bronze * .8f), new(-.8f, .12f, Bronze * 1.2f), new(-.68f, .3f, Bronze),
            new(-.3f, .31f, Bronze * 1.15f), new(-.26f, .26f, Bronze * .8f), new(.5f, .22f, Bronze * 1.1f),
            new(.54f, .27f, Bronze * 1.35f), new(.66f, .26f, Bronze * 1.35f), new(.7f, .2f, Bronze * .9f),
            new(1.25f, .19f, Bronze * 1.1f), new(1.5f, .3f, Bronze * 1.5f), new(1.62f, .27f, Bronze * 1.5f),
            new(1.6f, .15f, Iron * .6f), new(1.2f, .01f, Iron * .2f));
        // Horns beside the muzzle.
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            shape.Horn([Vector3.Transform(new(side * .2f, 1.35f, -.14f), frame),
                Vector3.Transform(new(side * .42f, 1.1f, -.42f), frame), Vector3.Transform(new(side * .34f, .75f, -.62f), frame)],
                startRadius: .08f, endRadius: .02f, Bone);
        return shape;
    }
}
