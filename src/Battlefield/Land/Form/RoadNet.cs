using System.Runtime.CompilerServices;
using Domain.World;
using static System.MathF;

namespace Battlefield.Land.Form;

/// <summary>The roads of a map as lines on the ground, which bend through their cells instead of turning sharply.</summary>
public sealed class RoadNet
{
    /// <summary>Metres up to which the nearest road is found.</summary>
    public const float Reach = 14;

    /// <summary>The lines that can be within reach of a place, by the square in which the place lies.</summary>
    private readonly Dictionary<long, List<(Vector2 From, Vector2 To)>> linesNear = [];

    /// <summary>Creates a net without roads.</summary>
    public RoadNet()
    {
    }

    public RoadNet(TerrainMap map, float cell)
    {
        for (var z = 0; z < map.Depth; z++)
            for (var x = 0; x < map.Width; x++)
                if (map[x, z].HasRoad) AddCell(map, x, z, cell);
    }

    /// <summary>Returns the metres from a place to the middle of the nearest road, which strays a little from the middle of its cells.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float Distance(float x, float z) => DistanceTo(new(x + (Noise.Soft(x * .052f, z * .052f + 40) - .5f) * 5,
        z + (Noise.Soft(x * .052f + 80, z * .052f) - .5f) * 5));

    /// <summary>Returns the metres from a place to the nearest road, as if roads didn't stray.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float DistanceTo(Vector2 at)
    {
        if (!linesNear.TryGetValue(Square((int)Floor(at.X / Reach), (int)Floor(at.Y / Reach)), out var near)) return Reach;
        var leastSquared = Reach * Reach;
        foreach (var (from, to) in near)
        {
            var line = to - from;
            var share = Math.Clamp(Vector2.Dot(at - from, line) / line.LengthSquared(), 0, 1);
            leastSquared = Min(leastSquared, Vector2.DistanceSquared(at, from + line * share));
        }
        return Sqrt(leastSquared);
    }

    /// <summary>Whether a cell has a road; cells outside the map have none.</summary>
    public static bool HasRoad(TerrainMap map, int x, int z) => x >= 0 && z >= 0 && x < map.Width && z < map.Depth && map[x, z].HasRoad;

    /// <summary>Adds the lines of a road cell: straight ones, or a bend in a cell where the road turns.</summary>
    private void AddCell(TerrainMap map, int x, int z, float cell)
    {
        var middle = Middle(x, z);
        List<(int X, int Z)> ends = [.. Ends(map, x, z)];
        if (!IsTurn(map, x, z))
        {
            // The bend of a neighbour that turns begins in the middle of this cell, so it needs no line of its own.
            foreach (var (i, j) in ends)
                if (!IsTurn(map, i, j)) Add(middle, (middle + Middle(i, j)) / 2);
            return;
        }
        Vector2 from = EndOf(ends[0]), to = EndOf(ends[1]);
        const int parts = 7;
        for (var part = 0; part < parts; part++) Add(Bend(part / (float)parts), Bend((part + 1) / (float)parts));

        Vector2 Middle(int i, int j) => new(i * cell, j * cell);

        Vector2 EndOf((int X, int Z) end) => IsTurn(map, end.X, end.Z) ? (middle + Middle(end.X, end.Z)) / 2
            : Middle(end.X, end.Z);

        Vector2 Bend(float share) => Vector2.Lerp(Vector2.Lerp(from, middle, share), Vector2.Lerp(middle, to, share), share);
    }

    /// <summary>Whether a cell has two neighbours with roads that don't lie opposite each other.</summary>
    private static bool IsTurn(TerrainMap map, int x, int z) =>
        Ends(map, x, z).ToArray() is [var one, var other] && one.X != other.X && one.Z != other.Z;

    private static IEnumerable<(int X, int Z)> Ends(TerrainMap map, int x, int z)
    {
        foreach (var (stepX, stepZ) in ((int, int)[])[(0, 1), (1, 0), (0, -1), (-1, 0)])
        {
            int i = x + stepX, j = z + stepZ;
            if (HasRoad(map, i, j)) yield return (i, j);
        }
    }

    /// <summary>Adds a stretch of road, no longer than a cell and its corner.</summary>
    public void Add(Vector2 from, Vector2 to)
    {
        var at = (from + to) / 2;
        int column = (int)Floor(at.X / Reach), row = (int)Floor(at.Y / Reach);
        for (var j = row - 1; j <= row + 1; j++)
            for (var i = column - 1; i <= column + 1; i++)
            {
                if (!linesNear.TryGetValue(Square(i, j), out var near)) linesNear[Square(i, j)] = near = [];
                near.Add((from, to));
            }
    }

    /// <summary>Returns a number for a square whose sides are as long as the reach.</summary>
    private static long Square(int column, int row) => (long)column << 32 | (uint)row;
}
