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
    private const float Furthest = 600;

    private readonly float highest;
    private float[,] heights;
    private readonly Vector2 corner;

    public LandForm(BattleMap battle)
    {
        var (country, water) = (battle.Country, battle.Country.WaterHeight);
        Map = battle.Terrain;
        ExtendedMap = LandBeyondMap.Around(Map, country.RimSlopes, country.Ruggedness);
        Roads = new(ExtendedMap, Cell);
        foreach (var tower in battle.Towers)
            if (WayToRoad(tower) is var way && way != Vector2.Zero) Join(new Vector2(tower.X + Margin, tower.Z + Margin) * Cell, way * Cell);
        Yards = [.. Building(battle).Select(Lay)];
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
                heights[column, row] = Shape(x, z, wild[column, row] = WildnessAt(x, z));
            }
        });
        for (var winter = 0; winter < 6; winter++) heights = Worn(heights, wild);

        // Waves smooth the ground for longer than frost does, so that shores swing in wide bends.
        for (var row = 0; row <= rows; row++)
            for (var column = 0; column <= columns; column++)
                wild[column, row] *= Smooth.Step(2.4f, 1, Abs(heights[column, row] - water))
                    * Smooth.Step(4.6f, 3.2f, HeightRangeAt(column, row));
        for (var wave = 0; wave < 40; wave++) heights = Worn(heights, wild, 0);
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
    public bool TryHit(Vector3 from, Vector3 way, out Vector3 place)
    {
        way = Vector3.Normalize(way);
        // A ray from above can't meet anything before it is as low as the highest peak.
        var far = way.Y < 0 ? Max(0, (highest - from.Y) / way.Y) : 0;
        for (var before = far; far < Furthest; far += Step)
        {
            place = from + way * far;
            if (place.Y > HeightAt(place.X, place.Z))
            {
                before = far;
                continue;
            }
            for (var round = 0; round < 12; round++)
            {
                var between = (before + far) / 2;
                place = from + way * between;
                if (place.Y > HeightAt(place.X, place.Z)) before = between;
                else far = between;
            }
            return true;
        }
        place = default;
        return false;
    }

    /// <summary>Returns the metres from a place outside the map to the map's edge, and 0 on the map.</summary>
    public float Beyond(float x, float z) => Max(0, Max(
        Max(-Cell / 2 - x, x - (Map.Width - .5f) * Cell), Max(-Cell / 2 - z, z - (Map.Depth - .5f) * Cell)));

    public float RoadDistance(float x, float z) => Roads.Distance(x + Margin * Cell, z + Margin * Cell);

    /// <summary>Returns the metres to the middle of the nearest yard, as if that yard were as small as a tower's.</summary>
    public float YardDistance(float x, float z)
    {
        var least = float.MaxValue;
        foreach (var yard in Yards) least = Min(least, Vector2.Distance(yard.At, new(x, z)) - yard.Reach + TowerYardRadius);
        return least;
    }

    /// <summary>Returns the cells that people keep level: those of towers, villages and camps.</summary>
    private static IEnumerable<MapPoint> Building(BattleMap battle)
    {
        foreach (var tower in battle.Towers) yield return tower;
        for (var z = 0; z < battle.Terrain.Depth; z++)
            for (var x = 0; x < battle.Terrain.Width; x++)
                if (battle.Terrain[x, z] is { HasVillage: true } or { HasEnemyCamp: true }) yield return new(x, z);
    }

    private LevelGround Lay(MapPoint cell)
    {
        var own = Map[cell.X, cell.Z];
        return new(
            cell, new Vector2(cell.X, cell.Z) * Cell, Facing(cell),
            own.HasVillage ? 10.5f : own.HasEnemyCamp ? 8 : TowerYardRadius, own.Height * Level);
    }

    /// <summary>
    /// Returns the degrees by which a building turns to face its road, but never so far that the camera, which looks north, wouldn't
    /// see its front.
    /// </summary>
    private float Facing(MapPoint cell)
    {
        const float most = 62;
        var way = WayToRoad(cell);
        // A village with its road behind it opens to the side where there is more land, since people couldn't get out close to the
        // map's edge.
        if (way is { X: 0, Y: > 0 } && Map[cell.X, cell.Z].HasVillage) return 2 * cell.X < Map.Width ? -most : most;
        return Math.Clamp(way == Vector2.Zero ? 0 : Atan2(-way.X, -way.Y) * Angles.ToDegrees, -most, most);
    }

    /// <summary>
    /// Adds a path from a tower to its road. It ends where it meets the road, since the road cuts the corners of its cells in bends.
    /// </summary>
    private void Join(Vector2 from, Vector2 way)
    {
        var share = .02f;
        while (share < 1 && Roads.DistanceTo(from + way * share) > .4f) share += .02f;
        Roads.Add(from, from + way * share);
    }

    /// <summary>
    /// Returns the way from a cell to its road, in cells: between all road cells directly beside it, or else to one at a corner.
    /// </summary>
    private Vector2 WayToRoad(MapPoint cell)
    {
        Vector2 aside = default, corner = default;
        for (var ahead = -1; ahead <= 1; ahead++)
            for (var right = -1; right <= 1; right++)
                if ((right, ahead) != (0, 0) && RoadNet.HasRoad(Map, cell.X + right, cell.Z + ahead))
                    if (right == 0 || ahead == 0) aside += new Vector2(right, ahead);
                    else corner = new(right, ahead);
        return aside == Vector2.Zero ? corner : aside;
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
    private static float[,] Worn(float[,] heights, float[,] wild, float least = .15f)
    {
        var (columns, rows) = (heights.GetLength(0), heights.GetLength(1));
        var worn = new float[columns, rows];
        Parallel.For(0, rows, row =>
        {
            int under = Math.Max(row - 1, 0), over = Math.Min(row + 1, rows - 1);
            for (var column = 0; column < columns; column++)
            {
                int left = Math.Max(column - 1, 0), right = Math.Min(column + 1, columns - 1);
                var around = (2 * (heights[left, row] + heights[right, row] + heights[column, under] + heights[column, over])
                    + heights[left, under] + heights[right, under] + heights[left, over] + heights[right, over]) / 12;
                worn[column, row] = float.Lerp(heights[column, row], around, least + .6f * wild[column, row]);
            }
        });
        return worn;
    }

    private float Shape(float x, float z, float wild)
    {
        float right = (Soft(x * .05f + 31, z * .05f) - .5f) * 9.5f + (Soft(x * .17f, z * .17f + 7) - .5f) * 2.6f,
            ahead = (Soft(x * .05f, z * .05f + 77) - .5f) * 9.5f + (Soft(x * .17f + 19, z * .17f) - .5f) * 2.6f;
        float u = (x + wild * right) / Cell + .5f + Margin, v = (z + wild * ahead) / Cell + .5f + Margin;
        int i = (int)Floor(u), j = (int)Floor(v);
        (u, v) = (u - i, v - j);

        // Near a cell's edge its height is blended with its neighbour's. Where the two differ, there is a steep bank.
        var (across, shareAcross) = Seam(u);
        var (along, shareAlong) = Seam(v);
        var height = float.Lerp(
            float.Lerp(CellHeightAt(i, j, u, v), CellHeightAt(i + across, j, u - across, v), shareAcross),
            float.Lerp(CellHeightAt(i, j + along, u, v - along), CellHeightAt(i + across, j + along, u - across, v - along), shareAcross),
                shareAlong);
        height = height * Level + (Layered(x * .085f + 5, z * .085f, 3) - .5f) * (.25f + 1.7f * wild);
        foreach (var yard in Yards)
            if (Vector2.Distance(yard.At, new(x, z)) is var far && far < yard.Reach + 3)
                height = float.Lerp(height, yard.Height, Smooth.Step(yard.Reach + 3, yard.Reach - 1, far));
        return height;

        static (int Side, float Share) Seam(float at)
        {
            const float wide = .1f;
            return at < wide ? (-1, .5f * (1 - at / wide)) : at > 1 - wide ? (1, .5f * (1 - (1 - at) / wide)) : (0, 0);
        }
    }

    /// <summary>Returns the height of a cell's own surface at a point inside the cell, in levels.</summary>
    private float CellHeightAt(int i, int j, float u, float v)
    {
        float own = HeightOf(i, j), most = own;
        (u, v) = (Math.Clamp(u, 0, 1), Math.Clamp(v, 0, 1));
        for (var ahead = -1; ahead <= 1; ahead++)
            for (var right = -1; right <= 1; right++)
            {
                var rise = HeightOf(i + right, j + ahead) - own;
                if (rise <= 0) continue;
                float across = right == 0 ? 1 : right > 0 ? u : 1 - u, along = ahead == 0 ? 1 : ahead > 0 ? v : 1 - v,
                    near = Min(across, along);
                // Between two slopes that face each other lies a flat valley floor.
                if (rise == 1 && (right == 0 || ahead == 0) && HeightOf(i - right, j - ahead) == own + 1) near =
                    Max(0, 2 * near - 1);
                var share = rise == 1 ? Smooth.Step(.12f, .9f, near) : Smooth.Step(.6f, .95f, near);
                most = Max(most, own + rise * share);
            }
        return most;
    }

    private float HeightOf(int i, int j) => ExtendedMap[Math.Clamp(i, 0, ExtendedMap.Width - 1), Math.Clamp(j, 0, ExtendedMap.Depth - 1)].Height;
}
