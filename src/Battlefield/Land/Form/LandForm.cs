using System.Runtime.CompilerServices;
using Battlefield.Land.Maps;
using Domain.World;
using Domain.World.Generation;
using static System.MathF;

namespace Battlefield.Land.Form;

/// <summary>
/// The surface of a map's land. Each cell has its level in the middle and rises towards higher neighbours: by one level over its whole
/// length, by more as a wall near its edge. Away from roads the edges wander, so that no grid can be seen. Cell (0, 0) has its middle
/// in (0, 0).
/// </summary>
public sealed partial class LandForm
{
    /// <summary>Metres along a cell's side, from one level to the next, and between two points of the surface.</summary>
    public const float Cell = 10, Level = 2, Step = 4 / 3f;

    /// <summary>Metres from the middle of a tower's yard to its edge.</summary>
    private const float TowerYardRadius = 6;

    private const int Margin = LandBeyondMap.Margin;

    /// <summary>Metres up to which rays are followed.</summary>
    private const float RayLength = 600;

    private readonly float waterHeight, highest;
    private readonly int columns, rows;

    /// <summary>The height of each point of the surface, column by column from south to north.</summary>
    private readonly float[] heights;
    private readonly Vector2 corner;

    /// <summary>The roads, in metres from the middle of the extended map's first cell.</summary>
    private readonly RoadNet roads;

    public LandForm(BattleMap battle)
    {
        (Map, waterHeight) = (battle.Terrain, battle.Country.WaterHeight);
        ExtendedMap = LandBeyondMap.Around(Map, battle.Country.RimSlopes, battle.Country.Ruggedness);
        roads = new(ExtendedMap, Cell);
        foreach (var tower in battle.Towers)
            if (WayToRoad(tower) is var toRoad && toRoad != Vector2.Zero)
                AddPathToRoad(new Vector2(tower.X + Margin, tower.Z + Margin) * Cell, toRoad * Cell);
        Yards = [.. LevelCells(battle).Select(CreateYard)];
        corner = new(-Margin * Cell - Cell / 2);
        for (var z = 0; z < Map.Depth; z++)
            for (var x = 0; x < Map.Width; x++) MainLevel += Map[x, z].Height / (float)(Map.Width * Map.Depth);
        (columns, rows) = ((int)Round(ExtendedMap.Width * Cell / Step) + 1, (int)Round(ExtendedMap.Depth * Cell / Step) + 1);
        heights = DiskCache.Get(battle, CalculateHeights);
        foreach (var height in heights) highest = Max(highest, height);
    }

    public TerrainMap Map { get; }

    /// <summary>The map with the country around it.</summary>
    public TerrainMap ExtendedMap { get; }

    /// <summary>The level on which most of the map lies.</summary>
    public float MainLevel { get; }

    /// <summary>The level ground of villages, camps and towers.</summary>
    public LevelGround[] Yards { get; }

    public Vector2 Low => corner;

    public Vector2 High => corner + new Vector2(ExtendedMap.Width, ExtendedMap.Depth) * Cell;

    /// <summary>Returns the height of the ground at a place, exactly as it is drawn but for the fold between two triangles.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float HeightAt(float x, float z)
    {
        float u = Math.Clamp((x - corner.X) / Step, 0, columns - 1.01f), v = Math.Clamp((z - corner.Y) / Step, 0, rows - 1.01f);
        int i = (int)u, j = (int)v, west = i * rows + j, east = west + rows;
        (u, v) = (u - i, v - j);
        return float.Lerp(float.Lerp(heights[west], heights[east], u), float.Lerp(heights[west + 1], heights[east + 1], u), v);
    }

    public Vector3 On(float x, float z) => new(x, HeightAt(x, z), z);

    public Vector3 NormalAt(float x, float z) => Vector3.Normalize(new(
        HeightAt(x - Step, z) - HeightAt(x + Step, z), 2 * Step, HeightAt(x, z - Step) - HeightAt(x, z + Step)));

    /// <summary>Finds where a ray meets the ground.</summary>
    public bool TryHit(Vector3 origin, Vector3 direction, out Vector3 place)
    {
        direction = Vector3.Normalize(direction);
        // A ray from above can't meet anything before it is as low as the highest peak.
        var distance = direction.Y < 0 ? Max(0, (highest - origin.Y) / direction.Y) : 0;
        for (var lastAbove = distance; distance < RayLength; distance += Step)
        {
            place = origin + direction * distance;
            if (place.Y > HeightAt(place.X, place.Z))
            {
                lastAbove = distance;
                continue;
            }
            // The ground lies within the last step, which is halved again and again.
            for (var round = 0; round < 12; round++)
            {
                var middle = (lastAbove + distance) / 2;
                place = origin + direction * middle;
                if (place.Y > HeightAt(place.X, place.Z)) lastAbove = middle;
                else distance = middle;
            }
            return true;
        }
        place = default;
        return false;
    }

    /// <summary>Returns the metres from a place outside the map to the map's edge, and 0 on the map.</summary>
    public float Beyond(float x, float z) => Max(0, Max(
        Max(-Cell / 2 - x, x - (Map.Width - .5f) * Cell), Max(-Cell / 2 - z, z - (Map.Depth - .5f) * Cell)));

    /// <summary>Returns the metres to the middle of the nearest road, up to <see cref="RoadNet.Reach"/>.</summary>
    public float RoadDistance(float x, float z) => roads.Distance(x + Margin * Cell, z + Margin * Cell);

    /// <summary>Returns the metres to the middle of the nearest yard, as if that yard were as small as a tower's.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float YardDistance(float x, float z)
    {
        var least = float.MaxValue;
        foreach (var yard in Yards) least = Min(least, Vector2.Distance(yard.At, new(x, z)) - yard.Reach + TowerYardRadius);
        return least;
    }

    /// <summary>Returns the cells that people keep level: those of towers, villages and camps.</summary>
    private static IEnumerable<MapPoint> LevelCells(BattleMap battle)
    {
        foreach (var tower in battle.Towers) yield return tower;
        for (var z = 0; z < battle.Terrain.Depth; z++)
            for (var x = 0; x < battle.Terrain.Width; x++)
                if (battle.Terrain[x, z] is { HasVillage: true } or { HasEnemyCamp: true }) yield return new(x, z);
    }

    private LevelGround CreateYard(MapPoint cell)
    {
        var terrain = Map[cell.X, cell.Z];
        return new(
            cell, new Vector2(cell.X, cell.Z) * Cell, Facing(cell),
            terrain.HasVillage ? 10.5f : terrain.HasEnemyCamp ? 8 : TowerYardRadius, terrain.Height * Level);
    }

    /// <summary>
    /// Returns the degrees by which a building turns to face its road, but never so far that the camera, which looks north, wouldn't
    /// see its front.
    /// </summary>
    private float Facing(MapPoint cell)
    {
        const float maxDegrees = 62;
        var toRoad = WayToRoad(cell);
        // A village with its road behind it opens to the side where there is more land, since people couldn't get out close to the
        // map's edge.
        if (toRoad is { X: 0, Y: > 0 } && Map[cell.X, cell.Z].HasVillage) return 2 * cell.X < Map.Width ? -maxDegrees : maxDegrees;
        return Math.Clamp(toRoad == Vector2.Zero ? 0 : Atan2(-toRoad.X, -toRoad.Y) * Angles.ToDegrees, -maxDegrees, maxDegrees);
    }

    /// <summary>
    /// Adds a path from a tower to its road. It ends where it meets the road, since the road cuts the corners of its cells in bends.
    /// </summary>
    private void AddPathToRoad(Vector2 from, Vector2 toRoad)
    {
        var share = .02f;
        while (share < 1 && roads.DistanceTo(from + toRoad * share) > .4f) share += .02f;
        roads.Add(from, from + toRoad * share);
    }

    /// <summary>
    /// Returns the way from a cell to its road, in cells: between all road cells directly beside it, or else to one at a corner.
    /// </summary>
    private Vector2 WayToRoad(MapPoint cell)
    {
        Vector2 beside = default, diagonal = default;
        for (var stepZ = -1; stepZ <= 1; stepZ++)
            for (var stepX = -1; stepX <= 1; stepX++)
                if ((stepX, stepZ) != (0, 0) && RoadNet.HasRoad(Map, cell.X + stepX, cell.Z + stepZ))
                    if (stepX == 0 || stepZ == 0) beside += new Vector2(stepX, stepZ);
                    else diagonal = new(stepX, stepZ);
        return beside == Vector2.Zero ? diagonal : beside;
    }
}
