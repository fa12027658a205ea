/*
 * Builds each prop as a fresh shape from turned profiles and boxes, in metres with y = 0 as the
 * ground. The methods share only the colours and take no seed, so a prop looks the same at each
 * call. Stump and straw man begin a little below the ground; the timber is centred on its origin
 * instead and leaves length and colour to its user.
 */
using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>Small things of wood and straw that stand by a road.</summary>
public static class RoadsideProps
{
    private static readonly Vector3 Bark = new(.33f, .27f, .21f), Cut = new(.62f, .5f, .34f), Straw = new(.72f, .58f, .3f), Rope = new(.4f, .3f, .2f),
        Cloth = new(.42f, .2f, .16f);

    /// <summary>Tree stump, a metre across its roots.</summary>
    public static Shape Stump()
    {
        Shape shape = new();
        // Rings run from the bottom up, and the last radius of .01 all but closes the top.
        shape.Lathe(Matrix4x4.Identity, 9,
            new(Height: -.06f, Radius: .5f, Bark * .6f), new(.08f, .36f, Bark * .85f), new(.3f, .3f, Bark), new(.52f, .29f, Bark * 1.1f),
            new(.54f, .24f, Cut * .8f), new(.55f, .01f, Cut));
        for (var root = 0; root < 5; root++)
        {
            // Tilting comes before turning, so that each root dips outwards in its own direction:
            // its upper edge, .62 m out, ends about .06 m below the ground.
            var frame = Matrix4x4.CreateRotationX(.32f) * Matrix4x4.CreateRotationY(root * MathF.Tau / 5 + .3f * Noise.Hash(root, 3));
            shape.Block(frame, new(-.09f, -.1f, .2f), new(.09f, .14f, .62f), Bark * .8f, bevel: .05f);
        }
        return shape;
    }

    /// <summary>Straw man on a post, for practising blows.</summary>
    public static Shape StrawMan()
    {
        Shape shape = new();
        var frame = Matrix4x4.Identity;
        shape.Block(frame, new(-.07f, -.1f, -.07f), new(.07f, 1.2f, .07f), Bark, .01f);
        shape.Lathe(frame, 10,
            new(.72f, .1f, Straw * .6f), new(.78f, .24f, Straw * .8f), new(1, .25f, Straw), new(1.03f, .21f, Rope), new(1.07f, .21f, Rope),
            new(1.1f, .27f, Straw), new(1.42f, .29f, Straw * 1.08f), new(1.56f, .16f, Straw * .95f), new(1.6f, .1f, Rope), new(1.64f, .1f, Rope),
            new(1.7f, .17f, Straw), new(1.86f, .18f, Straw * 1.1f), new(1.98f, .08f, Straw * .9f), new(2, .01f, Straw * .8f));
        // Once turned, the profile's heights lie along x, so -.74 to .74 spans both arms. The lift
        // comes last, or the turn would swing it sideways.
        var arms = Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 1.4f, 0);
        shape.Lathe(arms, 8,
            new(-.74f, .03f, Straw * .8f), new(-.72f, .1f, Straw), new(-.52f, .08f, Straw), new(-.5f, .06f, Rope), new(-.46f, .06f, Rope),
            new(-.44f, .1f, Straw), new(.44f, .1f, Straw), new(.46f, .06f, Rope), new(.5f, .06f, Rope), new(.52f, .08f, Straw),
            new(.72f, .1f, Straw), new(.74f, .03f, Straw * .8f));
        // The body's radius is about .28 here, so the cloth's back is buried and its front at .31
        // shows.
        shape.Block(frame, new(-.2f, 1.14f, .2f), new(.2f, 1.3f, .31f), Cloth, .02f);
        return shape;
    }

    /// <summary>Block of 1 m around its middle, to be stretched to a timber of any length. Takes its material's colour.</summary>
    public static Shape Timber()
    {
        Shape shape = new();
        shape.Block(Matrix4x4.Identity, new(-.5f), new(.5f), Vector3.One, .045f, foot: .72f);
        return shape;
    }
}
