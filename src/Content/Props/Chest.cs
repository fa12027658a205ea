using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>
/// The hoard's chest, 1.1 m wide, its front towards z. The lid turns about its own origin, which is the hinge; the seal hangs
/// before the lock.
/// </summary>
public static class Chest
{
    public static readonly Vector3 LidPlace = new(0, .5f, -.42f), SealPlace = new(0, .64f, .5f);

    private const float HalfWidth = .55f, HalfDepth = .44f, Height = .5f;

    private static readonly Vector3 Oak = new(.42f, .29f, .18f), Bronze = new(.66f, .47f, .23f), Iron = new(.22f, .19f, .18f),
        Gold = new(1.15f, .82f, .32f);

    public static Shape Body()
    {
        Shape shape = new();
        Dice dice = new(3);
        var here = Matrix4x4.Identity;
        for (var plank = 0; plank < 3; plank++)
        {
            float low = .06f + plank * .145f, high = low + .14f;
            shape.Block(here, new(-HalfWidth + .03f, low, -HalfDepth + .03f), new(HalfWidth - .03f, high, HalfDepth - .03f),
                Oak * dice.Between(.84f, 1.06f), .018f);
        }
        shape.Block(here, new(-HalfWidth, 0, -HalfDepth), new(HalfWidth, .08f, HalfDepth), Iron, .02f);
        shape.Block(here, new(-HalfWidth, Height - .06f, -HalfDepth), new(HalfWidth, Height, HalfDepth), Bronze, .015f);
        foreach (var x in (ReadOnlySpan<float>)[-.52f, -.29f, .19f, .42f])
            shape.Block(here, new(x, .02f, -HalfDepth - .012f), new(x + .1f, Height - .01f, HalfDepth + .012f), Bronze * .9f, 0);

        // The lock plate, and what shines when the lid is up.
        shape.Block(here, new(-.13f, .2f, HalfDepth - .01f), new(.13f, .46f, HalfDepth + .03f), Bronze * 1.15f, .02f);
        shape.Lathe(Matrix4x4.Identity, 8, new(Height - .02f, .4f, Gold * .7f), new(Height + .03f, .2f, Gold),
            new(Height + .06f, .01f, Gold * 1.2f));
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            shape.Block(here, new(side * (HalfWidth + .03f) - .03f, .24f, -.12f),
                new(side * (HalfWidth + .03f) + .03f, .3f, .12f), Iron * 1.2f, .02f);
        return shape;
    }

    /// <summary>A barrel vault of five planks between two bronze ribs.</summary>
    public static Shape Lid()
    {
        Shape shape = new();
        Dice dice = new(4);
        const int planks = 5;
        for (var plank = 0; plank < planks; plank++)
        {
            var turn = Matrix4x4.CreateRotationX((plank + .5f) / planks * MathF.PI - MathF.PI / 2)
                * Matrix4x4.CreateScale(1, .62f, 1) * Matrix4x4.CreateTranslation(0, .02f, HalfDepth - .02f);
            shape.Block(turn, new(-HalfWidth + .02f, .34f, -.14f), new(HalfWidth - .02f, .42f, .14f),
                Oak * dice.Between(.95f, 1.16f), .016f, foot: 1);
            foreach (var x in (ReadOnlySpan<float>)[-.53f, -.3f, .2f, .43f])
                shape.Block(turn, new(x, .36f, -.148f), new(x + .1f, .45f, .148f), Bronze, 0, foot: 1);
        }
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            shape.Lathe(Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateRotationY(side * MathF.PI / 2)
                * Matrix4x4.CreateScale(1, .62f, 1) * Matrix4x4.CreateTranslation(
                side * (HalfWidth - .05f), .02f, HalfDepth - .02f), 10,
                new(0, .4f, Oak * .8f), new(.02f, .01f, Oak * .9f));
        shape.Block(Matrix4x4.Identity, new(-HalfWidth, 0, -.01f), new(HalfWidth, .06f, 2 * HalfDepth - .02f), Bronze * .95f,
            .015f);
        shape.Block(Matrix4x4.Identity, new(-.07f, -.1f, 2 * HalfDepth - .04f), new(.07f, .08f, 2 * HalfDepth + .02f),
            Bronze * 1.2f, .018f);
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
