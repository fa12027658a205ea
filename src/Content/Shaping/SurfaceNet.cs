using System.Numerics;
using System.Runtime.CompilerServices;
using static System.MathF;

namespace Content.Shaping;

/// <summary>Covers clay with a fine, even mesh: one point for each grid cell that the surface crosses.</summary>
public static class SurfaceNet
{
    /// <summary>Grid points along each edge of a block whose distance is measured as a whole.</summary>
    private const int Block = 4;

    /// <param name="half">Whether to cover only the left half. Its open edge lies at x = 0, in the middle of the last cells.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Solid Wrap(Clay clay, float cell, bool half = false)
    {
        var low = clay.Low - new Vector3(cell * 2.5f);
        var high = clay.High + new Vector3(cell * 2.5f);
        if (half) (low.X, high.X) = (cell * (MathF.Floor(low.X / cell) - .5f), cell * .5f);
        var size = (high - low) / cell + new Vector3(1.01f);
        int nx = (int)size.X, ny = (int)size.Y, nz = (int)size.Z;
        var distances = Sample(clay, low, cell, nx, ny, nz);

        var mesh = new Solid();
        var points = new int[distances.Length];
        int[] strides = [1, nx, nx * ny];
        for (var z = 0; z < nz - 1; z++)
        for (var y = 0; y < ny - 1; y++)
        for (var x = 0; x < nx - 1; x++)
        {
            var cellIndex = (z * ny + y) * nx + x;
            if (!TryCross(distances, cellIndex, strides, out var offset)) continue;
            var point = low + (new Vector3(x, y, z) + offset) * cell;
            point -= clay.Normal(point) * clay.Distance(point);
            if (half && x == nx - 2) point.X = 0;
            points[cellIndex] = mesh.Point(point);
        }

        for (var z = 1; z < nz - 1; z++)
        for (var y = 1; y < ny - 1; y++)
        for (var x = 1; x < nx - 1; x++)
        {
            var cellIndex = (z * ny + y) * nx + x;
            for (var axis = 0; axis < 3; axis++)
            {
                var inside = distances[cellIndex] < 0;
                if (inside == distances[cellIndex + strides[axis]] < 0) continue;
                int u = strides[(axis + 1) % 3], v = strides[(axis + 2) % 3];
                if (inside) mesh.Quad(points[cellIndex - u - v], points[cellIndex - v], points[cellIndex], points[cellIndex - u]);
                else mesh.Quad(points[cellIndex - u - v], points[cellIndex - u], points[cellIndex], points[cellIndex - v]);
            }
        }
        return mesh;
    }

    /// <summary>
    /// Measures the distance to the surface at every grid point. A block of points that lies far away gets a single measurement.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static float[] Sample(Clay clay, Vector3 low, float cell, int nx, int ny, int nz)
    {
        var distances = new float[nx * ny * nz];
        // No point of a block is further than 3.5 cells from its middle. The margin allows for distances that are only estimated.
        var reach = cell * Block * 1.4f;
        for (var bz = 0; bz < nz; bz += Block)
        for (var by = 0; by < ny; by += Block)
        for (var bx = 0; bx < nx; bx += Block)
        {
            var rough = clay.Distance(low + new Vector3(bx + Block / 2, by + Block / 2, bz + Block / 2) * cell);
            var isFar = Abs(rough) > reach;
            for (var z = bz; z < Math.Min(bz + Block, nz); z++)
            for (var y = by; y < Math.Min(by + Block, ny); y++)
            for (var x = bx; x < Math.Min(bx + Block, nx); x++)
                distances[(z * ny + y) * nx + x] = isFar ? rough : clay.Distance(low + new Vector3(x, y, z) * cell);
        }
        return distances;
    }

    /// <summary>Finds the mean of the places where the surface cuts the twelve edges of a cell. Returns false if it cuts none.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static bool TryCross(float[] distances, int cellIndex, int[] strides, out Vector3 mean)
    {
        mean = Vector3.Zero;
        var cuts = 0;
        for (var corner = 0; corner < 8; corner++)
        for (var axis = 0; axis < 3; axis++)
        {
            if ((corner >> axis & 1) != 0) continue;
            var from = cellIndex + (corner & 1) * strides[0] + (corner >> 1 & 1) * strides[1] + (corner >> 2) * strides[2];
            float a = distances[from], b = distances[from + strides[axis]];
            if (a < 0 == b < 0) continue;
            var cut = new Vector3(corner & 1, corner >> 1 & 1, corner >> 2);
            cut[axis] = a / (a - b);
            mean += cut;
            cuts++;
        }
        if (cuts == 0) return false;
        mean /= cuts;
        return true;
    }
}
