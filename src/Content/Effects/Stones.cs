using System.Numerics;
using Content.Shaping;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Effects;

/// <summary>Stones that are thrown, rolled and broken. Their vertices' colours hold the shading.</summary>
public static class Stones
{
    private const int Spokes = 22;
    private static readonly Colour Light = new(.63f, .6f, .56f), Dark = new(.36f, .36f, .39f);
    private static Mesh? boulder, millstone;
    private static Material? rock;

    /// <summary>A rough stone about a metre across.</summary>
    public static Mesh Boulder => boulder ??= MakeBoulder();

    /// <summary>A worn millstone with an iron tyre, still on its torn-out axle, which lies along y.</summary>
    public static Mesh Millstone => millstone ??= MakeMillstone();

    public static Material Rock => rock ??= new(Shader.Find("Standard"), "Boulder");

    private static Mesh MakeBoulder()
    {
        // An icosahedron whose faces are split once and deformed by noise.
        var golden = (1 + MathF.Sqrt(5)) / 2;
        Vector3[] corners =
        [
            new(-1, golden, 0), new(1, golden, 0), new(-1, -golden, 0), new(1, -golden, 0), new(0, -1, golden), new(0, 1, golden),
            new(0, -1, -golden), new(0, 1, -golden), new(golden, 0, -1), new(golden, 0, 1), new(-golden, 0, -1), new(-golden, 0, 1),
        ];
        ReadOnlySpan<byte> sides =
        [
            0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11, 1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
            3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9, 4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1,
        ];
        Shape stone = new();
        for (var i = 0; i < sides.Length; i += 3)
        {
            var (a, b, c) = (corners[sides[i]], corners[sides[i + 1]], corners[sides[i + 2]]);
            var (ab, bc, ca) = (a + b, b + c, c + a);
            Add(a, ab, ca);
            Add(b, bc, ab);
            Add(c, ca, bc);
            Add(ab, bc, ca);
        }
        return stone.ToMesh("Boulder");

        void Add(Vector3 a, Vector3 b, Vector3 c) => AddFacet(stone, Lump(a), Lump(b), Lump(c));

        static Vector3 Lump(Vector3 direction)
        {
            direction = direction.Unit();
            return direction * new Vector3(.53f, .45f, .49f) * (.78f + .44f * Noise.Soft(31, direction * 1.5f + new Vector3(9)));
        }
    }

    private static Mesh MakeMillstone()
    {
        // Radius and height of the outline, from the lower edge of the hole around to its upper one.
        (float Radius, float Height)[] outline =
            [(.2f, -.21f), (.94f, -.24f), (1.05f, -.17f), (1.08f, -.07f), (1.08f, .07f), (1.05f, .17f), (.94f, .24f), (.2f, .21f)];
        Shape stone = new();
        for (var spoke = 0; spoke < Spokes; spoke++)
            for (var i = 0; i < outline.Length; i++)
            {
                var next = (i + 1) % outline.Length;
                var (a, b, c, d) = (At(spoke, i), At(spoke, next), At(spoke + 1, next), At(spoke + 1, i));
                // The fourth piece of the outline is the tread, which the tyre covers.
                Colour? tyre = i == 3 ? new(.2f, .17f, .17f) : null;
                AddFacet(stone, a, c, b, tyre);
                AddFacet(stone, a, d, c, tyre);
            }
        Colour wood = new(.36f, .23f, .14f);
        for (var side = 0; side < 6; side++)
        {
            Vector3 a = Beam(side, -.62f), b = Beam(side, .7f), c = Beam(side + 1, .7f), d = Beam(side + 1, -.62f);
            AddFacet(stone, a, c, b, wood);
            AddFacet(stone, a, d, c, wood);
            AddFacet(stone, b, c, new(0, .74f, 0), wood * 1.5f);
            AddFacet(stone, a, new(0, -.65f, 0), d, wood * 1.5f);
        }
        return stone.ToMesh("Millstone");

        static Vector3 Beam(int side, float along)
        {
            var (sine, cosine) = MathF.SinCos(side * MathF.Tau / 6);
            return new(sine * .15f, along, cosine * .15f);
        }

        Vector3 At(int spoke, int point)
        {
            spoke %= Spokes;
            var (radius, height) = outline[point];
            var (sine, cosine) = MathF.SinCos(spoke * MathF.Tau / Spokes);
            // The edge is chipped from rolling.
            if (radius is > 1 and < 1.07f) radius -= .09f * Noise.Hash(spoke, point) * Noise.Hash(spoke, 7);
            return new(sine * radius, height, cosine * radius);
        }
    }

    /// <summary>Adds a flat triangle in a tone of its own: lighter on top, darker below.</summary>
    private static void AddFacet(Shape stone, Vector3 a, Vector3 b, Vector3 c, Colour? paint = null)
    {
        var normal = Vector3.Cross(b - a, c - a).Unit();
        var tone = (paint ?? Colour.Mix(Dark, Light, .5f + .5f * normal.Y)) * (.92f + .16f * Noise.Hash(stone.Vertices.Length, 3));
        stone.Face(stone.Add(new(a, normal, tone)), stone.Add(new(b, normal, tone)), stone.Add(new(c, normal, tone)));
    }
}
