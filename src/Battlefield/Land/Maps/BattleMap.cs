using System.Collections.Concurrent;
using System.Reflection;
using Battlefield.Battles;
using Battlefield.Land.Form;
using Battlefield.Land.Places;
using Domain.World;
using Domain.World.Generation;

namespace Battlefield.Land.Maps;

/// <summary>The land of a battle as its author drew it, and what stands on it besides the villages and camps in the drawing.</summary>
/// <param name="Towers">Cells with a ruin that can become a tower; each lies beside a road.</param>
/// <param name="Gates">Cells at the map's edge where the road leads on to another village.</param>
public sealed record BattleMap(string Name, TerrainMap Terrain, Country Country, MapPoint[] Towers, MapPoint[] Gates)
{
    private const string RandomPrefix = "random-", FileExtension = ".txt";

    /// <summary>Metres by which water stays below the lowest road, on lands of which only the text is known.</summary>
    private const float RoadClearance = .55f;

    /// <summary>Players' own maps as they were first read. Authors change the files while they play on them.</summary>
    private static readonly ConcurrentDictionary<string, BattleMap> OwnMaps = new();

    /// <summary>Names of all lands: the campaign's villages in their order, then the arenas for several players.</summary>
    public static IReadOnlyList<string> Names { get; } = [.. BattleTable.All.Select(static battle => battle.Scene)];

    /// <summary>What is wrong with single cells of the drawing. Their ground is flat.</summary>
    public IReadOnlyList<string> Faults { get; private init; } = [];

    public MapPoint[] Villages => Cells(TerrainMarker.Village);

    public MapPoint[] Camps => Cells(TerrainMarker.EnemyCamp);

    /// <summary>Whether a name is that of a text file, in which players can draw lands of their own.</summary>
    public static bool IsFile(string name) => name.EndsWith(FileExtension, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Returns a land by its name: one of the game's own, one from a text file, or after "random-" one made up from the number that
    /// follows.
    /// </summary>
    public static BattleMap Get(string name)
    {
        if (IsFile(name)) return OwnMaps.GetOrAdd(
            name, static file => Complete(file, File.ReadAllText(file), Path.GetFileName(file).Sum(static letter => letter)));
        if (name.StartsWith(RandomPrefix, StringComparison.Ordinal) && int.TryParse(name.AsSpan(RandomPrefix.Length), out var seed))
            return Generate(name, seed);
        var row = BattleTable.All.FirstOrDefault(battle => battle.Scene.Equals(name, StringComparison.OrdinalIgnoreCase))
            ?? throw new ArgumentException($"There is no battle map \"{name}\".", nameof(name));
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"Maps/{row.Scene}.txt")!;
        using StreamReader text = new(stream);
        return Parse(row.Scene, text.ReadToEnd(), row.Country) with { Towers = [.. row.Towers], Gates = [.. row.Gates] };
    }

    internal MapPoint[] Cells(TerrainMarker marker) =>
    [
        .. from z in Enumerable.Range(0, Terrain.Depth) from x in Enumerable.Range(0, Terrain.Width)
        where Terrain[x, z].Marker == marker select new MapPoint(x, z),
    ];

    private static BattleMap Parse(string name, string text, Country country)
    {
        List<string> faults = [];
        return TerrainMapText.TryParse(text, out var map, faults.Add)
            ? new(name, map, country, [], []) { Faults = faults } : throw new InvalidDataException(faults[^1]);
    }

    private static BattleMap Generate(string name, int seed)
    {
        const int Side = 15, Levels = 4, Hills = 4, Camps = 4;
        Random random = new(seed);
        while (true)
        {
            var land = Complete(name, RandomTerrainMapGenerator.GenerateMapText(Side, Side, Levels, Hills, Camps, random), seed);
            // A battle needs places for towers, and a way out of the village's gate, which opens to the south.
            var gate = land.Villages[0] with { Z = land.Villages[0].Z - 1 };
            if (land.Towers.Length > 0 && gate.Z >= 0 && !land.Terrain[gate.X, gate.Z].HasEnemyCamp) return land;
        }
    }

    /// <summary>Completes a land of which only the text is known. The seed chooses the country in which it lies.</summary>
    private static BattleMap Complete(string name, string text, int seed)
    {
        var land = Parse(name, text, BattleTable.All[(seed & int.MaxValue) % BattleTable.All.Count].Country);
        // The country's lake was made for another land, and could flood a low one.
        var lowestLevel = land.Cells(TerrainMarker.Road).Concat(land.Villages).Concat(land.Camps)
            .Select(cell => land.Terrain[cell.X, cell.Z].Height).DefaultIfEmpty().Min();
        var water = MathF.Min(land.Country.WaterHeight, lowestLevel * LandForm.Level - RoadClearance);
        return land with { Towers = Ruins.On(land), Country = land.Country with { WaterHeight = water } };
    }
}
