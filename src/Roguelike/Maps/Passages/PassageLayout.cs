namespace Roguelike.Maps;

/// <summary>Decides where an arena's passages leave it: at the marks of its map, or straight on over open ground.</summary>
public static class PassageLayout
{
    /// <summary>Metres of half the way's width.</summary>
    public const float HalfWidth = 2.3f;

    public const float Length = 14;

    /// <summary>Metres of the walls' thickness, beside the way.</summary>
    public const float Wall = 2.5f;

    /// <summary>Metres into the arena for which the way to a passage is kept free.</summary>
    public const float ApproachLane = 10;

    /// <summary>Metres that each of two exits stands to the side of the map's marks.</summary>
    public const float GateSpread = 2.5f;

    /// <summary>Degrees by which each of two exits turns outward, with marks and without.</summary>
    public const float GateFan = 10, OpenFan = 24;

    /// <summary>Metres from the arena's middle at which the search for the mouth begins if the map has no marks.</summary>
    public const float OpenAnchor = 18;

    /// <summary>Metres to each side of a passage's middle line that neither props nor small scenery may block.</summary>
    internal const float ClearHalfWidth = 3.8f;

    /// <summary>Metres between the arena's rim and the circle in which bodies can walk.</summary>
    internal const float Rim = 1.5f;

    /// <summary>Metres of each step by which the arena's rim is searched.</summary>
    private const float Step = 0.25f;

    /// <summary>Most steps of that search: inwards from a mark beyond the rim, and outwards.</summary>
    private const int MostStepsIn = 160, MostStepsOut = 240;

    /// <summary>Returns the way in, followed by the exits.</summary>
    public static IReadOnlyList<PassageSpot> Compute(ArenaMap? map, int exits, float arenaRadius)
    {
        var entrance = map is not null && map.TryGetCentroid(map.EntranceCells, Vector3.Zero, out var marks)
            ? marks
            : new(0, 0, -OpenAnchor);
        var spots = new List<PassageSpot> { Spot(entrance, Ground.Heading(entrance, -Vector3.UnitZ), false, arenaRadius) };

        var centre = Vector3.Zero;
        var marked = map is not null && map.TryGetCentroid(map.ExitCells, Vector3.Zero, out centre);
        var ahead = Ground.Heading(centre, Vector3.UnitZ);
        var right = new Vector3(ahead.Z, 0, -ahead.X);
        for (var exit = 0; exit < exits; exit++)
        {
            // -1 is the left one of two exits and 1 the right one. A single exit lies straight ahead.
            var side = exits == 1 ? 0 : exit == 0 ? -1 : 1;
            var direction = RotateYaw(ahead, side * (marked ? GateFan : OpenFan));
            spots.Add(Spot(marked ? centre + right * (GateSpread * side) : direction * OpenAnchor, direction, true, arenaRadius));
        }
        return spots;
    }

    /// <summary>Whether a prop of this reach would be in the way of any passage.</summary>
    public static bool KeepsClear(IReadOnlyList<PassageSpot> spots, Vector3 point, float reach)
    {
        foreach (var spot in spots)
            if (spot.KeepsClear(point, reach)) return true;
        return false;
    }

    /// <summary>Whether a point lies inside the circle that can be left only through a passage.</summary>
    public static bool Walkable(Vector3 point, float arenaRadius) => Ground.Flat(point).Length() <= arenaRadius - Rim;

    /// <summary>Returns the passage that leaves the arena on the line through a point.</summary>
    public static PassageSpot Spot(Vector3 origin, Vector3 direction, bool exit, float arenaRadius)
    {
        for (var step = 0; step < MostStepsIn && !Walkable(origin, arenaRadius); step++) origin -= direction * Step;
        for (var step = 0; step < MostStepsOut && Walkable(origin, arenaRadius); step++) origin += direction * Step;
        return new(Ground.Flat(origin), direction, exit);
    }

    internal static Vector3 RotateYaw(Vector3 direction, float degrees) => Vector3.Transform(direction, Rotations.Euler(0, degrees, 0));
}
