using System.Runtime.CompilerServices;

namespace Battlefield.Land.Cover;

/// <summary>
/// Merges all that grows or lies in a region into one mesh. Each vertex knows the root of its plant, so that every plant sways alone.
/// </summary>
/// <param name="leaves">Share of the leaves that still hang. The mesh leaves the others out, so they cast no shadows either.</param>
internal sealed class MeshMerger(string name, float leaves)
{
    /// <summary>The shader's number for what never falls.</summary>
    private const float Evergreen = 2;

    /// <summary>Stands beside the place of a vertex's root. By this number the shader knows plants that were merged.</summary>
    private const float MergedMark = 1000;

    private readonly List<(Mesh Mesh, Matrix4x4 Place, Vector3 Tint)> things = [];

    public bool IsEmpty => things.Count == 0;

    public void Add(Mesh mesh, in Matrix4x4 place, Vector3 tint) => things.Add((mesh, place, tint));

    /// <summary>
    /// Returns the merged mesh. Its vertices are only made when it is drawn, since most regions and simpler forms are seen late or never.
    /// </summary>
    /// <param name="arePlants">Whether the things are plants, which sway and lose leaves. Stones only need a colour.</param>
    public Mesh ToMesh(bool arePlants) => new(name) { Bounds = FindBounds(), MakePoints = mesh => Fill(mesh, arePlants) };

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Bounds FindBounds()
    {
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var (mesh, place, _) in things)
            foreach (var position in mesh.Positions)
            {
                var placed = Turn(position, place) + place.Translation;
                (low, high) = (Vector3.Min(low, placed), Vector3.Max(high, placed));
            }
        return new(low, high);
    }

    private void Fill(Mesh merged, bool arePlants)
    {
        var vertexCount = things.Sum(static thing => thing.Mesh.Positions.Length);
        (merged.Positions, merged.Normals, merged.Colours) = (new Vector3[vertexCount], new Vector3[vertexCount], new Vector4[vertexCount]);
        if (arePlants)
            (merged.Uv0, merged.Uv2, merged.ShaderValues) = (new Vector4[vertexCount], new Vector4[vertexCount], new float[vertexCount]);
        var triangles = new int[things.Sum(static thing => thing.Mesh.Triangles.Length)];
        var (vertex, index) = (0, 0);
        foreach (var (mesh, place, tint) in things)
        {
            index = AddTriangles(mesh, vertex, triangles, index);
            AddVertices(merged, vertex, mesh, place, new(tint, 1));
            vertex += mesh.Positions.Length;
        }
        merged.Triangles = triangles[..index];
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void AddVertices(Mesh merged, int firstVertex, Mesh mesh, in Matrix4x4 place, Vector4 tint)
    {
        var root = place.Translation;
        Matrix4x4.Invert(place, out var inverse);
        var normalMatrix = Matrix4x4.Transpose(inverse);   // the matrix for normals, which also suits stretched stones
        var arePlants = merged.Uv0.Length > 0;
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            var vertex = firstVertex + i;
            merged.Positions[vertex] = Turn(mesh.Positions[i], place) + root;
            merged.Normals[vertex] = Vector3.Normalize(Turn(mesh.Normals[i], normalMatrix));
            merged.Colours[vertex] = mesh.Colours[i] * tint;
            if (!arePlants) continue;
            merged.ShaderValues[vertex] = mesh.ShaderValues.Length > 0 ? mesh.ShaderValues[i] : 0;
            merged.Uv0[vertex] = mesh.Uv0[i] with { Y = LeafValue(mesh.Uv0[i].Y, merged.ShaderValues[vertex]) };
            merged.Uv2[vertex] = new(root, MergedMark);
        }
    }

    /// <summary>
    /// Returns the shader's number for how much hangs for good: 0 for wood, otherwise 1 plus a share, which is small in thin crowns.
    /// </summary>
    private float LeafValue(float order, float ragged) => order <= 0 ? 0
        : order > 1 || ragged <= 0 ? Evergreen : 1 + Math.Clamp(leaves * 2 - order, .01f, 1);

    /// <summary>Adds the triangles of a mesh, except for leaves that have fallen. Returns the index at which the next mesh begins.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private int AddTriangles(Mesh mesh, int firstVertex, int[] triangles, int index)
    {
        var source = mesh.Triangles;
        for (var i = 0; i < source.Length; i += 3)
        {
            // Leaves fall in their order, but those of crowns hang on for longer.
            var (order, isCrown) = mesh.Uv0.Length > 0
                ? (mesh.Uv0[source[i]].Y, mesh.ShaderValues.Length > 0 && mesh.ShaderValues[source[i]] != 0) : default;
            if (order > leaves * (isCrown ? 2 : 1) && order <= 1) continue;
            for (var corner = i; corner < i + 3; corner++) triangles[index++] = firstVertex + source[corner];
        }
        return index;
    }

    /// <summary>Returns what a matrix makes of a direction. Unlike the library's own method, this one is compiled into its callers.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector3 Turn(Vector3 direction, in Matrix4x4 by) =>
        Vector3.MultiplyAddEstimate(new(by.M31, by.M32, by.M33), new(direction.Z), Vector3.MultiplyAddEstimate(
            new(by.M21, by.M22, by.M23), new(direction.Y), new Vector3(by.M11, by.M12, by.M13) * direction.X));
}
