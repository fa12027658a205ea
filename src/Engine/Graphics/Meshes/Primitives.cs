using System.Numerics;

namespace Engine.Graphics;

/// <summary>Simple meshes of about a metre, which renderers share.</summary>
public static class Primitives
{
    private static Mesh? cube, quad, sphere, cylinder, capsule;

    /// <summary>A cube of one metre along each edge.</summary>
    public static Mesh Cube => cube ??= MakeCube();

    /// <summary>A square of one metre in the x–y plane, to be seen from the side of -z.</summary>
    public static Mesh Quad => quad ??= new Mesh("Quad")
    {
        Positions = [new(-.5f, -.5f, 0), new(-.5f, .5f, 0), new(.5f, .5f, 0), new(.5f, -.5f, 0)],
        Normals = [-Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ],
        Uv0 = [new(0, 0, 0, 0), new(0, 1, 0, 0), new(1, 1, 0, 0), new(1, 0, 0, 0)],
        Triangles = [0, 1, 2, 0, 2, 3],
    }.WithBounds();

    /// <summary>A sphere of one metre across.</summary>
    public static Mesh Sphere => sphere ??= Turned("Sphere", [.. Enumerable.Range(0, 13).Select(ring => Arc(ring / 12f, 0))]);

    /// <summary>A cylinder of one metre across and two high.</summary>
    public static Mesh Cylinder => cylinder ??= Turned("Cylinder",
    [
        (0, -1, -Vector2.UnitY), (.5f, -1, -Vector2.UnitY), (.5f, -1, Vector2.UnitX),
        (.5f, 1, Vector2.UnitX), (.5f, 1, Vector2.UnitY), (0, 1, Vector2.UnitY),
    ]);

    /// <summary>A cylinder with round ends, one metre across and two high.</summary>
    public static Mesh Capsule => capsule ??= Turned("Capsule",
        [.. Enumerable.Range(0, 14).Select(ring => ring < 7 ? Arc(ring / 12f, -.5f) : Arc((ring - 1) / 12f, .5f))]);

    /// <summary>Returns a point of a half circle with a radius of half a metre, to be turned into a ball or the ends of a capsule.</summary>
    /// <param name="share">0 at the foot, 1 at the top.</param>
    /// <param name="shift">Metres by which the half circle lies higher.</param>
    private static (float Radius, float Height, Vector2 Normal) Arc(float share, float shift)
    {
        var (sin, cos) = MathF.SinCos(share * MathF.PI);
        return (sin / 2, -cos / 2 + shift, new(sin, -cos));
    }

    /// <summary>Makes a mesh by turning an outline, given from its foot upwards, around the y axis.</summary>
    private static Mesh Turned(string name, (float Radius, float Height, Vector2 Normal)[] outline)
    {
        const int Sides = 24;
        List<Vector3> points = [], normals = [];
        List<Vector4> uvs = [];
        List<int> triangles = [];
        for (var ring = 0; ring < outline.Length; ring++)
            for (var side = 0; side <= Sides; side++)
            {
                var (radius, height, normal) = outline[ring];
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
                points.Add(new(sin * radius, height, cos * radius));
                normals.Add(new(sin * normal.X, normal.Y, cos * normal.X));
                uvs.Add(new((float)side / Sides, ring / (outline.Length - 1f), 0, 0));
                if (ring == 0 || side == 0) continue;

                // An edge is two rings at one place with different normals; at a pole the second triangle has no area.
                var (here, below) = (points.Count - 1, points.Count - Sides - 2);
                var under = outline[ring - 1];
                if (Math.Abs(under.Radius - radius) + Math.Abs(under.Height - height) < 1e-5f) continue;
                if (under.Radius > 1e-5f) triangles.AddRange([below - 1, below, here]);
                if (radius > 1e-5f) triangles.AddRange([below - 1, here, here - 1]);
            }
        return new Mesh(name)
        {
            Positions = [.. points],
            Normals = [.. normals],
            Uv0 = [.. uvs],
            Triangles = [.. triangles],
        }.WithBounds();
    }

    private static Mesh MakeCube()
    {
        List<MeshPiece> sides = [];
        // Each side is the quad, turned by quarter turns about right and up.
        foreach (var (pitch, yaw) in new[] { (0, 0), (0, 1), (0, 2), (0, 3), (1, 0), (-1, 0) })
        {
            var rotation = Quaternion.CreateFromYawPitchRoll(yaw * MathF.PI / 2, pitch * MathF.PI / 2, 0);
            sides.Add(new(Quad, 0, Matrix4x4.CreateTranslation(0, 0, -.5f) * Matrix4x4.CreateFromQuaternion(rotation)));
        }
        return MeshPiece.Join("Cube", [.. sides]);
    }
}
