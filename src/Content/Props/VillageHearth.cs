/*
 * Builds the evening meeting place as one shape, with the fire at the origin. Lay creates the
 * shape and passes it to helpers that add their pieces to it. Frames are products of matrices that
 * act from left to right, so a piece is first placed about its own origin and then carried off;
 * swapping factors would put it elsewhere.
 */
using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static Content.Props.Matrices;
using static Content.Props.VillageHouse;

namespace Content.Props;

/// <summary>The place where the family sits in the evening: a fire with a cauldron over it, and benches around.</summary>
public static class VillageHearth
{
    private static readonly Vector3 Iron = new(.2f, .185f, .18f), Broth = new(.5f, .34f, .18f), Ochre = new(.6f, .44f, .2f),
        Burgundy = new(.38f, .13f, .13f), Cut = new(.6f, .48f, .33f);

    /// <summary>Metres from the fire to the benches.</summary>
    public const float Bench = 2.3f;

    /// <summary>Bearings of the two benches on which villagers sit, in degrees from z towards x.</summary>
    public static readonly float[] Seats = [-31, 34];

    public static Shape Lay()
    {
        Shape shape = new();
        shape.With(Fireplaces.CampFire(), Sized(1.15f));
        Cauldron(shape);
        // The inner bearings come from Seats, so code that places villagers by Seats and Bench
        // stays in step with these benches.
        foreach (var (degrees, length) in (ReadOnlySpan<(float, float)>)[(-100, 2), (Seats[0], 2.2f), (Seats[1], 2.1f), (103, 1.9f)])
            AddBench(shape, degrees, length);
        Supper(shape);
        return shape;
    }

    /// <summary>Adds a low table with bread, bowls and a jug, and firewood for the night.</summary>
    private static void Supper(Shape shape)
    {
        var table = Turned(.25f) * Moved(-2.5f, 0, 2.2f);
        shape.Lathe(table, 11, new(Height: .36f, Radius: .02f, Beam * .6f), new(.37f, .55f, Beam), new(.43f, .56f, Cut),
            new(.435f, .01f, Cut * 1.05f));
        // Legs are spread by thirds of a turn before the table's own frame applies. Their tops, at
        // .38, end inside the table top, so that no gap shows.
        for (var leg = 0; leg < 3; leg++)
            shape.Block(Moved(0, 0, .34f) * Turned(leg * MathF.Tau / 3) * table, new(-.04f, -.1f, -.04f), new(.04f, .38f, .04f), Beam, bevel: .012f);
        Vector3 clay = new(.48f, .32f, .22f), bread = new(.64f, .44f, .24f);
        shape.Lathe(Moved(.2f, .43f, .18f) * table, 8, new(0, .07f, clay * .7f), new(.12f, .12f, clay), new(.24f, .06f, clay),
            new(.31f, .075f, clay * 1.2f), new(.3f, .01f, Iron));
        shape.Lathe(Moved(-.2f, .43f, .1f) * table, 9, new(0, .16f, bread * .7f), new(.05f, .18f, bread), new(.08f, .01f, bread * 1.15f));
        shape.Lathe(Moved(.05f, .43f, -.25f) * table, 8, new(0, .05f, Cut * .7f), new(.08f, .12f, Cut), new(.07f, .09f, Beam),
            new(.04f, .01f, Broth));
        shape.With(VillageYard.Woodpile(seed: 9, width: 1.1f), Sized(.8f) * Turned(1.3f) * Moved(3.5f, 0, .5f));
    }

    private static void Cauldron(Shape shape)
    {
        for (var leg = 0; leg < 3; leg++)
        {
            // Tilting first makes each pole lean towards the fire from a foot 1.06 away. It covers
            // that distance after 1.06 / sin .4 = 2.7 of its length, so the poles cross about 2.5
            // above the ground.
            var legFrame = Pitched(-.4f) * Moved(0, 0, 1.06f) * Turned(leg * MathF.Tau / 3 + .5f);
            shape.Lathe(legFrame, 6, new(-.1f, .05f, Beam * .7f), new(1.3f, .045f, Beam * 1.1f), new(2.95f, .035f, Beam), new(2.96f, .001f, Beam));
        }
        // The bar's upper end, .95 + 1.65 = 2.6, lies just above that crossing; change it together
        // with the tilt of the poles.
        var frame = Moved(0, .95f, 0);
        shape.Block(frame, new(-.012f, .5f, -.012f), new(.012f, 1.65f, .012f), Iron, .004f);
        shape.Lathe(frame, 12, new(-.04f, .12f, Iron * .7f), new(.02f, .3f, Iron * .8f), new(.18f, .43f, Iron), new(.36f, .42f, Iron * 1.2f),
            new(.46f, .35f, Iron * 1.3f), new(.5f, .4f, Iron * 1.7f),
            new(.5f, .35f, Iron), new(.42f, .33f, Broth * .8f), new(.42f, .01f, Broth));
        // Each rod leans inwards from .38 beside the middle: .62 * sin .62 = .36, so both end
        // about .02 from the bar.
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            shape.Block(Rolled(side * .62f) * Moved(side * .38f, .5f, 0) * frame, new(-.012f, 0, -.012f), new(.012f, .62f, .012f), Iron, .004f);
    }

    /// <summary>Adds a bench: half a trunk on two stones.</summary>
    private static void AddBench(Shape shape, float degrees, float length)
    {
        // Moving before turning swings the bench around the fire and keeps its long side towards
        // it.
        var frame = Moved(0, 0, Bench) * Turned(degrees * Angles.ToRadians);
        var half = length / 2;
        shape.Block(frame, new(-half, .3f, -.2f), new(half, .48f, .22f), Cut, .06f, -.02f, .55f);
        foreach (var side in (ReadOnlySpan<float>)[-half + .3f, half - .3f])
            shape.Block(frame, new(side - .16f, -.2f, -.16f), new(side + .16f, .32f, .18f), Stonework.Stone * .8f, .05f, .02f);
        // The cover is sunk .01 into the seat and juts out .04 at front and back, so its faces
        // never coincide with those of the trunk.
        shape.Block(frame, new(-half * .4f, .47f, -.24f), new(half * .35f, .51f, .26f), degrees > 0 ? Ochre : Burgundy, .015f);
    }
}
