using System.Runtime.CompilerServices;
using static System.MathF;
using static Engine.Numerics.Noise;
using static Engine.Numerics.Smooth;

namespace Battlefield.Land.Form;

public sealed partial class LandForm
{
    private float[] CalculateHeights()
    {
        float[] surface = new float[columns * rows], wild = new float[surface.Length];
        AllCores.For(0, columns, column => CalculateColumn(column, surface, wild));
        surface = Worn(surface, wild, .15f, times: 6);

        // Waves smooth the ground for longer than frost does, so that shores swing in wide bends.
        for (var column = 0; column < columns; column++)
            for (var row = 0; row < rows; row++)
                wild[column * rows + row] *= Step(2.4f, 1, Abs(surface[column * rows + row] - waterHeight))
                    * Step(4.6f, 3.2f, HeightRangeAt(surface, column, row));
        return Worn(surface, wild, 0, times: 40);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void CalculateColumn(int column, float[] surface, float[] wild)
    {
        for (var row = 0; row < rows; row++)
        {
            float x = corner.X + column * Step, z = corner.Y + row * Step;
            var point = column * rows + row;
            surface[point] = CalculateHeight(x, z, wild[point] = WildnessAt(x, z));
        }
    }

    /// <summary>Returns how little people have changed a place: 0 on roads and in yards, 1 in the wild.</summary>
    private float WildnessAt(float x, float z) => Math.Min(Step(3, 8.5f, RoadDistance(x, z)), Step(5.5f, 9, YardDistance(x, z)));

    /// <summary>
    /// Returns by how many metres the ground differs within some steps. Where it is much, the waves spare the walls of gorges.
    /// </summary>
    private float HeightRangeAt(float[] surface, int column, int row)
    {
        const int reach = 4;
        var (least, most) = (float.MaxValue, float.MinValue);
        for (var i = column - reach; i <= column + reach; i += reach)
            for (var j = row - reach; j <= row + reach; j += reach)
            {
                var height = surface[Math.Clamp(i, 0, columns - 1) * rows + Math.Clamp(j, 0, rows - 1)];
                (least, most) = (Min(least, height), Max(most, height));
            }
        return most - least;
    }

    /// <summary>Returns the surface after frost and rain have smoothed it, except where people keep the ground level.</summary>
    private float[] Worn(float[] surface, float[] wild, float minShare, int times)
    {
        var worn = new float[surface.Length];
        for (; times > 0; times--)
        {
            AllCores.For(0, columns, column => WearColumn(column, surface, worn, wild, minShare));
            (surface, worn) = (worn, surface);
        }
        return surface;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void WearColumn(int column, float[] surface, float[] worn, float[] wild, float minShare)
    {
        int here = column * rows, left = Math.Max(column - 1, 0) * rows, right = Math.Min(column + 1, columns - 1) * rows;
        for (var row = 0; row < rows; row++)
        {
            int below = Math.Max(row - 1, 0), above = Math.Min(row + 1, rows - 1);
            var around = (2 * (surface[left + row] + surface[right + row] + surface[here + below] + surface[here + above])
                + surface[left + below] + surface[right + below] + surface[left + above] + surface[right + above]) / 12;
            worn[here + row] = float.Lerp(surface[here + row], around, minShare + .6f * wild[here + row]);
        }
    }

    /// <summary>
    /// Returns the height in metres before frost and water have worn the ground. The wilder a place, the more its cell's edges stray.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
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
                height = float.Lerp(height, yard.Height, Step(yard.Reach + 3, yard.Reach - 1, distance));
        return height;

        static (int Side, float Share) Seam(float position)
        {
            const float width = .1f;
            // In the middle of a cell no neighbour counts; at its edge the next cell counts half.
            return position < width ? (-1, .5f * (1 - position / width)) : position > 1 - width ? (1, .5f * (1 - (1 - position) / width)) : (0, 0);
        }
    }

    /// <summary>Returns the height of a cell's own surface at a point inside the cell, in levels.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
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
                var share = rise == 1 ? Step(.12f, .9f, closeness) : Step(.6f, .95f, closeness);
                surface = Max(surface, ownLevel + rise * share);
            }
        return surface;
    }

    /// <summary>Returns the level of a cell of the extended map, and beyond its edge that of the nearest cell.</summary>
    private float LevelOf(int i, int j) => ExtendedMap[Math.Clamp(i, 0, ExtendedMap.Width - 1), Math.Clamp(j, 0, ExtendedMap.Depth - 1)].Height;
}
