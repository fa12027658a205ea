using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Graphics;

namespace Content.Shaping;

/// <summary>Makes meshes of fewer triangles for viewing from far away. Each is made at the first call for it.</summary>
public static class DistantMeshes
{
    /// <summary>Share of its triangles that a mesh keeps.</summary>
    private const float KeptShare = .55f;

    /// <summary>Number of triangles below which a mesh keeps all of them.</summary>
    private const int LeastTriangles = 36;

    /// <summary>
    /// Most of its size that a mesh may lose. One that shrinks further has lost a part, as houses of separate blocks lose their roofs,
    /// and stays as it was.
    /// </summary>
    private const float MostLoss = .1f;

    private static readonly ConditionalWeakTable<Mesh, Mesh> Made = [];

    /// <summary>Returns the simpler mesh, or the mesh itself if it is small or would lose too much.</summary>
    public static Mesh Of(Mesh mesh) => mesh.Triangles.Length < LeastTriangles * 3 ? mesh : Made.GetValue(mesh, Make);

    private static Mesh Make(Mesh mesh)
    {
        // Vertices at the same place count as one point, even if they have different normals.
        Solid solid = new();
        Dictionary<Vector3, int> points = [];
        List<List<int>> verticesOf = [];
        for (var vertex = 0; vertex < mesh.Positions.Length; vertex++)
        {
            var place = mesh.Positions[vertex];
            if (!points.TryGetValue(place, out var point))
            {
                points[place] = point = solid.Point(place);
                verticesOf.Add([]);
            }
            verticesOf[point].Add(vertex);
        }
        for (var i = 0; i < mesh.Triangles.Length; i += 3)
            solid.Triangle(PointOf(mesh.Triangles[i]), PointOf(mesh.Triangles[i + 1]), PointOf(mesh.Triangles[i + 2]));

        var thinned = Decimation.Thin(solid, (int)(solid.Triangles * KeptShare));
        List<int> keptVertices = [];
        Dictionary<int, int> newIndices = [];
        var triangles = new int[thinned.Length];
        for (var i = 0; i < thinned.Length; i++)
        {
            var first = i - i % 3;
            Vector3 a = solid.Points[thinned[first]], b = solid.Points[thinned[first + 1]], c = solid.Points[thinned[first + 2]];
            var facing = Vector3.Cross(b - a, c - a);
            // Of the vertices at a point, the one whose normal suits the new triangle best is taken.
            var vertex = verticesOf[thinned[i]].MaxBy(candidate => Vector3.Dot(mesh.Normals[candidate], facing));
            if (!newIndices.TryGetValue(vertex, out triangles[i]))
            {
                newIndices[vertex] = triangles[i] = keptVertices.Count;
                keptVertices.Add(vertex);
            }
        }
        var simpler = new Mesh(mesh.Name)
        {
            Positions = Kept(mesh.Positions), Normals = Kept(mesh.Normals), Colours = Kept(mesh.Colours), Triangles = triangles,
        }.WithBounds();
        var size = mesh.Bounds.Size;
        return Vector3.Distance(size, simpler.Bounds.Size) > MostLoss * size.Length() ? mesh : simpler;

        int PointOf(int vertex) => points[mesh.Positions[vertex]];

        T[] Kept<T>(T[] all) => all.Length == 0 ? [] : [.. keptVertices.Select(vertex => all[vertex])];
    }
}
