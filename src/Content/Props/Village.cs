/*
 * Holds the village's layout and turns it into one shape of buildings, a list of plants and the
 * places of smoke. Positions are given as x and z, and VillageLand turns them into places on the
 * land. The table of houses feeds both Buildings and Chimneys through House.Place, so smoke
 * follows a house that is moved. Random choices start from fixed seeds, so the village is the same
 * at each call.
 */
using System.Numerics;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;
using static Content.Props.Matrices;

namespace Content.Props;

/// <summary>The family's village on its knoll, with the place of each building. The camera looks along the z axis.</summary>
public static class Village
{
    public static readonly Vector3 Tower = VillageLand.On(1.2f, 21.5f), Smithy = VillageLand.On(-5.1f, 1.1f), Hearth = VillageLand.On(-1.2f, -12.5f);

    /// <summary>Radians that the smithy is turned.</summary>
    private const float SmithyTurn = .1f;

    /// <summary>Where the coals of the forge lie.</summary>
    public static Vector3 Forge => Smithy + Vector3.Transform(VillageSmithy.Coals, Turned(SmithyTurn));

    /// <summary>Places where smoke rises.</summary>
    public static IEnumerable<Vector3> Chimneys => Houses.Where(static house => house.Loft == 0)
        .Select(static house => Vector3.Transform(VillageHouse.Flue(house.Width, house.Depth, house.Height), house.Place))
        .Append(Forge + 3.9f * Vector3.UnitY);

    /// <summary>
    /// The order matters, since a house's index sets its seed: one inserted in the middle changes
    /// the look of those after it. Houses with a loft give no smoke.
    /// </summary>
    private static readonly House[] Houses =
    [
        new(7.6f, 1.4f, Turn: .1f, Width: 6.2f, Depth: 5, Height: 2.7f), new(16.5f, 4.4f, -.25f, 6.4f, 5, 2.8f, 4),
        new(-15.8f, 4.6f, .22f, 6, 5.2f, 2.7f),
        new(-9.4f, 11.6f, .08f, 6.8f, 5.2f, 2.8f, 4.2f), new(9, 11.4f, -.1f, 6.4f, 5.4f, 2.9f, 4.4f), new(-18, 15.6f, .3f, 5.6f, 4.8f, 2.7f),
        new(18.4f, 14.8f, -.35f, 5.6f, 4.8f, 2.7f), new(-9.6f, 21, .15f, 5.4f, 4.6f, 2.6f),
    ];

    private static readonly PropPlacement[] Trees =
    [
        new("Fir_A", -23, 22, Degrees: 0, Size: .8f), new("Fir_B", -26.5f, 17, 80, .95f), new("Fir_C", -17, 27, 10, .9f),
        new("Fir_A", -13, 30.5f, 200, .7f), new("Fir_B", 13.5f, 27.5f, 50, .85f), new("Fir_C", 19, 24.5f, 130, 1),
        new("Fir_A", 24, 20, 20, .8f), new("Fir_B", 27.5f, 24, 220, .95f), new("Fir_C", -31, 25, 300, 1), new("Fir_A", 9, 33, 80, .8f),
        new("Fir_B", -6, 33, 120, .75f), new("Birch_A", -4.6f, 17.8f, 0, .55f), new("Birch_B", 5.8f, 17.4f, 90, .6f),
        new("Birch_A", -13.4f, 3.4f, 200, .55f), new("Birch_B", 12.6f, 3.8f, 10, .55f), new("Rowan_A", 10.6f, -8.2f, 0, .5f),
        new("Rowan_B", -18.2f, -4, 60, .55f), new("Rowan_A", -13.5f, 10.2f, 160, .45f), new("Oak_A", 21, -6, 0, .6f),
        new("Oak_B", -25, -9, 90, .7f), new("Birch_C", 24.5f, -13, 60, .65f), new("Fir_C", -32, -4, 0, .9f), new("Fir_A", 31, 3, 40, .95f),
        new("Fir_B", 35, -7, 140, .85f), new("Fir_A", -37, 8, 10, 1), new("Pine_A", 36, 14, 0, .9f), new("Fir_C", 41, 22, 0, 1),
        new("Fir_B", -42, 20, 0, 1), new("Fir_A", 2, 43, 0, .9f), new("Fir_C", 14, 44, 70, 1), new("Fir_B", -20, 42, 150, 1),
        new("Pine_B", 29, 36, 0, 1),
    ];

    private static readonly string[] Herbs = ["Fern_A", "Fern_B", "HeatherBush_A", "FeatherGrass_A", "FeatherGrass_B", "YarrowFlower"];

    /// <summary>
    /// Returns all plants: trees at fixed places, and herbs at random at the feet of walls and fences, where they aren't mown.
    /// </summary>
    public static List<PropPlacement> Plants()
    {
        // The trees are copied, so the herbs added below don't touch the table.
        List<PropPlacement> plants = [.. Trees];
        Dice dice = new(90);
        // Stops at 64 herbs or after 400 tries, whichever comes first, so ground that refuses many
        // places yields fewer herbs instead of an endless loop.
        for (var tries = 0; tries < 400 && plants.Count < Trees.Length + 64; tries++)
        {
            // Takes one of four lines at this x and steps .3 to 1.1 m from it towards -z.
            float x = dice.Around(18), z = VillageLand.FootOf(dice.Below(4), x) - dice.Between(.3f, 1.1f);
            // Worn ground stays bare, and so does the middle of the foreground: x = 5, z = -15 is
            // refused, while x = 10, z = -15 may grow. The draws for the herb itself happen only
            // once a place is accepted, so a change to this test shifts all later herbs.
            if (VillageLand.Worn(x, z) < .1f && (z > -14 || MathF.Abs(x) > 8))
                plants.Add(new(dice.Pick<string>(Herbs), x, z, dice.Next() * 360, dice.Between(.7f, 1.3f)));
        }
        return plants;
    }

    /// <summary>Returns all buildings that never change, as one shape.</summary>
    public static Shape Buildings()
    {
        // The walls' shape is the one that all else is added to; With changes it in place, which
        // is why its result is ignored below.
        var shape = VillageLand.Walls();
        for (var i = 0; i < Houses.Length; i++)
            shape.With(VillageHouse.Raise(31 + i, Houses[i].Width, Houses[i].Depth, Houses[i].Height, Houses[i].Loft), Houses[i].Place);
        // Uses the same place and turn as Forge, so that the coals and their smoke stay on the
        // smithy's hearth.
        Stand(VillageSmithy.Raise(), Smithy, SmithyTurn);
        Stand(VillageHearth.Lay(), Hearth, 0);
        Stand(VillageYard.Haystack(1), VillageLand.On(-11.5f, -8.4f), 0);
        // Turns are in radians, so this stack is turned by some 57 degrees.
        Stand(VillageYard.Haystack(2), VillageLand.On(-14.4f, -9.8f), 1, .85f);
        Stand(VillageYard.Haystack(3), VillageLand.On(9.6f, 19.4f), 2, .9f);
        Stand(VillageYard.Woodpile(4), VillageLand.On(-9.2f, .5f), .1f);
        Stand(VillageYard.Woodpile(seed: 5, width: 1.8f), VillageLand.On(12.1f, -.6f), -.2f);
        Stand(VillageYard.Cart(), VillageLand.On(-7.6f, -8.6f), -.35f);
        Stand(VillageYard.Rugs(), VillageLand.On(6.6f, -9.2f), .35f);
        // Fences are given in the village's own x and z and follow the land's height, so they go
        // straight into the shape without Stand. The two leave a gap between x = -6.4 and 5.6.
        VillageYard.Fence(shape, 6, VillageLand.HeightAt, new(-6.4f, -17.6f), new(-10.5f, -15.8f), new(-15.5f, -13.6f), new(-20, -10.6f));
        VillageYard.Fence(shape, 7, VillageLand.HeightAt, new(5.6f, -16), new(10, -13.4f), new(15.5f, -10.4f));
        return shape;

        // Sizes and turns a thing about its own origin before moving it. Moved first, a stack at x
        // = -14.4 with size .85 would land at -12.24 even before the turn.
        void Stand(Shape thing, Vector3 at, float turn, float size = 1) => shape.With(thing, Sized(size) * Turned(turn) * Moved(at));
    }

    /// <param name="Turn">Radians that the house is turned.</param>
    /// <param name="Loft">Width of a second storey; 0 for none.</param>
    private readonly record struct House(float X, float Z, float Turn, float Width, float Depth, float Height, float Loft = 0)
    {
        /// <summary>
        /// Turns the house about its own origin, then sets it on the land. Chimneys sends the flue
        /// through the same matrix as the walls.
        /// </summary>
        public Matrix4x4 Place => Turned(Turn) * Moved(VillageLand.On(X, Z));
    }
}
