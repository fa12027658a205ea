namespace Content.Shaping;

/// <summary>Turns clay into a mesh with a wanted number of triangles.</summary>
public static class ClayMesher
{
    /// <summary>Shapes a body as a whole: first finely, with points about a cell apart, then with the wanted number of triangles.</summary>
    public static Solid Asymmetric(Clay clay, float cell, int triangles) =>
        Decimation.Reduce(SurfaceNet.Wrap(clay, cell), triangles);

    /// <summary>
    /// For bodies whose halves are alike: shapes the left half and mirrors it. This halves the work, and gives a face or a chest the
    /// same facets on both sides.
    /// </summary>
    public static Solid Symmetric(Clay clay, float cell, int triangles)
    {
        var mesh = Decimation.Reduce(SurfaceNet.Wrap(clay, cell, half: true), triangles / 2);
        var mirrored = new int[mesh.Points.Count];
        for (var i = 0; i < mirrored.Length; i++)
        {
            var point = mesh.Points[i];
            mirrored[i] = point.X == 0 ? i : mesh.Point(point with { X = -point.X });
        }
        for (int i = 0, count = mesh.Corners.Count; i < count; i += 3)
            mesh.Triangle(mirrored[mesh.Corners[i]], mirrored[mesh.Corners[i + 2]], mirrored[mesh.Corners[i + 1]]);
        return mesh;
    }

    /// <summary>For pairs of separate things: shapes the left one and mirrors it.</summary>
    public static Solid Pair(Clay left, float cell, int triangles) => Asymmetric(left, cell, triangles / 2).Paired();
}
