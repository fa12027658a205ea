using System.Numerics;
using Content.Props;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Village;

/// <summary>
/// Village of a player: a family's tower over houses that climb the slope, a yard with a hearth, and a wall with a gate towards the
/// enemy. It is 24 m wide and 21 m deep, and its front faces -z.
/// </summary>
public static class MountainVillage
{
    /// <summary>Place of the hearth's fire, beside the way of recruits from the middle to the gate.</summary>
    public static readonly Vector3 Hearth = new(-3.3f, .25f, -3.1f);

    /// <summary>Trees between the houses, with their size relative to others of their kind.</summary>
    public static readonly (string Kind, Vector3 At, float Size)[] Trees =
    [
        ("Rowan_A", new(-2.6f, Ledge, 8.6f), .95f), ("Birch_A", new(4.9f, Ledge, 9.2f), .9f),
        ("Apple", new(-11.2f, 0, -9.4f), 1.1f), ("Birch_B", new(11, 0, -9.7f), .85f),
        ("Apple", new(-4.3f, 0, -.2f), .8f),
    ];

    /// <summary>Metres that the upper houses stand above the yard.</summary>
    private const float Ledge = 2.1f;

    /// <summary>Half the width and depth of the ledge on which they stand.</summary>
    private static readonly Vector2 LedgeHalf = new(11.6f, 4.7f);

    /// <summary>Middle of the ledge, along x and z.</summary>
    private static readonly Vector2 LedgeMiddle = new(0, 6);

    /// <summary>Place of the family's tower.</summary>
    private static readonly Vector3 TowerPlace = new(1.8f, Ledge, 6.4f);

    private static readonly Plot[] Houses =
    [
        new(new(-6.2f, Ledge, 6), Turn: .05f, Width: 5.6f, Depth: 4.4f, Height: 2.8f, HasLoft: true),
        new(new(8, Ledge, 6.3f), -.08f, 4.8f, 4.2f, 2.8f),
        new(new(-8.7f, 0, -.6f), .12f, 4.6f, 4.6f, 2.8f),
        new(new(8.4f, 0, -1.6f), -.14f, 5, 5, 2.8f, HasLoft: true),
        new(new(-7.4f, 0, -6.6f), .06f, 4.6f, 3.8f, 2.6f),
        new(new(7, 0, -7.2f), -.05f, 4, 3.6f, 2.5f),
    ];

    /// <summary>
    /// Half the width of the gate. The footprint of the wall begins nearer to its middle, since people brush past the corner there.
    /// </summary>
    private const float GateHalf = 2.5f;

    public static int HouseCount => Houses.Length;

    /// <summary>Corners of the wall around the village, from one side of the gate to the back. The other half mirrors them.</summary>
    private static readonly Vector2[] Ring = [new(2, -10.2f), new(7.4f, -10.4f), new(11.2f, -7.6f), new(11.9f, -1.4f),
        new(11.8f, 3.6f)];

    /// <summary>Areas that block the way: middle, size and rotation in degrees, relative to the village.</summary>
    public static IEnumerable<(Vector2 Middle, Vector2 Size, float Turn)> Footprints
    {
        get
        {
            yield return (LedgeMiddle, 2 * LedgeHalf, 0);
            foreach (var (at, turn, width, depth, _, _) in Houses)
                if (at.Y == 0) yield return (new(at.X, at.Z), new(width, depth), turn / Angles.ToRadians);
            for (var side = -1; side <= 1; side += 2)
                for (var corner = 0; corner + 1 < Ring.Length; corner++)
                {
                    Vector2 from = Ring[corner] * new Vector2(side, 1), wall = Ring[corner + 1] * new Vector2(side, 1) - from;
                    yield return (from + wall / 2, new(wall.Length(), 1), MathF.Atan2(-wall.Y, wall.X) / Angles.ToRadians);
                }
        }
    }

    /// <summary>Place from which a burning village smokes: the family's tower.</summary>
    public static Vector3 SmokePlace => TowerPlace + new Vector3(0, 11, 0);

    /// <summary>
    /// Returns the places where the roofs burn, with the height of the flames in w. Their order goes round the houses, so that the first
    /// ones are spread over the village.
    /// </summary>
    public static Vector4[] Burning()
    {
        Dice dice = new(77);
        List<Vector4> flames = [];
        for (var round = 0; round < 6; round++)
            foreach (var (at, _, width, depth, height, _) in Houses)
                flames.Add(new(at.X + dice.Around(width * .42f), at.Y + height, at.Z - depth * dice.Between(.2f, .5f), dice.Between(1.6f, 3)));
        return [.. flames];
    }

    /// <summary>Returns the places where the roof of one house burns, with the height of the flames.</summary>
    public static Vector4[] Burning(int house) => [.. Burning().Where((_, flame) => flame % HouseCount == house)];

    public static BuildingParts Build()
    {
        BuildingParts building = new();
        Dice dice = new(70);
        TowerWalls ledge = new(new(LedgeMiddle.X, 0, LedgeMiddle.Y), LedgeHalf, new(11.3f, 4.4f), Ledge);
        building.Raise(dice, ledge, Stone * .82f, .05f);
        building.Footstones(dice, ledge, 16);
        Green(building.Body, dice, new(-11.3f, 1.6f), new(11.3f, 10.4f));
        Crags(building.Body, dice);
        Stairs(building, new(-1.6f, 0, 1.4f), 2.2f);
        for (var house = 0; house < Houses.Length; house++)
        {
            var (at, turn, width, depth, height, hasLoft) = Houses[house];
            building.With(House.Build(dice, width, depth, height, (house + 1) % 4, hasLoft),
                Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(at));
        }
        building.With(Tower(dice), Matrix4x4.CreateTranslation(TowerPlace));
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            for (var corner = 0; corner + 1 < Ring.Length; corner++)
                Wall(building, dice, (corner == 0 ? Ring[0] with { X = GateHalf } : Ring[corner]) * new Vector2(side, 1),
                    Ring[corner + 1] * new Vector2(side, 1));
        Gate(building, dice);
        Yard(building, dice);
        return building;
    }

    /// <summary>Adds the ground of the ledge: old paving, sunk into moss and turf where it is seldom walked on.</summary>
    private static void Green(Shape shape, Dice dice, Vector2 low, Vector2 high)
    {
        const int columns = 16, rows = 7;
        Vector3 turf = new(.35f, .385f, .2f), dry = new(.47f, .43f, .28f), paved = Stone * .92f;
        var first = shape.Vertices.Length;
        for (var row = 0; row <= rows; row++)
            for (var column = 0; column <= columns; column++)
            {
                var at = low + (high - low) * new Vector2((float)column / columns, (float)row / rows);
                var worn = Smooth.Step(4.4f, 1.6f, MathF.Min(MathF.Abs(at.Y - 3) + 1, Vector2.Distance(at, new(1.8f, 6))) + dice.Around(.7f));
                shape.Add(new(new(at.X, Ledge, at.Y), Vector3.UnitY,
                    new(Vector3.Lerp(Vector3.Lerp(turf, dry, dice.Next()), paved, worn) * dice.Between(.9f, 1.08f), 1), at / AshlarTexture.Metres));
            }
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                var a = first + row * (columns + 1) + column;
                shape.Face(a, a + columns + 1, a + columns + 2, a + 1);
            }
    }

    /// <summary>Adds the foot of the mountain, which guards the village's back.</summary>
    private static void Crags(Shape shape, Dice dice)
    {
        foreach (var (x, z, size, height) in (ReadOnlySpan<(float, float, float, float)>)[(-10.8f, 10.6f, 3.4f, 5.2f),
            (-7, 11.6f, 3, 3.8f), (-2.4f, 12, 3.2f, 4.8f), (5.6f, 11.9f, 3, 4), (9.6f, 11.3f, 3.6f, 5.8f), (12.4f, 8, 2.8f, 3.6f),
            (-12.6f, 7, 2.6f, 3.2f)])
        {
            // Each crag has its own numbers, so that a change of one leaves the rest of the village as it is.
            Dice localDice = new(dice.Below(999));
            for (var part = 0; part < 2; part++)
                shape.With(new Shape().With(
                    Strata.Boulder(localDice.Below(999), 4 - part), Matrix4x4.CreateScale(new Vector3(size * 1.5f, height, size * 1.3f)
                    * (1 - .34f * part))).Tinted(new(.4f, .37f, .33f)),
                    Matrix4x4.CreateRotationY(localDice.Next() * 6)
                        * Matrix4x4.CreateTranslation(x + part * localDice.Around(.6f) * size, -.5f, z - part * .4f * size));
        }
    }

    private static BuildingParts Tower(Dice dice)
    {
        BuildingParts building = new();
        TowerWalls foot = new(default, new(2.6f, 2.6f), new(2.45f, 2.45f), .8f),
            shaft = new(foot.Crown, new(2.2f, 2.2f), new(1.5f, 1.5f), 10.4f);
        building.Raise(dice, foot, Stone * .85f);
        building.Raise(dice, shaft, Stone * 1.06f, footing: 0);
        building.Door(shaft, side: 0, across: 0, width: 1.1f, height: 2);
        foreach (var (side, up) in (ReadOnlySpan<(int, float)>)[(0, 3.4f), (0, 6), (1, 4.6f), (3, 4.6f), (1, 7),
            (3, 7)])
            building.Window(shaft, side, across: 0, up, width: .5f, height: .85f);
        building.Gallery(shaft, up: 8.1f, width: 1.5f, height: 1.1f, Stone, [0, 1, 3]);
        building.Collar(shaft.Crown + new Vector3(0, .1f, 0), shaft.Top + new Vector2(.1f));
        building.Roof(dice, shaft, height: 3.1f, steps: 6);
        building.WallCloth(shaft, side: 0, across: 0, top: 5.6f, width: 1.1f, drop: 2.6f);
        building.Flag(shaft.Crown + new Vector3(0, 3.5f, 0), poleHeight: 2.3f, width: 2.6f, height: 1.4f);
        return building;
    }

    private static void Stairs(BuildingParts building, Vector3 foot, float width)
    {
        const int steps = 5;
        for (var step = 0; step < steps; step++)
            building.Body.Block(Matrix4x4.CreateTranslation(foot), new(-width / 2, -.5f, -.45f * (steps - step)),
                new(width / 2, Ledge * (step + 1) / (steps + .4f), .4f), Stone * (1 + .05f * step), bevel: 0, taper: .02f, foot: .7f);
    }

    /// <summary>Adds a stretch of dry-stone wall, breast-high and slightly uneven.</summary>
    private static void Wall(BuildingParts building, Dice dice, Vector2 from, Vector2 to)
    {
        var span = to - from;
        var segments = (int)MathF.Ceiling(span.Length() / 2.4f);
        for (var segment = 0; segment < segments; segment++)
        {
            var at = from + span * ((segment + .5f) / segments);
            var half = span.Length() / segments / 2 + .05f;
            BuildingParts stretch = new();
            TowerWalls wall = new(default, new(half, .45f), new(half, .34f), 1.15f + dice.Around(.16f));
            stretch.Raise(dice, wall, Stone * .9f, 0);
            for (var cap = 0; cap < 3; cap++)
            {
                var left = float.Lerp(-half, half, cap / 3f);
                stretch.Body.Block(Matrix4x4.CreateRotationY(dice.Around(.05f)), new(left + .02f, wall.Height - .05f, -.42f),
                    new(left + half * .64f, wall.Height + dice.Between(.08f, .26f), .42f), Stone * dice.Between(.85f, 1.15f), 0,
                    .04f);
            }
            building.With(stretch, Matrix4x4.CreateRotationY(MathF.Atan2(-span.Y, span.X) + dice.Around(.02f))
                * Matrix4x4.CreateTranslation(at.X, 0, at.Y));
        }
    }

    private static void Gate(BuildingParts building, Dice dice)
    {
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            TowerWalls pier = new(new(side * (GateHalf + .75f), 0, -10.2f), new(.8f, .65f), new(.65f, .55f), 3.5f);
            building.Raise(dice, pier, Stone, .1f);
            building.Roof(dice, pier, 1.1f, 2);
            building.WallCloth(pier, 0, 0, 3.2f, .9f, 2);
            building.Flag(pier.Crown + new Vector3(0, 1.3f, 0), 1.9f, 1.7f, .95f);
        }
        building.Body.Block(Matrix4x4.CreateTranslation(0, 0, -10.2f), new(-GateHalf - .2f, 2.7f, -.2f), new(GateHalf + .2f, 3.1f, .2f),
            Timber * 1.2f, 0);
    }

    private static void Yard(BuildingParts building, Dice dice)
    {
        // The hearth: a ring of stones, a cauldron on a tripod, benches.
        for (var stone = 0; stone < 8; stone++)
        {
            var frame = Matrix4x4.CreateTranslation(0, 0, .95f) * Matrix4x4.CreateRotationY(stone * MathF.Tau / 8)
                * Matrix4x4.CreateTranslation(Hearth with { Y = 0 });
            building.Body.Block(frame, new(-.3f, -.2f, -.2f), new(.3f, dice.Between(.2f, .36f), .2f), Stone * dice.Between(.8f, 1.1f),
                0, .06f);
        }
        foreach (var turn in (ReadOnlySpan<float>)[2.9f, 4.4f, 5.8f])
            building.Body.Block(Matrix4x4.CreateTranslation(0, 0, 2.1f) * Matrix4x4.CreateRotationY(turn)
                * Matrix4x4.CreateTranslation(Hearth with { Y = 0 }), new(-.9f, 0, -.22f), new(.9f, .42f, .22f),
                Timber * 1.2f, 0, .03f);
        building.Hay(dice, new(3.4f, 0, -5.8f), .9f);
        building.Hay(dice, new(4.6f, 0, -4.6f), .75f);
        building.Hay(dice, new(-10.2f, 0, 3), .8f);
        building.Stores(dice, new(3.4f, 0, .6f), 5);
        building.Stores(dice, new(-4.6f, 0, -8.4f), 4);
        // A canopy over the market bench.
        building.Tent(new(4.1f, 0, -1.8f), new(1.5f, 1.2f), eaves: 1.9f, height: 2.7f, dyed: .99f);
        building.Body.Block(Matrix4x4.CreateTranslation(4.1f, 0, -1.8f), new(-1, 0, -.4f), new(1, .8f, .4f), Timber * 1.1f, 0);
    }

    /// <summary>Place and measures of a house.</summary>
    /// <param name="Turn">Radians that it is turned.</param>
    /// <param name="HasLoft">Whether it has a second storey.</param>
    private readonly record struct Plot(Vector3 At, float Turn, float Width, float Depth, float Height, bool HasLoft = false);
}
