/*
 * Models an open-fronted forge building as one Shape, in metres, with its floor near y = 0 and its
 * front at −z. Raise makes an empty Shape and one Dice with a fixed seed, then passes them through
 * private steps that each add geometry. The steps that take the Dice share its sequence, so their
 * order influences the random sizes and tints. Coals fixes the place of the forge's masonry, the
 * hood and the chimney, which therefore stay above one another.
 */
using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static Content.Props.Matrices;
using static Content.Props.VillageHouse;

namespace Content.Props;

/// <summary>
/// The smithy: three walls under a heavy roof, open towards −z. The forge glows at its back, and the anvil stands in the light.
/// </summary>
public static class VillageSmithy
{
    /// <summary>Where the coals lie.</summary>
    public static readonly Vector3 Coals = new(-1.05f, 1, .95f);

    /// <summary>Width, depth and height of the smithy, in metres.</summary>
    private const float Wide = 5.4f, Deep = 4.2f, High = 2.75f;

    /// <summary>Thickness of its walls, in metres.</summary>
    private const float Thick = .45f;

    /// <summary>
    /// Parts multiply these colours to vary their shade. Ember's red of 2 leaves room for that:
    /// coals scale it by .12 to 1, which gives reds from .24 to 2.
    /// </summary>
    private static readonly Vector3 Iron = new(.24f, .23f, .235f), Steel = new(.56f, .56f, .57f), Ember = new(2, .62f, .16f),
        Leather = new(.36f, .2f, .13f), Cut = new(.6f, .47f, .31f);

    /// <summary>
    /// An extra draw in one step changes what the later steps get from the dice. Anvil takes none,
    /// so it can be edited or moved without altering its neighbours.
    /// </summary>
    public static Shape Raise()
    {
        Shape shape = new();
        Dice dice = new(71);
        Walls(shape, dice);
        Roof(shape, dice);
        Forge(shape, dice);
        Anvil(shape);
        Tools(shape, dice);
        return shape;
    }

    /// <summary>
    /// Wall is given no normal, only corners, so the direction of each run matters: the visible
    /// side lies along UnitY × (right − left). A run towards +x faces −z, and one towards +z faces
    /// +x. Soot-coloured runs are inner faces, set in by Thick.
    /// </summary>
    private static void Walls(Shape shape, Dice dice)
    {
        const float x = Wide / 2, z = Deep / 2, foot = -1.2f;
        Vector3 stone = Stonework.Stone * .93f, soot = stone * .72f;
        Lay(new(x, 0, -z), new(x, 0, z), stone);
        Lay(new(-x, 0, z), new(-x, 0, -z), stone);
        Lay(new(-x + Thick, 0, z - Thick), new(x - Thick, 0, z - Thick), soot);
        Lay(new(-x + Thick, 0, -z), new(-x + Thick, 0, z - Thick), soot);
        Lay(new(x - Thick, 0, z - Thick), new(x - Thick, 0, -z), soot);
        Lay(new(-x, 0, -z), new(-x + Thick, 0, -z), stone);
        Lay(new(x - Thick, 0, -z), new(x, 0, -z), stone);
        // The floor starts 30 cm before the walls and climbs from .02 to .16 m at the back.
        shape.Slab(new(-x, .02f, -z - .3f), new(x, .02f, -z - .3f), new(x, .16f, z), new(-x, .16f, z), Vector3.UnitY, new(.36f, .285f, .21f));

        // Replaces the Y of both ends, so callers only choose x and z. The wall reaches down to
        // −1.2 m, which keeps its lower edge buried where the ground falls away.
        void Lay(Vector3 left, Vector3 right, Vector3 tint) => shape.Wall(
            dice, left with { Y = foot }, right with { Y = foot }, right with { Y = High }, left with { Y = High }, tint);
    }

    private static void Roof(Shape shape, Dice dice)
    {
        const float x = Wide / 2, z = Deep / 2;
        var frame = Matrix4x4.Identity;
        foreach (var post in (ReadOnlySpan<float>)[-x + .1f, x - .1f])
        {
            shape.Block(frame, new(post - .13f, -.4f, -z - .95f), new(post + .13f, High - .18f, -z - .69f), Beam * 1.05f, bevel: .035f);
            shape.Block(Pitched(.72f) * Moved(post, High - .95f, -z - .8f), new(-.06f, 0, -.06f), new(.06f, 1, .06f), Beam, .02f);
        }
        shape.Block(frame, new(-x - .35f, High - .24f, -z - .97f), new(x + .35f, High + .02f, -z - .68f), Beam * 1.12f, .035f);
        // Eight beams fit, from x = −2.5 to 2.26. Their ends reach 1.15 to 1.35 m past the front
        // while the boards above stop at 1.1, so an uneven row of ends stays visible.
        for (var beam = -x + .2f; beam < x; beam += .68f)
            shape.Block(frame, new(beam - .08f, High, -z - dice.Between(1.15f, 1.35f)), new(beam + .08f, High + .17f, z + .2f),
                Beam * dice.Between(.8f, 1.1f), .02f);
        // Each layer sinks 1 cm into the one below, which leaves no slit: beams end at High + .17,
        // boards span .16 to .27, and loam begins at .26.
        shape.Block(frame, new(-x - .25f, High + .16f, -z - 1.1f), new(x + .25f, High + .27f, z + .25f), Beam, .02f);
        shape.Block(frame, new(-x - .2f, High + .26f, -z - 1.04f), new(x + .2f, High + .56f, z + .2f), Loam * .95f, .05f, .04f, .7f);
        shape.Turf(dice, new(0, High + .56f, -.4f), x + .1f, z + .5f);
        // The chimney starts 6 cm below the top of the loam and its cap 3 cm below the chimney's
        // own top, so neither seems to float.
        shape.Block(frame, new(Coals.X - .5f, High + .5f, Coals.Z - .35f), new(Coals.X + .5f, High + 2, Coals.Z + .45f), Stonework.Stone * .85f, .06f,
            .09f);
        shape.Block(frame, new(Coals.X - .48f, High + 1.97f, Coals.Z - .34f), new(Coals.X + .48f, High + 2.12f, Coals.Z + .44f), Stonework.Stone,
            .04f);
    }

    private static void Forge(Shape shape, Dice dice)
    {
        // The frame's origin is on the floor below the coals. Only X and Z of Coals count here;
        // the heights below are written out and must be changed by hand if its Y changes.
        var frame = Moved(Coals with { Y = 0 });
        // Stones are .61 m wide at a pitch of .63, which leaves joints of 2 cm. The third course
        // ends at .89 m, just under the coals.
        for (var course = 0; course < 3; course++)
            for (var stone = 0; stone < 3; stone++)
                shape.Block(frame, new(-.95f + stone * .63f, course * .3f - .02f, -.62f), new(-.34f + stone * .63f, course * .3f + .29f, .6f),
                    Stonework.Stone * dice.Between(.62f, .85f), .04f);
        shape.Block(frame, new(-.98f, .88f, -.66f), new(.96f, .98f, -.46f), Stonework.Stone * .75f, .03f);
        for (var coal = 0; coal < 22; coal++)
        {
            // Transforms apply from left to right: size, turn, place in the hearth, then the
            // forge's frame. Using the index as angles in radians turns each coal differently
            // without drawing from the dice.
            var coalFrame = Sized(dice.Between(.14f, .26f)) * Matrix4x4.CreateFromYawPitchRoll(coal, coal * 1.7f, coal * .6f)
                * Moved(dice.Around(.6f), dice.Between(.9f, 1), dice.Between(-.34f, .4f)) * frame;
            shape.Block(coalFrame, new(-.5f, -.35f, -.4f), new(.5f, .35f, .4f), Ember * dice.Between(.12f, 1), .2f);
        }
        // The hood over the forge, which leads the smoke to the chimney.
        shape.Block(frame, new(-.95f, 1.95f, -.5f), new(.95f, High + .1f, .7f), Stonework.Stone * .55f, .05f, .3f, .6f);
        var bellows = Rolled(.12f) * Moved(1.45f, .75f, .15f);
        // Folds 0 and 3 are the wooden boards; the two between are leather, at 1.1 and 1.2 times
        // its brightness. Each fold is shorter than the one beneath.
        for (var fold = 0; fold < 4; fold++)
            shape.Block(bellows, new(-.4f + .04f * fold, fold * .1f, -.3f), new(.45f - .02f * fold, fold * .1f + .09f, .3f),
                fold is 0 or 3 ? Beam * 1.2f : Leather * (1 + .1f * fold), .03f);
        shape.Block(bellows, new(-.75f, .12f, -.05f), new(-.35f, .2f, .05f), Iron, .02f);
    }

    private static void Anvil(Shape shape)
    {
        var frame = Turned(-.35f) * Moved(.75f, 0, -1.5f);
        // Rings run from the bottom up. The last, with a radius of only 1 cm, closes the top of
        // the block.
        shape.Lathe(frame, 9, new(Height: -.1f, Radius: .38f, Beam * .6f), new(.3f, .34f, Beam), new(.52f, .33f, Beam * 1.1f), new(.54f, .3f, Cut),
            new(.55f, .01f, Cut));
        shape.Block(frame, new(-.22f, .54f, -.15f), new(.22f, .63f, .15f), Iron, .03f);
        shape.Block(frame, new(-.13f, .62f, -.09f), new(.13f, .74f, .09f), Iron * .9f, .02f);
        shape.Block(frame, new(-.34f, .73f, -.13f), new(.3f, .9f, .13f), Steel * .8f, .03f);
        // The horn is a lathe laid on its side. It begins at x = −.3, inside the body that ends at
        // −.34, and tapers to a tip at −.64.
        shape.Lathe(Rolled(MathF.PI / 2) * Moved(-.3f, .83f, 0) * frame, 6, new(0, .09f, Steel * .8f), new(.34f, .01f, Steel));
        shape.Block(frame, new(-.1f, .9f, -.03f), new(.28f, .93f, .025f), Ember * .8f, .01f);
        shape.Block(frame, new(.02f, .93f, -.42f), new(.07f, .97f, .06f), Beam * 1.3f, .01f);
        shape.Block(frame, new(-.03f, .9f, -.06f), new(.12f, 1, .05f), Iron, .02f);
    }

    /// <summary>Adds a tub for quenching, blades and tongs on the wall, and bars that lean in a corner.</summary>
    private static void Tools(Shape shape, Dice dice)
    {
        var tub = Moved(2.05f, 0, -1.75f);
        // The outline climbs the outside, crosses the rim at .72 m and returns down the inside to
        // .62, where the last two rings form the water.
        shape.Lathe(tub, 10, new(-.05f, .36f, Beam * .7f), new(.2f, .41f, Beam), new(.24f, .43f, Iron), new(.3f, .43f, Iron), new(.31f, .42f, Beam),
            new(.62f, .42f, Beam * 1.1f),
            new(.72f, .41f, Beam * 1.25f), new(.72f, .36f, Beam), new(.62f, .34f, new(.16f, .2f, .22f)), new(.62f, .01f, new(.22f, .28f, .32f)));
        // This is 2.1 − .45 − .07 = 1.58, or 7 cm before the inner face of the back wall, so the
        // tools follow if Deep or Thick changes.
        const float wall = Deep / 2 - Thick - .07f;
        shape.Block(Matrix4x4.Identity, new(.35f, 1.95f, wall - .05f), new(2.1f, 2.05f, wall + .03f), Beam * 1.1f, .015f);
        for (var tool = 0; tool < 5; tool++)
        {
            // Tools hang from x = .5 to 1.94, within the board that spans .35 to 2.1. A sixth
            // would hang past its end.
            float x = .5f + tool * .36f, length = dice.Between(.55f, .95f);
            shape.Block(Matrix4x4.Identity, new(x - .035f, 1.9f - length, wall - .06f), new(x + .035f, 1.92f, wall - .03f),
                Steel * dice.Between(.75f, 1.1f), .012f);
            shape.Block(Matrix4x4.Identity, new(x - .11f, 1.76f, wall - .08f), new(x + .11f, 1.81f, wall - .03f), Iron, .012f);
        }
        for (var bar = 0; bar < 4; bar++)
            shape.Block(Pitched(.22f) * Rolled(dice.Around(.06f)) * Moved(1.55f + bar * .13f, 0, .85f), new(-.025f, 0, -.025f),
                new(.025f, dice.Between(1.2f, 1.7f), .025f), Iron * 1.2f, .01f);
    }
}
