namespace Roguelike.World;

public sealed partial class Breakable
{
    /// <summary>Most places that are tried.</summary>
    private const int Tries = 120;

    /// <summary>Most places that get something: the first a fence, each other one up to three props.</summary>
    private const int Anchors = 4;

    /// <summary>Metres that stay free on either side of a lane's middle.</summary>
    private const float HalfLane = 2.8f;

    /// <summary>Least metres from such a place to a gate, and to another such place.</summary>
    private const float GateGap = 6, AnchorGap = 6;

    /// <summary>Least metres to a small thing that stands there already.</summary>
    private const float BlockerGap = 2.6f;

    /// <summary>Metres within which the middle of a blocked or reserved cell of the map rules a place out.</summary>
    private const float CellReach = 3.6f;

    /// <summary>Kinds among which each prop is drawn. Barrels and jars are there twice, so they come twice as often.</summary>
    private static readonly Kind[] Clustered = [Kind.Barrel, Kind.Crate, Kind.Jar, Kind.Barrel, Kind.Jar];

    /// <summary>Returns where an arena's props stand. The same dice and surroundings give the same places on every machine.</summary>
    /// <param name="blockers">Positions of small things that stand there already.</param>
    /// <param name="gates">Places near which nothing may stand.</param>
    /// <param name="areas">Footprints that must stay free.</param>
    public static List<Spot> Layout(
        Dice random, ArenaMap? map, float arenaRadius, IReadOnlyList<Vector3> blockers, IReadOnlyList<Vector3> gates, IReadOnlyList<Bounds> areas)
    {
        HashSet<GridCell> reserved = [];
        if (map is not null)
            reserved.UnionWith([.. map.SpawnRegions.Values.SelectMany(static cells => cells), .. map.EntranceCells, .. map.ExitCells]);
        List<Spot> spots = [];
        List<Vector3> anchors = [];
        for (var attempt = 0; attempt < Tries && anchors.Count < Anchors; attempt++)
        {
            // From 8 m off the middle, where the fights are, to 5 m from the edge.
            float angle = MathF.Tau * random.Next(), distance = 8 + (arenaRadius - 13) * random.Next();
            var anchor = new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * distance;
            if (OnPath(anchor) || IsNear(anchor, blockers, BlockerGap) || IsNear(anchor, gates, GateGap) || IsNear(anchor, anchors, AnchorGap)
                || InArea(anchor, areas, 1.4f) || map is not null && !IsOpen(anchor, map, reserved)) continue;
            anchors.Add(anchor);
            if (anchors.Count == 1) spots.Add(new(Kind.Fence, anchor, -angle * Angles.ToDegrees));
            else Cluster(anchor);
        }
        return spots;

        void Cluster(Vector3 anchor)
        {
            var count = 1 + random.Below(3);
            for (var i = 0; i < count; i++)
            {
                var place = i == 0 ? anchor : anchor + 1.05f * Ground.Toward(360 * random.Next());
                if (spots.Exists(spot => Vector3.Distance(spot.Position, place) < .9f) || OnPath(place) || InArea(place, areas, .45f)) continue;
                var kind = Clustered[random.Below(Clustered.Length)];
                spots.Add(new(kind, place, 360 * random.Next()));
            }
        }
    }

    /// <summary>Whether a place lies on one of the two lanes that cross in the middle.</summary>
    private static bool OnPath(Vector3 at) => MathF.Abs(at.X) < HalfLane || MathF.Abs(at.Z) < HalfLane;

    private static bool IsNear(Vector3 at, IReadOnlyList<Vector3> places, float gap)
    {
        foreach (var place in places)
            if (Ground.Distance(place, at) < gap) return true;
        return false;
    }

    /// <summary>Whether the map's cells around a place are open, and none of them is reserved.</summary>
    private static bool IsOpen(Vector3 at, ArenaMap map, HashSet<GridCell> reserved)
    {
        var centreCell = map.WorldToCell(at, Vector3.Zero);
        if (!Inside(centreCell)) return false;
        for (var x = centreCell.X - 1; x <= centreCell.X + 1; x++)
            for (var z = centreCell.Z - 1; z <= centreCell.Z + 1; z++)
            {
                GridCell cell = new(x, z);
                if (Inside(cell) && (map.Cells[x, z] != ArenaMap.Cell.Open || reserved.Contains(cell))
                    && Ground.Distance(map.CellToWorld(cell, Vector3.Zero), at) <= CellReach)
                    return false;
            }
        return true;

        bool Inside(GridCell cell) => cell.X >= 0 && cell.Z >= 0 && cell.X < map.Width && cell.Z < map.Depth;
    }

    private static bool InArea(Vector3 at, IReadOnlyList<Bounds> areas, float margin)
    {
        foreach (var area in areas)
            if (Ground.Distance(area.Closest(at), at) < margin) return true;
        return false;
    }

    /// <param name="Position">In metres, in the arena's frame.</param>
    /// <param name="Yaw">Degrees about the vertical.</param>
    public readonly record struct Spot(Kind Kind, Vector3 Position, float Yaw);
}
