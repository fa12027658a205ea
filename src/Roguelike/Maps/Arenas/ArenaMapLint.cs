namespace Roguelike.Maps;

/// <summary>Checks an arena map and tells its author in plain words what would go wrong in the game.</summary>
public static class ArenaMapLint
{
    /// <summary>Returns all warnings. An empty list means a sound map.</summary>
    public static IReadOnlyList<string> Validate(ArenaMap? map, float arenaRadius, float centreClearRadius)
    {
        if (map is null) return ["map failed to parse"];

        var warnings = new List<string>();
        if (map.SpawnRegions.Count <= 1)
            warnings.Add($"only {map.SpawnRegions.Count} spawn region(s) — enemy types will share sides (2+ recommended)");
        ValidateGate(map, map.EntranceCells, "entrance (E)", arenaRadius, warnings);
        ValidateGate(map, map.ExitCells, "exit (G)", arenaRadius, warnings);
        ValidatePlaces(map, arenaRadius, centreClearRadius, warnings);
        for (var exits = 1; exits <= 2; exits++)
        {
            var spots = PassageLayout.Compute(map, exits, arenaRadius);
            ValidateReach(map, exits, spots, arenaRadius, centreClearRadius, warnings);
            ValidatePassages(map, exits, spots, arenaRadius, warnings);
        }
        return warnings;
    }

    public static void ValidateGate(
        ArenaMap map, IReadOnlyList<GridCell> cells, string label, float arenaRadius, ICollection<string> warnings)
    {
        if (!map.TryGetCentroid(cells, Vector3.Zero, out var centre))
            warnings.Add($"no {label} cells — travel will use the open-field edge fallback");
        else if (Ground.Flat(centre).Length() > arenaRadius - 2)
            warnings.Add($"{label} sits at/beyond the arena radius — pull it inward");
    }

    /// <summary>Warns of floor, foes, marks and rewards that the party can't reach.</summary>
    public static void ValidateReach(
        ArenaMap map, int exits, IReadOnlyList<PassageSpot> spots, float arenaRadius, float centreClearRadius,
        ICollection<string> warnings)
    {
        var layout = $"{exits}-exit layout";
        var reached = ArenaReach.Reachable(map, spots, arenaRadius, centreClearRadius).ToHashSet();

        var cutOff = ArenaReach.AllCells(map)
            .Where(cell => !reached.Contains(cell))
            .Where(cell => ArenaReach.Walkable(map, cell.X, cell.Z, spots, arenaRadius, centreClearRadius))
            .Select(cell => $"({cell.X},{cell.Z})")
            .ToList();
        if (cutOff.Count > 0)
            warnings.Add(
                $"{layout}: {cutOff.Count} walkable cell(s) unreachable from the way in " +
                $"(ringed by props): {string.Join(' ', cutOff)}");

        var hoard = map.WorldToCell(ArenaReach.HoardSpot, Vector3.Zero);
        if (!reached.Contains(hoard))
            warnings.Add(
                $"{layout}: the hoard spot's cell {hoard} cannot be reached from the way in " +
                "(the chest would stand where nobody can claim it)");
        if (PassageLayout.KeepsClear(spots, ArenaReach.HoardSpot, reach: 1.5f))
            warnings.Add($"{layout}: the hoard spot stands in a passage's keep-out");

        foreach (var (region, cells) in map.SpawnRegions)
            if (!cells.All(reached.Contains))
                warnings.Add($"{layout}: spawn region {region} has cell(s) unreachable from the way in");
        if (!map.EntranceCells.All(reached.Contains))
            warnings.Add($"{layout}: entrance (E) cell(s) unreachable from the way in");
        if (!map.ExitCells.All(reached.Contains))
            warnings.Add($"{layout}: exit (G) cell(s) unreachable from the way in");

        for (var index = 0; index < spots.Count; index++)
        {
            var inside = spots[index].Mouth - spots[index].Out;
            if (!reached.Contains(ArenaReach.NearestWalkable(map, inside, spots, arenaRadius, centreClearRadius)))
                warnings.Add($"{layout}, {PassageName(index)} passage: its mouth cannot be reached from the way in");
        }
        foreach (var stop in ArenaPlan.RestStops(spots[0]))
            if (!reached.Contains(map.WorldToCell(stop, Vector3.Zero)))
                warnings.Add(
                    $"{layout}: a rest stop's offer at ({stop.X:0.0}, {stop.Z:0.0}) cannot be reached from the way in");
    }

    /// <summary>Warns of passages that are blocked by a prop, and of those that run through a region for foes or into each other.</summary>
    public static void ValidatePassages(
        ArenaMap map, int exits, IReadOnlyList<PassageSpot> spots, float arenaRadius, ICollection<string> warnings)
    {
        for (var index = 0; index < spots.Count; index++)
        {
            var spot = spots[index];
            foreach (var cell in ArenaReach.AllCells(map))
                if (map.Cells[cell.X, cell.Z] != ArenaMap.Cell.Open && Blocks(spot, ArenaReach.Centre(map, cell)))
                    warnings.Add($"{Name(index)}: blocked by a prop at cell ({cell.X},{cell.Z})");
            foreach (var (region, cells) in map.SpawnRegions)
                if (cells.Any(cell => spot.InFootprint(ArenaReach.Centre(map, cell))))
                    warnings.Add($"{Name(index)}: runs through spawn region {region}");
            for (var other = 0; other < spots.Count; other++)
                if (other != index && RunsInto(spot, spots[other]))
                    warnings.Add($"{Name(index)}: runs into {Name(other)}");
        }

        string Name(int index) => $"{exits}-exit layout, {PassageName(index)} passage";

        bool Blocks(PassageSpot spot, Vector3 prop)
        {
            var local = spot.Local(prop);
            return MathF.Abs(local.X) < PassageLayout.ClearHalfWidth
                && local.Y is > -4 and < PassageLayout.Length
                && Ground.Flat(prop).Length() <= arenaRadius - ArenaReach.PropMargin;
        }
    }

    private static void ValidatePlaces(ArenaMap map, float arenaRadius, float centreClearRadius, ICollection<string> warnings)
    {
        var props = ArenaReach.AllCells(map)
            .Where(cell => map.Cells[cell.X, cell.Z] != ArenaMap.Cell.Open)
            .Select(Distance)
            .ToList();
        var outside = props.Count(distance => distance > arenaRadius - ArenaReach.PropMargin);
        var central = props.Count(distance => distance <= arenaRadius - ArenaReach.PropMargin && distance < centreClearRadius);
        var edge = map.SpawnRegions.Values.SelectMany(cells => cells).Count(cell => Distance(cell) > arenaRadius - 2);

        if (outside > 0) warnings.Add($"{outside} obstacle cell(s) outside the arena radius (never placed)");
        if (central > 0)
            warnings.Add($"{central} obstacle cell(s) inside the {centreClearRadius}m center-clear zone (never placed)");
        if (edge > 0) warnings.Add($"{edge} spawn-region cell(s) at/beyond the arena edge (spawns may hug the palisade)");

        float Distance(GridCell cell) => Ground.Flat(ArenaReach.Centre(map, cell)).Length();
    }

    private static string PassageName(int index) => index == 0 ? "entrance" : $"exit {index}";

    private static bool RunsInto(PassageSpot spot, PassageSpot other)
    {
        for (var metres = 0; metres <= PassageLayout.Length; metres++)
            if (other.InInterior(spot.Mouth + spot.Out * metres)) return true;
        return false;
    }
}
