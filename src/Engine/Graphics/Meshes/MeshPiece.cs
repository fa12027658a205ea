using System.Numerics;

namespace Engine.Graphics;

/// <summary>A part of a mesh, and where it stands.</summary>
public readonly record struct MeshPiece(Mesh Mesh, int Part, Matrix4x4 Place)
{
    /// <summary>
    /// Joins pieces into one mesh with a single part. If only some pieces have colours, normals or the like, the others get plain ones:
    /// white, facing up, zero.
    /// </summary>
    public static Mesh Join(string name, ReadOnlySpan<MeshPiece> pieces)
    {
        int vertexCount = 0, indexCount = 0;
        bool hasColours = false, hasNormals = false, hasUv0 = false, hasUv1 = false, hasUv2 = false, hasShaderValues = false;
        foreach (var (mesh, part, _) in pieces)
        {
            if (!mesh.Readable) throw new InvalidOperationException($"\"{mesh.Name}\" was sealed and can't be joined.");
            vertexCount += mesh.Positions.Length;
            indexCount += mesh.Parts[part].Length;
            hasColours |= mesh.Colours.Length > 0;
            hasNormals |= mesh.Normals.Length > 0;
            hasUv0 |= mesh.Uv0.Length > 0;
            hasUv1 |= mesh.Uv1.Length > 0;
            hasUv2 |= mesh.Uv2.Length > 0;
            hasShaderValues |= mesh.ShaderValues.Length > 0;
        }
        Mesh joined = new(name)
        {
            Positions = new Vector3[vertexCount],
            Normals = new Vector3[hasNormals ? vertexCount : 0],
            Colours = new Vector4[hasColours ? vertexCount : 0],
            Uv0 = new Vector4[hasUv0 ? vertexCount : 0],
            Uv1 = new Vector4[hasUv1 ? vertexCount : 0],
            Uv2 = new Vector4[hasUv2 ? vertexCount : 0],
            ShaderValues = new float[hasShaderValues ? vertexCount : 0],
            Triangles = new int[indexCount],
        };
        int vertex = 0, index = 0;
        foreach (var (mesh, part, place) in pieces)
        {
            var count = mesh.Positions.Length;
            for (var i = 0; i < count; i++) joined.Positions[vertex + i] = Vector3.Transform(mesh.Positions[i], place);
            for (var i = 0; hasNormals && i < count; i++)
                joined.Normals[vertex + i] = mesh.Normals.Length == 0
                    ? Vector3.UnitY
                    : Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[i], place));
            Copy(mesh.Colours, joined.Colours, vertex, count, Vector4.One);
            Copy(mesh.Uv0, joined.Uv0, vertex, count, default);
            Copy(mesh.Uv1, joined.Uv1, vertex, count, default);
            Copy(mesh.Uv2, joined.Uv2, vertex, count, default);
            Copy(mesh.ShaderValues, joined.ShaderValues, vertex, count, 0);

            // A mirrored piece would show its inside, so its triangles are turned round.
            var (middle, last) = place.GetDeterminant() < 0 ? (2, 1) : (1, 2);
            var list = mesh.Parts[part];
            for (var i = 0; i < list.Length; i += 3, index += 3)
            {
                joined.Triangles[index] = vertex + list[i];
                joined.Triangles[index + 1] = vertex + list[i + middle];
                joined.Triangles[index + 2] = vertex + list[i + last];
            }
            vertex += count;
        }
        return joined.WithBounds();
    }

    private static void Copy<T>(T[] from, T[] to, int at, int count, T missing)
    {
        if (to.Length == 0) return;
        if (from.Length > 0) from.CopyTo(to, at);
        else to.AsSpan(at, count).Fill(missing);
    }
}
