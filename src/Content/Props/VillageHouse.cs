/*
 * Builds a house as one shape. Raise makes a private instance, whose methods share that shape and
 * one seeded dice, and hands out only the shape. Storey puts up walls, has Fill close their
 * openings and ends with Roof; a loft is a second, smaller Storey on top of the first. The draws
 * form one sequence, so adding, removing or reordering one alters what later draws decide.
 */
using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static Content.Props.Matrices;

namespace Content.Props;

/// <summary>
/// A house of the mountains: thick walls that lean inwards, small windows, and a flat roof of beams and beaten clay, which is used like
/// a yard. Its front faces −z, its floor lies at 0.
/// </summary>
public sealed class VillageHouse
{
    internal static readonly Vector3 Beam = new(.37f, .285f, .205f), Loam = new(.55f, .465f, .35f), Gloom = new(.1f, .085f, .08f),
        Lamplight = new(1.75f, 1.2f, .58f);

    /// <summary>Metres that walls reach into the ground, so that they stand on any slope.</summary>
    private const float Footing = 1.2f;

    /// <summary>Metres that walls lean inwards from their foot to their top.</summary>
    private const float Lean = .14f;

    private readonly Shape shape = new();
    private readonly Dice dice;

    private VillageHouse(int seed) => dice = new(seed);

    /// <param name="loft">Width of a second storey at the back of the roof; 0 for none.</param>
    public static Shape Raise(int seed, float width, float depth, float height, float loft = 0)
    {
        VillageHouse house = new(seed);
        house.Storey(Vector3.Zero, width, depth, height, Footing);
        if (loft > 0)
        {
            var side = house.dice.Chance(.5f) ? 1 : -1;
            // Sets the loft flush with one side: for a width of 8 and a loft of 4 its middle is at
            // ±2. Its foot, at height + .3, is sunk .04 into the clay of the lower roof, which
            // ends at height + .34.
            Vector3 at = new(side * (width - loft) / 2, height + .3f, depth * .14f);
            house.Storey(at, loft, depth * .68f, height * .88f, 0);
            // Belongings go to the free strip beside the loft, whose middle is loft / 2 to the
            // other side. The room stays positive only while the loft is more than a metre
            // narrower than the house.
            house.Belongings(new(-side * (loft / 2 + .1f), height + .37f, -depth * .12f), (width - loft) / 2 - .5f);
            house.Ladder(new(-side * (width / 2 - .7f), 0, -depth / 2 - .75f), height + .75f);
        }
        else
        {
            // Chimney hangs its stones below this point, so smoke placed by the public Flue leaves
            // at the opening.
            house.Chimney(Flue(width, depth, height));
            house.Belongings(new(house.dice.Around(width * .2f), height + .37f, -depth * .22f), width * .22f);
        }
        return house.shape;
    }

    /// <summary>Returns where smoke leaves a house without a second storey.</summary>
    public static Vector3 Flue(float width, float depth, float height) => new(-width * .24f, height + 1.2f, depth * .22f);

    private void Storey(Vector3 at, float width, float depth, float height, float footing)
    {
        float x = width / 2, z = depth / 2, spread = footing > 0 ? .1f : 0;
        // Corners run front left, front right, back right, back left, so side 0 is the front and
        // side 2 the back. The cross product below points out of the house only in this order.
        Vector3[] low = [new(-x - spread, -footing, -z - spread), new(x + spread, -footing, -z - spread), new(x + spread, -footing, z + spread),
            new(-x - spread, -footing, z + spread)];
        Vector3[] top = [new(Lean - x, height, Lean - z), new(x - Lean, height, Lean - z), new(x - Lean, height, z - Lean),
            new(Lean - x, height, z - Lean)];
        var stone = Stonework.Stone * dice.Between(.92f, 1.06f) + new Vector3(dice.Around(.015f), 0, dice.Around(.02f));

        // The window goes to the roomier side of the door: at a width of 6, a door at 4.2 puts it
        // at 4.2 - 2.16 = 2.04. The two stay apart while .36 * width exceeds .8, their half widths
        // together.
        float door = dice.Between(.3f, .7f) * width, window = door > width / 2 ? door - width * .36f : door + width * .36f;
        for (var side = 0; side < 4; side++)
        {
            var next = (side + 1) % 4;
            // Openings are measured along the wall from its first corner and up from its buried
            // foot, hence the added footing. A door starts .1 below the floor, and that is how the
            // loop below recognises it.
            ReadOnlySpan<WallOpening> openings = side == 0
                ? [new(door - .5f, door + .5f, footing - .1f, footing + 1.95f), new(window - .3f, window + .3f, footing + 1.1f, footing + 1.75f)]
                : [new(depth * .5f - .24f, depth * .5f + .24f, footing + 1.3f, footing + 1.85f)];
            if (side == 2)
            {
                // The back is never seen.
                shape.Slab(at + low[2], at + low[3], at + top[3], at + top[2], Vector3.UnitZ, stone * .6f);
                continue;
            }
            shape.Wall(dice, at + low[side], at + low[next], at + top[next], at + top[side], stone, openings);
            var direction = Vector3.Normalize(low[next] - low[side]);
            var outward = Vector3.Cross(Vector3.UnitY, direction);
            // The draw for lamplight is made for a door too, though Fill ignores it there.
            foreach (var hole in openings)
                Fill(at + low[side], direction, outward, hole, isDoor: side == 0 && hole.Low < footing, dice.Chance(.75f), height + footing);
        }
        Roof(at + Vector3.UnitY * height, x, z);
    }

    /// <summary>Puts a door or a window into its opening, with a lintel over it.</summary>
    private void Fill(Vector3 foot, Vector3 direction, Vector3 outward, in WallOpening hole, bool isDoor, bool lit, float height)
    {
        // Follows the lean of the wall at the opening's mid-height, less .02 so that the panel
        // stands out. In an upper storey 2.5 high, a window from 1.1 to 1.75 moves in by .14 *
        // 1.425 / 2.5 - .02 = .06.
        var inset = -outward * (Lean * (hole.Low + hole.High) / 2 / height - .02f);
        Vector3 a = foot + direction * hole.Left + inset, b = foot + direction * hole.Right + inset, low = Vector3.UnitY * hole.Low,
            top = Vector3.UnitY * hole.High;
        var inside = isDoor ? Beam * .62f : lit ? Lamplight : Gloom;
        shape.Slab(a + low, b + low, b + top, a + top, outward, inside, inside * .8f);
        // In this frame x runs along the wall, y up, and z into the house.
        Matrix4x4 frame = new(direction.X, direction.Y, direction.Z, 0, 0, 1, 0, 0, -outward.X, -outward.Y, -outward.Z, 0, foot.X + inset.X, foot.Y,
            foot.Z + inset.Z, 1);
        shape.Block(frame, new(hole.Left - .2f, hole.High - .03f, -.13f), new(hole.Right + .2f, hole.High + .17f, .1f),
            Beam * dice.Between(.9f, 1.15f), bevel: .025f);
        if (isDoor)
        {
            for (var plank = 0; plank < 3; plank++)
            {
                // Planks .25 wide at steps of .28 leave gaps of .03, through which the darker
                // panel shows.
                var left = hole.Left + .08f + plank * .28f;
                shape.Slab(On(left, hole.Low), On(left + .25f, hole.Low), On(left + .25f, hole.High - .06f), On(left, hole.High - .06f), outward,
                    Beam * dice.Between(.95f, 1.25f), Beam * .7f);
            }
            return;
        }
        shape.Block(frame, new(hole.Left - .1f, hole.Low - .1f, -.12f), new(hole.Right + .1f, hole.Low, .1f), Beam * 1.1f, .02f);
        var middle = (hole.Left + hole.Right) / 2;
        shape.Block(frame, new(middle - .025f, hole.Low, -.05f), new(middle + .025f, hole.High, 0), Beam * .8f, .01f);

        Vector3 On(float along, float up) => foot + inset + direction * along + Vector3.UnitY * up + outward * .03f;
    }

    private void Roof(Vector3 at, float x, float z)
    {
        var frame = Moved(at);
        // Beam ends show only at the front. They reach at least .28 out, past the edge of the roof
        // at .22, and end just behind the wall's top. The random spacing makes the number of draws
        // depend on the width.
        for (var beam = -x + .35f; beam < x - .2f; beam += dice.Between(.55f, .8f))
            shape.Block(frame, new(beam - .08f, -.2f, -z - dice.Between(.28f, .5f)), new(beam + .08f, -.03f, Lean - z + .1f),
                Beam * dice.Between(.85f, 1.2f), .025f);
        shape.Block(frame, new(-x - .2f, -.05f, -z - .22f), new(x + .2f, .08f, z + .22f), Beam * 1.05f, .02f);
        shape.Block(frame, new(-x - .14f, .07f, -z - .16f), new(x + .14f, .34f, z + .16f), Loam * dice.Between(.94f, 1.06f), .05f, .03f, .72f);
        shape.Turf(dice, at + .34f * Vector3.UnitY, x, z);
    }

    private void Chimney(Vector3 flue)
    {
        var frame = Moved(flue);
        // The shaft starts at height + .2, inside the clay, so that it seems to grow out of the
        // roof.
        shape.Block(frame, new(-.34f, -1, -.3f), new(.34f, -.15f, .3f), Stonework.Stone * .95f, .05f, .05f);
        shape.Block(frame, new(-.4f, -.16f, -.36f), new(.4f, -.04f, .36f), Stonework.Stone * 1.05f, .03f);
        shape.Block(frame, new(-.2f, -.05f, -.17f), new(.2f, -.01f, .17f), Gloom, .01f);
    }

    /// <summary>Adds what people keep and dry on a roof: jars, a heap of hay, grain on a mat.</summary>
    private void Belongings(Vector3 at, float room)
    {
        var mat = Turned(dice.Around(.3f)) * Moved(at + new Vector3(dice.Around(room), 0, dice.Around(.3f)));
        shape.Block(mat, new(-.7f, 0, -.45f), new(.7f, .03f, .45f), new(.42f, .3f, .2f), .01f);
        shape.Block(mat, new(-.55f, .02f, -.33f), new(.55f, .08f, .33f), new(.7f, .55f, .28f), .03f, .05f);
        for (var jar = 0; jar < 3; jar++)
        {
            var tint = new Vector3(.5f, .34f, .23f) * dice.Between(.8f, 1.15f);
            var frame = Sized(dice.Between(.75f, 1.15f)) * Moved(at + new Vector3(room + .25f - jar * .42f, 0, .85f + dice.Around(.12f)));
            shape.Lathe(frame, 8, new(Height: 0, Radius: .13f, tint * .6f), new(.2f, .22f, tint), new(.4f, .18f, tint * 1.1f), new(.5f, .09f, tint),
                new(.57f, .12f, tint * 1.2f), new(.56f, .01f, Gloom));
        }
        // These are the last draws for a house, so the extra one for the hay's seed shifts nothing
        // else.
        if (dice.Chance(.6f))
            shape.With(VillageYard.Haystack(dice.Below(99)), Sized(.42f, .32f, .42f) * Moved(at + new Vector3(-room - .1f, 0, .7f)));
    }

    private void Ladder(Vector3 foot, float height)
    {
        var frame = Pitched(.2f) * Moved(foot);
        foreach (var side in (ReadOnlySpan<float>)[-.27f, .27f])
            shape.Block(frame, new(side - .04f, -.2f, -.04f), new(side + .04f, height, .04f), Beam * 1.15f, .015f);
        // Heights count along the tilted ladder, not straight up. A length of 3.75 gets ten rungs,
        // from .3 to 3.54.
        for (var rung = .3f; rung < height - .1f; rung += .36f)
            shape.Block(frame, new(-.27f, rung, -.03f), new(.27f, rung + .05f, .02f), Beam * 1.3f, .01f);
    }
}
