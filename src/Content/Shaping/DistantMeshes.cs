using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Graphics;

namespace Content.Shaping;

/// <summary>Makes meshes of fewer triangles for viewing from far away. Each is made at the first call for it.</summary>
public static class DistantMeshes
{
    /// <summary>Share of its triangles that a mesh keeps, and number of triangles below which it keeps all.</summary>
    private const float KeptShare = .55f;
    private const int LeastTriangles = 36;

    /// <summary>
    /// Most of its size that a mesh may lose. One that shrinks further has lost a part, as houses of separate blocks lose their roofs,
    /// and stays as it was.
    /// </summary>
    private const float MostLoss = .1f;

    private static readonly ConditionalWeakTable<Mesh, Mesh> Made = [];

    public static Mesh Of(Mesh mesh) => mesh.Triangles.Length < LeastTriangles * 3 ? mesh : Made.GetValue(mesh, Make);

    private static Mesh Make(Mesh mesh)
    {
        // Vertices at the same place count as one point, even if they have different normals.
        Solid solid = new();
        Dictionary<Vector3, int> points = [];
        var corners = mesh.Positions.Select((place, corner) => (Point: points.TryGetValue(place, out var known) ? known
            : points[place] = solid.Point(place), Corner: corner)).ToLookup(static pair => pair.Point, static pair => pair.Corner);
        for (var i = 0; i < mesh.Triangles.Length; i += 3)
            solid.Triangle(PointOf(i), PointOf(i + 1), PointOf(i + 2));

        var thin = Decimation.Thin(solid, (int)(solid.Triangles * KeptShare));
        List<int> kept = [];
        Dictionary<int, int> renamed = [];
        var joints = new int[thin.Length];
        for (var i = 0; i < thin.Length; i++)
        {
            var (a, b, c) = (solid.Points[thin[i - i % 3]], solid.Points[thin[i - i % 3 + 1]], solid.Points[thin[i - i % 3 + 2]]);
            var facing = Vector3.Cross(b - a, c - a);
            var corner = corners[thin[i]].MaxBy(corner => Vector3.Dot(mesh.Normals[corner], facing));
            if (!renamed.TryGetValue(corner, out joints[i]))
            {
                renamed[corner] = joints[i] = kept.Count;
                kept.Add(corner);
            }
        }
        var plain = new Mesh(mesh.Name)
        {
            Positions = Kept(mesh.Positions), Normals = Kept(mesh.Normals), Colours = Kept(mesh.Colours), Triangles = joints,
        }.WithBounds();
        var size = mesh.Bounds.Size;
        return Vector3.Distance(size, plain.Bounds.Size) > MostLoss * size.Length() ? mesh : plain;

        int PointOf(int joint) => points[mesh.Positions[mesh.Triangles[joint]]];

        T[] Kept<T>(T[] all) => all.Length == 0 ? [] : [.. kept.Select(corner => all[corner])];
    }
}
