using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>
/// The hoard's chest, 1.1 m wide, with its front towards z. The lid's origin is its hinge; the seal hangs in front of the lock.
/// </summary>
public static class Chest
{
    public static readonly Vector3 LidPlace = new(0, .5f, -.42f), SealPlace = new(0, .64f, .5f);

    /// <summary>Half the width and depth of the chest, and its height without the lid, in metres.</summary>
    private const float HalfWidth = .55f, HalfDepth = .44f, Height = .5f;

    private static readonly Vector3 Oak = new(.345f, .24f, .165f), Bronze = new(.54f, .39f, .2f), Iron = new(.2f, .185f, .185f),
        Gold = new(1.5f, 1.02f, .38f);

    /// <summary>Places of the iron bands along x.</summary>
    private static readonly float[] Bands = [-.46f, -.035f, .39f];

    public static Shape Body()
    {
        Shape shape = new();
        Dice dice = new(3);
        var frame = Matrix4x4.Identity;
        for (var plank = 0; plank < 3; plank++)
        {
            float low = .06f + plank * .145f, high = low + .14f;
            shape.Block(frame, new(-HalfWidth + .03f, low, -HalfDepth + .03f), new(HalfWidth - .03f, high, HalfDepth - .03f),
                Oak * dice.Between(.84f, 1.06f), bevel: .018f);
        }
        shape.Block(frame, new(-HalfWidth, 0, -HalfDepth), new(HalfWidth, .08f, HalfDepth), Iron, .02f);
        shape.Block(frame, new(-HalfWidth, Height - .06f, -HalfDepth), new(HalfWidth, Height, HalfDepth), Iron * 1.2f, .015f);
        foreach (var x in Bands)
        {
            shape.Block(frame, new(x, .02f, -HalfDepth - .014f), new(x + .07f, Height - .01f, HalfDepth + .014f), Iron * 1.35f, 0);
            foreach (var y in (ReadOnlySpan<float>)[.14f, .34f])
                shape.Block(frame, new(x + .018f, y, HalfDepth), new(x + .052f, y + .034f, HalfDepth + .03f), Bronze, 0, .008f);
        }

        // The lock plate and the handles.
        shape.Block(frame, new(-.13f, .2f, HalfDepth - .01f), new(.13f, .46f, HalfDepth + .03f), Bronze * 1.15f, .02f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            shape.Block(frame, new(side * (HalfWidth + .03f) - .03f, .24f, -.12f),
                new(side * (HalfWidth + .03f) + .03f, .3f, .12f), Iron * 1.2f, .02f);
        return shape;
    }

    /// <summary>The gold that shines when the lid is open.</summary>
    public static Shape Treasure()
    {
        Shape shape = new();
        shape.Block(Matrix4x4.Identity, new(-HalfWidth + .05f, Height - .05f, -HalfDepth + .05f),
            new(HalfWidth - .05f, Height + .012f, HalfDepth - .05f), Gold * .55f, 0);
        shape.Lathe(Matrix4x4.CreateScale(1.2f, 1, 1), 8, new(Height, .38f, Gold * .7f), new(Height + .06f, .25f, Gold * .9f),
            new(Height + .11f, .11f, Gold), new(Height + .13f, .01f, Gold * 1.15f));
        return shape;
    }

    /// <summary>The lid: a vault of five planks under iron bands, with a bronze rim.</summary>
    public static Shape Lid()
    {
        Shape shape = new();
        Dice dice = new(4);
        const int planks = 5;
        for (var plank = 0; plank < planks; plank++)
        {
            var frame = Matrix4x4.CreateRotationX((plank + .5f) / planks * MathF.PI - MathF.PI / 2)
                * Matrix4x4.CreateScale(1, .62f, 1) * Matrix4x4.CreateTranslation(0, .02f, HalfDepth - .02f);
            shape.Block(frame, new(-HalfWidth + .02f, .34f, -.14f), new(HalfWidth - .02f, .42f, .14f),
                Oak * dice.Between(.95f, 1.16f), .016f, foot: 1);
            foreach (var x in Bands) shape.Block(frame, new(x, .36f, -.148f), new(x + .07f, .447f, .148f), Iron * 1.45f, 0, foot: 1);
        }
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            shape.Lathe(Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateRotationY(side * MathF.PI / 2)
                * Matrix4x4.CreateScale(1, .62f, 1) * Matrix4x4.CreateTranslation(
                side * (HalfWidth - .05f), .02f, HalfDepth - .02f), 10,
                new(Height: 0, Radius: .4f, Oak * .8f), new(.02f, .01f, Oak * .9f));
        shape.Block(Matrix4x4.Identity, new(-HalfWidth, 0, -.01f), new(HalfWidth, .06f, 2 * HalfDepth - .02f), Bronze * .95f,
            .015f);
        shape.Block(Matrix4x4.Identity, new(-.07f, -.1f, 2 * HalfDepth - .04f), new(.07f, .08f, 2 * HalfDepth + .02f),
            Bronze * 1.2f, .018f);
        const float Lined = HalfWidth - .07f, Deep = 2 * HalfDepth - .08f;
        shape.Slab(new(-Lined, -.004f, .05f), new(Lined, -.004f, .05f), new(Lined, -.004f, Deep), new(-Lined, -.004f, Deep), -Vector3.UnitY,
            new(.3f, .1f, .09f));
        return shape;
    }

    /// <summary>
    /// The light that rises from an open chest and fades in the air. Unscaled it is two metres high, with its origin in the middle.
    /// </summary>
    public static Shape Ray()
    {
        Shape shape = new();
        foreach (var (radius, light) in (ReadOnlySpan<(float, float)>)[(.3f, .6f), (.62f, .4f), (1, .25f)])
        {
            var first = shape.Vertices.Length;
            foreach (var (height, share) in (ReadOnlySpan<(float, float)>)[(-1, 1), (-.7f, .62f), (-.1f, .2f), (1, 0)])
                for (var side = 0; side < 8; side++)
                {
                    var (sin, cos) = MathF.SinCos(MathF.Tau * side / 8);
                    shape.Add(new Vector3(sin * radius * (1 + .25f * height), height, cos * radius * (1 + .25f * height)), Vector3.UnitY,
                        Vector3.One * (light * share));
                }
            shape.Tube(first, rings: 4, sides: 8);
        }
        return shape;
    }

    /// <summary>A round seal on a ribbon.</summary>
    public static Shape Seal()
    {
        Shape shape = new();
        Vector3 wax = new(.5f, .13f, .14f), ribbon = new(.62f, .52f, .34f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            shape.Block(Matrix4x4.CreateRotationZ(side * .22f), new(side * .045f - .028f, -.26f, -.012f),
                new(side * .045f + .028f, .02f, .004f), ribbon, .004f);
        shape.Lathe(Matrix4x4.CreateRotationX(MathF.PI / 2), 10, new(-.015f, .12f, wax * .7f), new(.025f, .125f, wax),
            new(.035f, .09f, wax * 1.25f), new(.028f, .075f, wax * .8f), new(.04f, .01f, wax * 1.2f));
        return shape;
    }
}
