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
        int corners = 0, triangles = 0;
        bool coloured = false, shaded = false, first = false, second = false, third = false, free = false;
        foreach (var (mesh, part, _) in pieces)
        {
            if (!mesh.Readable) throw new InvalidOperationException($"\"{mesh.Name}\" was sealed and can't be joined.");
            corners += mesh.Positions.Length;
            triangles += mesh.Parts[part].Length;
            coloured |= mesh.Colours.Length > 0;
            shaded |= mesh.Normals.Length > 0;
            first |= mesh.Uv0.Length > 0;
            second |= mesh.Uv1.Length > 0;
            third |= mesh.Uv2.Length > 0;
            free |= mesh.ShaderValues.Length > 0;
        }
        Mesh joined = new(name)
        {
            Positions = new Vector3[corners],
            Normals = new Vector3[shaded ? corners : 0],
            Colours = new Vector4[coloured ? corners : 0],
            Uv0 = new Vector4[first ? corners : 0],
            Uv1 = new Vector4[second ? corners : 0],
            Uv2 = new Vector4[third ? corners : 0],
            ShaderValues = new float[free ? corners : 0],
            Triangles = new int[triangles],
        };
        int corner = 0, joint = 0;
        foreach (var (mesh, part, place) in pieces)
        {
            var count = mesh.Positions.Length;
            for (var i = 0; i < count; i++) joined.Positions[corner + i] = Vector3.Transform(mesh.Positions[i], place);
            for (var i = 0; shaded && i < count; i++)
                joined.Normals[corner + i] = mesh.Normals.Length == 0
                    ? Vector3.UnitY
                    : Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[i], place));
            Copy(mesh.Colours, joined.Colours, corner, count, Vector4.One);
            Copy(mesh.Uv0, joined.Uv0, corner, count, default);
            Copy(mesh.Uv1, joined.Uv1, corner, count, default);
            Copy(mesh.Uv2, joined.Uv2, corner, count, default);
            Copy(mesh.ShaderValues, joined.ShaderValues, corner, count, 0);

            // A mirrored piece would show its inside, so its triangles are turned round.
            var (middle, last) = place.GetDeterminant() < 0 ? (2, 1) : (1, 2);
            var list = mesh.Parts[part];
            for (var i = 0; i < list.Length; i += 3, joint += 3)
            {
                joined.Triangles[joint] = corner + list[i];
                joined.Triangles[joint + 1] = corner + list[i + middle];
                joined.Triangles[joint + 2] = corner + list[i + last];
            }
            corner += count;
        }
        return joined.WithBounds();
    }

    private static void Copy<T>(T[] from, T[] to, int at, int count, T plain)
    {
        if (to.Length == 0) return;
        if (from.Length > 0) from.CopyTo(to, at);
        else to.AsSpan(at, count).Fill(plain);
    }
}
