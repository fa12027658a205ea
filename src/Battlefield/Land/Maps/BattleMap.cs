using System.Reflection;
using Battlefield.Land.Places;
using Domain.World;
using Domain.World.Generation;

namespace Battlefield.Land.Maps;

/// <summary>A battle's land as its author wrote it, and what stands on it beside the villages and the camps of the text.</summary>
/// <param name="Towers">Cells with a ruin that can become a tower; each lies beside a road.</param>
/// <param name="Gates">Cells at the map's edge where the road leads on to the next village.</param>
public sealed record BattleMap(string Name, TerrainMap Terrain, Country Country, MapPoint[] Towers, MapPoint[] Gates)
{
    private const string Random = "random-", Text = ".txt";

    private static readonly (string Name, (int X, int Z)[] Towers, (int X, int Z)[] Gates)[] Known =
    [
        ("Tutorial", [(6, 5), (8, 6)], [(7, 0)]),
        ("Shatoy", [(9, 8), (10, 13), (5, 11)], [(9, 0)]),
        ("Veduchi", [(5, 7), (11, 8), (15, 6), (5, 12), (12, 12), (19, 10)], [(11, 0)]),
        ("ItumKali", [(12, 8), (16, 9), (9, 10), (6, 11), (19, 13), (4, 15)], [(23, 4)]),
        ("NohchKeloy", [(13, 8), (17, 8), (11, 10), (12, 15), (21, 11), (5, 8), (9, 4)], [(14, 0)]),
        ("KezenoyAm", [(10, 6), (18, 6), (7, 5), (23, 6), (5, 11), (22, 13), (9, 16), (19, 16)], [(14, 0)]),
        ("PvPArena", [(4, 11), (18, 11), (4, 5), (18, 5), (9, 15), (13, 1)], []),
        ("PvPCrossroads",
            [(11, 6), (18, 11), (13, 18), (6, 13), (15, 4), (20, 15), (9, 20), (4, 9), (13, 9), (15, 13), (11, 15), (9, 11)], []),
    ];

    /// <summary>The campaign's villages in their order, then the arenas for several players.</summary>
    public static IReadOnlyList<string> Names { get; } = [.. Known.Select(static map => map.Name)];

    public MapPoint[] Villages => Cells(TerrainMarker.Village);

    public MapPoint[] Camps => Cells(TerrainMarker.EnemyCamp);

    /// <summary>Whether a name is that of a file in which somebody has written a land of his own.</summary>
    public static bool IsFile(string name) => name.EndsWith(Text, StringComparison.OrdinalIgnoreCase);

    /// <summary>A known land; one from a text file; or after "random-" and a number one that is made up from it.</summary>
    public static BattleMap Get(string name)
    {
        if (IsFile(name)) return Settle(name, File.ReadAllText(name), Path.GetFileName(name).Sum(static letter => letter));
        if (name.StartsWith(Random, StringComparison.Ordinal) && int.TryParse(name.AsSpan(Random.Length), out var seed)) return MakeUp(name, seed);
        var found = Array.FindIndex(Known, map => map.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (found < 0) throw new ArgumentException($"There is no battle map \"{name}\".", nameof(name));
        var (own, towers, gates) = Known[found];
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"Maps/{own}.txt")!;
        using StreamReader text = new(stream);
        return Parse(own, text.ReadToEnd(), Countries.Of(own)) with
        {
            Towers = [.. towers.Select(At)], Gates = [.. gates.Select(At)],
        };
    }

    internal MapPoint[] Cells(TerrainMarker marker) =>
    [
        .. from z in Enumerable.Range(0, Terrain.Depth) from x in Enumerable.Range(0, Terrain.Width)
        where Terrain[x, z].Marker == marker select new MapPoint(x, z),
    ];

    private static BattleMap Parse(string name, string text, Country country) =>
        TerrainMapText.TryParse(text, out var map, Complain)
            ? new(name, map, country, [], []) : throw new InvalidDataException($"The map of {name} can't be read.");

    private static BattleMap MakeUp(string name, int seed)
    {
        const int Side = 15, Levels = 4, Hills = 4, Camps = 4;
        return Settle(name, RandomTerrainMapGenerator.GenerateMapText(Side, Side, Levels, Hills, Camps, new(seed)), seed);
    }

    /// <summary>A land of which only the text is known; the seed chooses the country that it lies in.</summary>
    private static BattleMap Settle(string name, string text, int seed)
    {
        var land = Parse(name, text, Countries.Of(Known[(seed & int.MaxValue) % Known.Length].Name));
        return land with { Towers = Ruins.On(land) };
    }

    private static MapPoint At((int X, int Z) cell) => new(cell.X, cell.Z);

    private static void Complain(string fault) => throw new InvalidDataException(fault);
}
