using Content.Props;

namespace Roguelike.Maps;

/// <summary>
/// Works out what an arena is made of and where everything stands, from the wave and the run's seed. Every machine must get the same
/// arena, so the order of the random draws must not change.
/// </summary>
public static class ArenaPlan
{
    /// <summary>Metres of a rest stop's offers from the arena's middle, to both sides and away from the way in.</summary>
    private const float RestStopSide = 4.2f, RestStopDepth = 1.5f;

    /// <summary>Degrees between the way in and the watchtower, seen from the arena's middle.</summary>
    private const float WatchtowerTurn = 34;

    /// <summary>Metres between the stockade and the middle of the watchtower.</summary>
    private const float WatchtowerMargin = 3.5f;

    /// <summary>Metres of half a gap in the stockade.</summary>
    private const float GapHalfWidth = 2.8f;

    /// <summary>Returns the index of the map on which a wave is fought. It is never negative, whatever the seed.</summary>
    public static int MapIndex(int wave, int runSeed, int maps)
    {
        var remainder = (wave + runSeed - 2) % maps;
        return remainder < 0 ? remainder + maps : remainder;
    }

    public static int Seed(int wave, int runSeed) => wave * 7919 + runSeed * 31;

    /// <summary>Returns the seed for the random draws of a passage, by its index among the arena's passages.</summary>
    public static int PassageSeed(int seed, int spot) => seed + 101 * (spot + 1);

    /// <summary>Returns the seed for the random draws of an exit's gate, by the same index as <see cref="PassageSeed"/>.</summary>
    public static int GateSeed(int seed, int spot) => seed + 977 * (spot + 1);

    /// <summary>
    /// Returns the side of an exit on which its road sign stands: -1, left, for the first of two, and 1, right, for any other.
    /// </summary>
    public static int SignSide(int exits, int exit) => exits > 1 && exit == 0 ? -1 : 1;

    /// <summary>Returns the props of an arena, in the order in which they are built.</summary>
    /// <param name="trees">Number of kinds of tree to choose from.</param>
    public static IEnumerable<ArenaProp> Props(
        ArenaMap map, IReadOnlyList<PassageSpot> spots, float arenaRadius, float centreClearRadius, int seed, int trees)
    {
        var dice = new Dice(seed);
        foreach (var cell in ArenaReach.AllCells(map))
            if (ArenaReach.Placed(map, cell.X, cell.Z, spots, arenaRadius, centreClearRadius))
                yield return Prop(map.Cells[cell.X, cell.Z], ArenaReach.Centre(map, cell), trees, dice);
    }

    /// <summary>Returns where the two offers of a stop without a fight stand, on both sides of the way in.</summary>
    public static IReadOnlyList<Vector3> RestStops(PassageSpot entrance)
    {
        var inward = -Ground.Flat(entrance.Out).Unit();
        var side = new Vector3(inward.Z, 0, -inward.X) * RestStopSide;
        return [inward * RestStopDepth - side, inward * RestStopDepth + side];
    }

    /// <summary>Returns where a watchtower rises, outside the stockade.</summary>
    public static Vector3 Watchtower(PassageSpot entrance, float palisadeRadius) =>
        PassageLayout.RotateYaw(entrance.Out, WatchtowerTurn) * (palisadeRadius + WatchtowerMargin);

    /// <summary>Returns the gaps of the stockade for the passages that cross it.</summary>
    public static IReadOnlyList<FenceGap> StockadeGaps(IReadOnlyList<PassageSpot> spots, float palisadeRadius)
    {
        var halfWidth = MathF.Asin(Math.Clamp(GapHalfWidth / palisadeRadius, 0, 1)) * Angles.ToDegrees;
        var gaps = new List<FenceGap>();
        foreach (var (mouth, direction, _) in spots)
        {
            // Finds where the passage's middle line crosses the ring of stakes.
            var along = Vector3.Dot(mouth, direction);
            var discriminant = palisadeRadius * palisadeRadius + along * along - mouth.LengthSquared();
            var distance = MathF.Sqrt(MathF.Max(0, discriminant)) - along;
            if (distance is < 0 or > PassageLayout.Length) continue;
            var crossing = mouth + direction * distance;
            gaps.Add(new(Ground.Yaw(crossing), halfWidth));
        }
        return gaps;
    }

    private static ArenaProp Prop(ArenaMap.Cell kind, Vector3 position, int trees, Dice dice)
    {
        if (kind == ArenaMap.Cell.Ember) return new(kind, position, 0, 0, 1);
        var isTree = kind == ArenaMap.Cell.Tree;
        var variant = isTree && trees > 0 ? dice.Below(trees) : 0;
        var turn = 360 * dice.Next();
        return new(kind, position, variant, turn, isTree ? 0.48f + 0.08f * dice.Next() : 1.6f + 0.9f * dice.Next());
    }
}
