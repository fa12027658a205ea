using System.Numerics;
using System.Runtime.CompilerServices;
using static System.MathF;

namespace Content.Bodies;

/// <summary>One vertex of a finished surface; a hard edge has one for each side.</summary>
/// <param name="Ridge">How much the surface stands out here: 1 on a sharp ridge, below 0 in a groove.</param>
public readonly record struct FacetPoint(int Source, Vector3 Normal, float Ridge);

/// <summary>Gives a mesh its normals, smooth over gentle bends and hard over sharp ones.</summary>
public static class Facets
{
    /// <summary>Returns the vertices of the surface, sorted by their points.</summary>
    /// <param name="corners">Index of a point for each corner of the triangles, three for each.</param>
    /// <param name="creaseDegrees">Degrees between two faces from which their edge stays hard.</param>
    /// <param name="pointOfCorner">Receives the index of the returned vertex that each corner takes.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static List<FacetPoint> ComputeNormals(List<Vector3> points, List<int> corners, float creaseDegrees, int[] pointOfCorner)
    {
        var sharpest = Cos(creaseDegrees * PI / 180);
        var faces = new Vector3[corners.Count / 3];
        var angles = new float[corners.Count];
        var around = new List<int>?[points.Count];
        for (var i = 0; i < corners.Count; i++)
        {
            (around[corners[i]] ??= new(7)).Add(i);
            angles[i] = Angle(points, corners, i);
            if (i % 3 == 0) faces[i / 3] = FaceNormal(points, corners, i);
        }

        var shaded = new List<FacetPoint>(points.Count);
        for (var point = 0; point < points.Count; point++)
        {
            if (around[point] is not { } cornersAtPoint) continue;
            var first = shaded.Count;
            var ridge = Ridge(points, corners, faces, cornersAtPoint, point);
            foreach (var corner in cornersAtPoint)
            {
                var sum = Vector3.Zero;
                foreach (var other in cornersAtPoint)
                    if (other == corner || Vector3.Dot(faces[corner / 3], faces[other / 3]) > sharpest)
                        sum += faces[other / 3] * angles[other];
                var normal = sum.LengthSquared() > 1e-12f ? Vector3.Normalize(sum) : faces[corner / 3];

                // Corners whose normals hardly differ share a vertex.
                var found = first;
                while (found < shaded.Count && Vector3.Dot(shaded[found].Normal, normal) < .995f) found++;
                if (found == shaded.Count) shaded.Add(new(point, normal, ridge));
                pointOfCorner[corner] = found;
            }
        }
        return shaded;
    }

    /// <summary>Returns how far the neighbouring points lie below the surface, whatever the size of the triangles.</summary>
    private static float Ridge(List<Vector3> points, List<int> corners, Vector3[] faces, List<int> cornersAtPoint, int point)
    {
        var up = Vector3.Zero;
        foreach (var corner in cornersAtPoint) up += faces[corner / 3];
        if (up.LengthSquared() < 1e-6f) return 1;
        up = Vector3.Normalize(up);
        var fall = 0f;
        foreach (var corner in cornersAtPoint)
        {
            var edge = points[corners[corner / 3 * 3 + (corner + 1) % 3]] - points[point];
            if (edge.LengthSquared() > 1e-12f) fall -= Vector3.Dot(up, edge) / edge.Length();
        }
        return fall / cornersAtPoint.Count;
    }

    private static Vector3 FaceNormal(List<Vector3> points, List<int> corners, int first)
    {
        var a = points[corners[first]];
        var cross = Vector3.Cross(points[corners[first + 1]] - a, points[corners[first + 2]] - a);
        return cross.LengthSquared() > 1e-16f ? Vector3.Normalize(cross) : Vector3.UnitY;
    }

    private static float Angle(List<Vector3> points, List<int> corners, int corner)
    {
        var start = corner / 3 * 3;
        var at = points[corners[corner]];
        var a = points[corners[start + (corner + 1) % 3]] - at;
        var b = points[corners[start + (corner + 2) % 3]] - at;
        var lengths = a.Length() * b.Length();
        return lengths > 1e-12f ? Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) : 0;
    }
}
