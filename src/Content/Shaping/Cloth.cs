using System.Numerics;

namespace Content.Shaping;

/// <summary>Returns the position of a point of a cloth sheet: u runs across it, v down it, both from 0 to 1; u × v points outwards.</summary>
public delegate Vector3 Drape(float u, float v);

/// <summary>Makes skirts, cloaks and aprons: a sheet with a thick rim, and its lining as a second mesh of another colour.</summary>
public static class Cloth
{
    /// <summary>Makes a sheet that is seen from both sides, in one colour.</summary>
    public static Solid TwoSided(Drape drape, int columns, int rows, float thickness) =>
        Sheet(drape, columns, rows, thickness).Append(Lining(drape, columns, rows, thickness));

    /// <summary>Makes the outside of a sheet and the rim that joins it to its lining.</summary>
    public static Solid Sheet(Drape drape, int columns, int rows, float thickness)
    {
        var mesh = new Solid();
        AddGrid(mesh, drape, columns, rows, 0);
        var innerStart = mesh.Points.Count;
        AddGrid(mesh, drape, columns, rows, thickness);
        var columnStride = columns + 1;
        for (var row = 0; row < rows; row++)
        for (var column = 0; column < columns; column++)
        {
            var corner = row * columnStride + column;
            mesh.Quad(corner, corner + 1, corner + columnStride + 1, corner + columnStride);
        }
        for (var column = 0; column < columns; column++)
        {
            var corner = rows * columnStride + column;
            mesh.Quad(corner, corner + 1, innerStart + corner + 1, innerStart + corner);
        }
        for (var row = 0; row < rows; row++)
        {
            int left = row * columnStride, right = left + columns;
            mesh.Quad(left, left + columnStride, innerStart + left + columnStride, innerStart + left);
            mesh.Quad(right + columnStride, right, innerStart + right, innerStart + right + columnStride);
        }
        return mesh;
    }

    /// <summary>Makes the inside of a sheet, from a given row downwards.</summary>
    public static Solid Lining(Drape drape, int columns, int rows, float thickness, int firstRow = 0)
    {
        var mesh = new Solid();
        AddGrid(mesh, drape, columns, rows, thickness);
        for (var row = firstRow; row < rows; row++)
        for (var column = 0; column < columns; column++)
        {
            var corner = row * (columns + 1) + column;
            mesh.Quad(corner, corner + columns + 1, corner + columns + 2, corner + 1);
        }
        return mesh;
    }

    /// <summary>
    /// Returns chosen cells of a sheet that is divided at the given places. Neighbours of another colour share exactly the same edges.
    /// </summary>
    public static Solid Patch(Drape drape, float[] across, float[] down, Func<int, int, bool> belongs)
    {
        Solid mesh = new();
        foreach (var v in down)
            foreach (var u in across) mesh.Point(drape(u, v));
        for (var row = 0; row < down.Length - 1; row++)
        for (var column = 0; column < across.Length - 1; column++)
        {
            if (!belongs(column, row)) continue;
            var corner = row * across.Length + column;
            mesh.Quad(corner, corner + 1, corner + across.Length + 1, corner + across.Length);
        }
        return mesh;
    }

    /// <summary>Returns the strip that shows a sheet's thickness along its sides and its hem.</summary>
    public static Solid Rim(Drape drape, float[] across, float[] down, float thickness)
    {
        Solid mesh = new();
        (float U, float V)[] edge =
            [.. down.Select(v => (across[0], v)), .. across.Skip(1).Select(u => (u, down[^1])),
                .. down.Reverse().Skip(1).Select(v => (across[^1], v))];
        foreach (var (u, v) in edge)
        {
            mesh.Point(drape(u, v));
            mesh.Point(drape(u, v) - Outward(drape, u, v) * thickness);
        }
        for (var i = 0; i < edge.Length * 2 - 2; i += 2) mesh.Quad(i, i + 2, i + 3, i + 1);
        return mesh;
    }

    private static void AddGrid(Solid mesh, Drape drape, int columns, int rows, float depth)
    {
        for (var row = 0; row <= rows; row++)
        for (var column = 0; column <= columns; column++)
        {
            float u = (float)column / columns, v = (float)row / rows;
            mesh.Point(drape(u, v) - Outward(drape, u, v) * depth);
        }
    }

    private static Vector3 Outward(Drape drape, float u, float v)
    {
        const float step = .01f;
        var across = drape(MathF.Min(u + step, 1), v) - drape(MathF.Max(u - step, 0), v);
        var down = drape(u, MathF.Min(v + step, 1)) - drape(u, MathF.Max(v - step, 0));
        return Vector3.Normalize(Vector3.Cross(across, down));
    }
}
