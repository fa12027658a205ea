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
        foreach (var (mesh, part, _) in pieces)
        {
            if (!mesh.Readable) throw new InvalidOperationException($"\"{mesh.Name}\" was sealed and can't be joined.");
            vertexCount += mesh.Positions.Length;
            indexCount += mesh.Parts[part].Length;
        }
        Mesh joined = new(name)
        {
            Positions = new Vector3[vertexCount],
            Normals = Gather(pieces, vertexCount, static mesh => mesh.Normals, missing: Vector3.UnitY),
            Colours = Gather(pieces, vertexCount, static mesh => mesh.Colours, missing: Vector4.One),
            Uv0 = Gather(pieces, vertexCount, static mesh => mesh.Uv0),
            Uv1 = Gather(pieces, vertexCount, static mesh => mesh.Uv1),
            Uv2 = Gather(pieces, vertexCount, static mesh => mesh.Uv2),
            ShaderValues = Gather(pieces, vertexCount, static mesh => mesh.ShaderValues),
            Triangles = new int[indexCount],
        };
        int vertex = 0, index = 0;
        foreach (var (mesh, part, place) in pieces)
        {
            for (var i = 0; i < mesh.Positions.Length; i++) joined.Positions[vertex + i] = Vector3.Transform(mesh.Positions[i], place);
            for (var i = 0; i < mesh.Normals.Length; i++)
                joined.Normals[vertex + i] = Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[i], place));

            // A mirrored piece would show its inside, so its triangles are turned round.
            var (middle, last) = place.GetDeterminant() < 0 ? (2, 1) : (1, 2);
            var list = mesh.Parts[part];
            for (var i = 0; i < list.Length; i += 3, index += 3)
            {
                joined.Triangles[index] = vertex + list[i];
                joined.Triangles[index + 1] = vertex + list[i + middle];
                joined.Triangles[index + 2] = vertex + list[i + last];
            }
            vertex += mesh.Positions.Length;
        }
        return joined.WithBounds();
    }

    /// <summary>Returns one kind of values of all pieces in a row, or none if no piece has such values.</summary>
    private static T[] Gather<T>(ReadOnlySpan<MeshPiece> pieces, int count, Func<Mesh, T[]> valuesOf, T missing = default)
        where T : struct
    {
        T[] all = [];
        var at = 0;
        foreach (var (mesh, _, _) in pieces)
        {
            var values = valuesOf(mesh);
            if (values.Length > 0)
            {
                if (all.Length == 0) Array.Fill(all = new T[count], missing);
                values.CopyTo(all, at);
            }
            at += mesh.Positions.Length;
        }
        return all;
    }
}
