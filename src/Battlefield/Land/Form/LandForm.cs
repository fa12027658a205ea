using Battlefield.Land.Maps;
using Domain.World;
using Domain.World.Generation;
using static System.MathF;
using static Engine.Numerics.Noise;
using static Engine.Numerics.Smooth;

namespace Battlefield.Land.Form;

/// <summary>
/// The surface of a map's land. Each cell has its level in the middle and rises towards higher neighbours: by one level over its whole
/// length, by more as a wall near its edge. Away from roads the edges wander, so that no grid can be seen. Cell (0, 0) has its middle
/// in (0, 0).
/// </summary>
public sealed class LandForm
{
    /// <summary>Metres along a cell's side, from one level to the next, and between two points of the surface.</summary>
    public const float Cell = 10, Level = 2, Step = 4 / 3f;

    /// <summary>Metres from the middle of a tower's yard to its edge.</summary>
    private const float TowerYardRadius = 6;

    private const int Margin = LandBeyondMap.Margin;

    /// <summary>Metres up to which rays are followed.</summary>
    private const float RayLength = 600;

    private readonly float highest;
    private float[,] heights;
    private readonly Vector2 corner;

    public LandForm(BattleMap battle)
    {
        var (country, waterHeight) = (battle.Country, battle.Country.WaterHeight);
        Map = battle.Terrain;
        ExtendedMap = LandBeyondMap.Around(Map, country.RimSlopes, country.Ruggedness);
        Roads = new(ExtendedMap, Cell);
        foreach (var tower in battle.Towers)
            if (WayToRoad(tower) is var toRoad && toRoad != Vector2.Zero)
                AddPathToRoad(new Vector2(tower.X + Margin, tower.Z + Margin) * Cell, toRoad * Cell);
        Yards = [.. LevelCells(battle).Select(CreateYard)];
        corner = new(-Margin * Cell - Cell / 2);
        for (var z = 0; z < Map.Depth; z++)
            for (var x = 0; x < Map.Width; x++) MainLevel += Map[x, z].Height / (float)(Map.Width * Map.Depth);
        int columns = (int)Round(ExtendedMap.Width * Cell / Step), rows = (int)Round(ExtendedMap.Depth * Cell / Step);
        heights = new float[columns + 1, rows + 1];
        var wild = new float[columns + 1, rows + 1];
        Parallel.For(0, rows + 1, row =>
        {
            for (var column = 0; column <= columns; column++)
            {
                float x = corner.X + column * Step, z = corner.Y + row * Step;
                heights[column, row] = CalculateHeight(x, z, wild[column, row] = WildnessAt(x, z));
            }
        });
        for (var winter = 0; winter < 6; winter++) heights = Smoothed(heights, wild);

        // Waves smooth the ground for longer than frost does, so that shores swing in wide bends.
        for (var row = 0; row <= rows; row++)
            for (var column = 0; column <= columns; column++)
                wild[column, row] *= Smooth.Step(2.4f, 1, Abs(heights[column, row] - waterHeight))
                    * Smooth.Step(4.6f, 3.2f, HeightRangeAt(column, row));
        for (var wave = 0; wave < 40; wave++) heights = Smoothed(heights, wild, 0);
        foreach (var height in heights) highest = Max(highest, height);
    }

    public TerrainMap Map { get; }

    /// <summary>The map with the country around it.</summary>
    public TerrainMap ExtendedMap { get; }

    /// <summary>The roads, in coordinates of the map and not of the wider one.</summary>
    public RoadNet Roads { get; }

    /// <summary>The level on which most of the map lies.</summary>
    public float MainLevel { get; }

    /// <summary>The level ground of villages, camps and towers.</summary>
    public LevelGround[] Yards { get; }

    public Vector2 Low => corner;

    public Vector2 High => corner + new Vector2(ExtendedMap.Width, ExtendedMap.Depth) * Cell;

    /// <summary>Returns the height of the ground at a place, exactly as it is drawn but for the fold between two triangles.</summary>
    public float HeightAt(float x, float z)
    {
        float u = Math.Clamp((x - corner.X) / Step, 0, heights.GetLength(0) - 1.01f),
            v = Math.Clamp((z - corner.Y) / Step, 0, heights.GetLength(1) - 1.01f);
        int i = (int)u, j = (int)v;
        (u, v) = (u - i, v - j);
        return float.Lerp(float.Lerp(heights[i, j], heights[i + 1, j], u),
            float.Lerp(heights[i, j + 1], heights[i + 1, j + 1], u), v);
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
    public float RoadDistance(float x, float z) => Roads.Distance(x + Margin * Cell, z + Margin * Cell);

    /// <summary>Returns the metres to the middle of the nearest yard, as if that yard were as small as a tower's.</summary>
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
        while (share < 1 && Roads.DistanceTo(from + toRoad * share) > .4f) share += .02f;
        Roads.Add(from, from + toRoad * share);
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

    /// <summary>Returns how little people have changed a place: 0 on roads and in yards, 1 in the wild.</summary>
    private float WildnessAt(float x, float z) => Math.Min(Step(3, 8.5f, RoadDistance(x, z)), Step(5.5f, 9, YardDistance(x, z)));

    /// <summary>
    /// Returns by how many metres the ground differs within some steps. Where it is much, the waves spare the walls of gorges.
    /// </summary>
    private float HeightRangeAt(int column, int row)
    {
        const int reach = 4;
        var (least, most) = (float.MaxValue, float.MinValue);
        for (var j = row - reach; j <= row + reach; j += reach)
            for (var i = column - reach; i <= column + reach; i += reach)
            {
                var height = heights[Math.Clamp(i, 0, heights.GetLength(0) - 1), Math.Clamp(j, 0, heights.GetLength(1) - 1)];
                (least, most) = (Min(least, height), Max(most, height));
            }
        return most - least;
    }

    /// <summary>Returns the surface after frost and rain have smoothed it, except where people keep the ground level.</summary>
    private static float[,] Smoothed(float[,] heights, float[,] wild, float minShare = .15f)
    {
        var (columns, rows) = (heights.GetLength(0), heights.GetLength(1));
        var worn = new float[columns, rows];
        Parallel.For(0, rows, row =>
        {
            int rowBelow = Math.Max(row - 1, 0), rowAbove = Math.Min(row + 1, rows - 1);
            for (var column = 0; column < columns; column++)
            {
                int left = Math.Max(column - 1, 0), right = Math.Min(column + 1, columns - 1);
                var around = (2 * (heights[left, row] + heights[right, row] + heights[column, rowBelow] + heights[column, rowAbove])
                    + heights[left, rowBelow] + heights[right, rowBelow] + heights[left, rowAbove] + heights[right, rowAbove]) / 12;
                worn[column, row] = float.Lerp(heights[column, row], around, minShare + .6f * wild[column, row]);
            }
        });
        return worn;
    }

    /// <summary>
    /// Returns the height in metres before frost and water have worn the ground. The wilder a place, the more its cell's edges stray.
    /// </summary>
    private float CalculateHeight(float x, float z, float wild)
    {
        float shiftX = (Soft(x * .05f + 31, z * .05f) - .5f) * 9.5f + (Soft(x * .17f, z * .17f + 7) - .5f) * 2.6f,
            shiftZ = (Soft(x * .05f, z * .05f + 77) - .5f) * 9.5f + (Soft(x * .17f + 19, z * .17f) - .5f) * 2.6f;
        float u = (x + wild * shiftX) / Cell + .5f + Margin, v = (z + wild * shiftZ) / Cell + .5f + Margin;
        int i = (int)Floor(u), j = (int)Floor(v);
        (u, v) = (u - i, v - j);

        // Near a cell's edge its height is blended with its neighbour's. Where the two differ, there is a steep bank.
        var (neighbourX, shareX) = Seam(u);
        var (neighbourZ, shareZ) = Seam(v);
        var height = float.Lerp(
            float.Lerp(CellHeightAt(i, j, u, v), CellHeightAt(i + neighbourX, j, u - neighbourX, v), shareX),
            float.Lerp(CellHeightAt(i, j + neighbourZ, u, v - neighbourZ),
                CellHeightAt(i + neighbourX, j + neighbourZ, u - neighbourX, v - neighbourZ), shareX),
                shareZ);
        height = height * Level + (Layered(x * .085f + 5, z * .085f, 3) - .5f) * (.25f + 1.7f * wild);
        foreach (var yard in Yards)
            if (Vector2.Distance(yard.At, new(x, z)) is var distance && distance < yard.Reach + 3)
                height = float.Lerp(height, yard.Height, Smooth.Step(yard.Reach + 3, yard.Reach - 1, distance));
        return height;

        static (int Side, float Share) Seam(float position)
        {
            const float width = .1f;
            // In the middle of a cell no neighbour counts; at its edge the next cell counts half.
            return position < width ? (-1, .5f * (1 - position / width)) : position > 1 - width ? (1, .5f * (1 - (1 - position) / width)) : (0, 0);
        }
    }

    /// <summary>Returns the height of a cell's own surface at a point inside the cell, in levels.</summary>
    private float CellHeightAt(int i, int j, float u, float v)
    {
        float ownLevel = LevelOf(i, j), surface = ownLevel;
        (u, v) = (Math.Clamp(u, 0, 1), Math.Clamp(v, 0, 1));
        for (var stepZ = -1; stepZ <= 1; stepZ++)
            for (var stepX = -1; stepX <= 1; stepX++)
            {
                var rise = LevelOf(i + stepX, j + stepZ) - ownLevel;
                if (rise <= 0) continue;
                float closenessX = stepX == 0 ? 1 : stepX > 0 ? u : 1 - u, closenessZ = stepZ == 0 ? 1 : stepZ > 0 ? v : 1 - v,
                    closeness = Min(closenessX, closenessZ);
                // Between two slopes that face each other lies a flat valley floor.
                if (rise == 1 && (stepX == 0 || stepZ == 0) && LevelOf(i - stepX, j - stepZ) == ownLevel + 1) closeness =
                    Max(0, 2 * closeness - 1);
                var share = rise == 1 ? Smooth.Step(.12f, .9f, closeness) : Smooth.Step(.6f, .95f, closeness);
                surface = Max(surface, ownLevel + rise * share);
            }
        return surface;
    }

    /// <summary>Returns the level of a cell of the extended map, and beyond its edge that of the nearest cell.</summary>
    private float LevelOf(int i, int j) => ExtendedMap[Math.Clamp(i, 0, ExtendedMap.Width - 1), Math.Clamp(j, 0, ExtendedMap.Depth - 1)].Height;
}
