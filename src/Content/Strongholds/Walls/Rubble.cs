using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>Breaks a building into the pieces that the shader "Varrow/Rubble" lets fall.</summary>
internal static class Rubble
{
    /// <summary>Width, height and depth of a piece, in metres.</summary>
    private const float PieceSize = 1.7f;

    /// <summary>Longest edge that a triangle may have, in metres. Longer ones would tear the pieces' outlines.</summary>
    private const float LongestEdge = 1.5f;

    /// <summary>Corner of a triangle; triangles share none.</summary>
    private readonly record struct Corner(Vector3 At, Vector3 Normal, Vector4 Colour, Vector4 Map)
    {
        public static Corner Between(in Corner a, in Corner b) => new(
            (a.At + b.At) / 2, Vector3.Normalize(a.Normal + b.Normal), (a.Colour + b.Colour) / 2, (a.Map + b.Map) / 2);
    }

    /// <summary>
    /// Returns a mesh of loose triangles, each relative to the middle of its piece. That middle, and a random number of the piece, are the
    /// second texture coordinates.
    /// </summary>
    public static Mesh Break(Model model)
    {
        List<Corner> corners = [];
        Gather(model.Body, corners, static map => map with { Z = 0 }, 1 / AshlarTexture.Plain);
        // Cloth stores the strength of its dye where stone has its texture coordinates.
        Gather(model.Cloth, corners, static map => new(0, 0, map.Y, 0), 1 / AshlarTexture.Plain);
        Mesh mesh = new($"{model.Name}_Rubble")
        {
            Positions = new Vector3[corners.Count], Normals = new Vector3[corners.Count], Colours = new Vector4[corners.Count],
            Uv0 = new Vector4[corners.Count], Uv1 = new Vector4[corners.Count], Triangles = [.. Enumerable.Range(0, corners.Count)],
        };
        for (var i = 0; i < corners.Count; i++)
        {
            var first = i - i % 3;
            var middle = Middle((corners[first].At + corners[first + 1].At + corners[first + 2].At) / 3);
            var corner = corners[i];
            (mesh.Positions[i], mesh.Normals[i], mesh.Colours[i]) = (corner.At - middle, corner.Normal, corner.Colour);
            var random = Noise.Hash(5, (int)(middle.X * 10), (int)(middle.Y * 10), (int)(middle.Z * 10));
            (mesh.Uv0[i], mesh.Uv1[i]) = (corner.Map, new(middle, random));
        }
        mesh.Bounds = model.Body.Bounds.Grown(9);
        return mesh;
    }

    /// <summary>
    /// Returns the middle of the piece that a place belongs to. Pieces are blocks whose courses are shifted against each other.
    /// </summary>
    private static Vector3 Middle(Vector3 at)
    {
        var course = MathF.Floor(at.Y / PieceSize);
        Vector3 shift = new(course * .61f, 0, course * .37f);
        var block = (at + shift) / PieceSize;
        return (new Vector3(MathF.Floor(block.X), course, MathF.Floor(block.Z)) + new Vector3(.5f)) * PieceSize - shift;
    }

    /// <summary>Adds a mesh's triangles. A function turns their texture coordinates into what the shader needs.</summary>
    private static void Gather(Mesh mesh, List<Corner> corners, Func<Vector4, Vector4> mapUv, float brightness)
    {
        for (var i = 0; i < mesh.Triangles.Length; i += 3) Split(At(i), At(i + 1), At(i + 2), corners);

        Corner At(int corner)
        {
            var point = mesh.Triangles[corner];
            return new(mesh.Positions[point], mesh.Normals[point], mesh.Colours[point] * brightness,
                mesh.Uv0.Length > 0 ? mapUv(mesh.Uv0[point]) : default);
        }
    }

    /// <summary>Halves a triangle at its longest edge until none is too long.</summary>
    private static void Split(Corner a, Corner b, Corner c, List<Corner> corners)
    {
        float ab = Vector3.Distance(a.At, b.At), bc = Vector3.Distance(b.At, c.At), ca = Vector3.Distance(c.At, a.At);
        // The corners are renamed so that the longest edge runs from a to b. Their order stays, and with it the side that is seen.
        if (bc > ab && bc >= ca) (a, b, c, ab) = (b, c, a, bc);
        else if (ca > ab) (a, b, c, ab) = (c, a, b, ca);
        if (ab <= LongestEdge)
        {
            corners.AddRange([a, b, c]);
            return;
        }
        var middle = Corner.Between(a, b);
        Split(a, middle, c, corners);
        Split(middle, b, c, corners);
    }
}
