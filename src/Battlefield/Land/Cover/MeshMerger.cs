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

    /// <param name="arePlants">Whether the things are plants, which sway and lose leaves. Stones only need a colour.</param>
    public Mesh ToMesh(bool arePlants)
    {
        var vertexCount = things.Sum(static thing => thing.Mesh.Positions.Length);
        var indexCount = things.Sum(static thing => thing.Mesh.Triangles.Length);
        Mesh merged = new(name)
        {
            Positions = new Vector3[vertexCount], Normals = new Vector3[vertexCount], Colours = new Vector4[vertexCount],
            Uv0 = arePlants ? new Vector4[vertexCount] : [], Uv2 = arePlants ? new Vector4[vertexCount] : [],
            ShaderValues = arePlants ? new float[vertexCount] : [],
        };
        var triangles = new int[indexCount];
        var (vertex, index) = (0, 0);
        foreach (var (mesh, place, tint) in things)
        {
            index = AddTriangles(mesh, vertex, triangles, index);
            AddVertices(merged, vertex, mesh, place, new(tint, 1));
            vertex += mesh.Positions.Length;
        }
        merged.Triangles = triangles[..index];
        return merged.WithBounds();
    }

    private void AddVertices(Mesh merged, int firstVertex, Mesh mesh, in Matrix4x4 place, Vector4 tint)
    {
        var root = place.Translation;
        Matrix4x4.Invert(place, out var inverse);
        var normalMatrix = Matrix4x4.Transpose(inverse);   // the matrix for normals, which also suits stretched stones
        var arePlants = merged.Uv0.Length > 0;
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            var vertex = firstVertex + i;
            merged.Positions[vertex] = Vector3.Transform(mesh.Positions[i], place);
            merged.Normals[vertex] = Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[i], normalMatrix));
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
}
