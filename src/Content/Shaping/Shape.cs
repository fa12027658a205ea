using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Graphics;

namespace Content.Shaping;

/// <summary>Mesh under construction: vertices with colours, and the triangles that join them.</summary>
public sealed class Shape
{
    private readonly List<ShapeVertex> corners = [];
    private readonly List<int> triangles = [];

    /// <summary>All vertices so far. Their number is the index that a further vertex gets.</summary>
    public ReadOnlySpan<ShapeVertex> Vertices => CollectionsMarshal.AsSpan(corners);

    /// <summary>Number of triangles.</summary>
    public int Triangles => triangles.Count / 3;

    /// <summary>Adds a vertex and returns its index.</summary>
    public int Add(in ShapeVertex corner)
    {
        corners.Add(corner);
        return corners.Count - 1;
    }

    public int Add(Vector3 place, Vector3 normal, Vector3 colour) => Add(new(place, normal, new(colour, 1)));

    /// <summary>Adds a triangle between three vertices. It is visible from where they run clockwise.</summary>
    public void Face(int a, int b, int c) => triangles.AddRange([a, b, c]);

    /// <summary>Adds a face with four corners, as two triangles.</summary>
    public void Face(int a, int b, int c, int d) => triangles.AddRange([a, b, c, a, c, d]);

    /// <summary>Adds a flat triangle with vertices of its own, which is visible from where <paramref name="outward"/> points.</summary>
    public void Facet(Vector3 a, Vector3 b, Vector3 c, Vector3 outward, Vector3 colour)
    {
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        if (Vector3.Dot(normal, outward) < 0) (b, c, normal) = (c, b, -normal);
        Face(Add(a, normal, colour), Add(b, normal, colour), Add(c, normal, colour));
    }

    /// <summary>Adds a flat face with four corners. The first two may have a darker colour, as if weather had run down the face.</summary>
    public void Slab(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 outward, Vector3 colour, Vector3? foot = null)
    {
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        var low = foot ?? colour;
        if (Vector3.Dot(normal, outward) >= 0) Face(Add(a, normal, low), Add(b, normal, low), Add(c, normal, colour),
            Add(d, normal, colour));
        else Face(Add(b, -normal, low), Add(a, -normal, low), Add(d, -normal, colour), Add(c, -normal, colour));
    }

    /// <summary>
    /// Joins rings of vertices, each with as many sides, into a tube that is open at both ends. Its outside is visible if the rings run
    /// clockwise, seen from where the tube begins: about the y axis from z over x.
    /// </summary>
    public void Tube(int first, int rings, int sides)
    {
        for (var low = first; low < first + (rings - 1) * sides; low += sides)
            for (var side = 0; side < sides; side++)
            {
                var next = (side + 1) % sides;
                Face(low + side, low + next, low + sides + next, low + sides + side);
            }
    }

    /// <summary>Adds the triangles of another shape, transformed by a matrix.</summary>
    public Shape With(Shape other, Matrix4x4 placement)
    {
        var first = corners.Count;
        foreach (var corner in other.corners)
            corners.Add(corner with
            {
                Place = Vector3.Transform(corner.Place, placement),
                Normal = Vector3.Normalize(Vector3.TransformNormal(corner.Normal, placement)),
                Stalk = Vector3.Transform(corner.Stalk, placement),
            });
        foreach (var corner in other.triangles) triangles.Add(first + corner);
        return this;
    }

    /// <summary>Darkens the shape towards the ground, where less light comes and damp rises.</summary>
    public Shape DarkenedBelow(float height, float dark = .55f)
    {
        foreach (ref var corner in CollectionsMarshal.AsSpan(corners))
        {
            var light = float.Lerp(dark, 1, Math.Clamp(corner.Place.Y / height, 0, 1));
            corner = corner with { Colour = new(corner.Colour.AsVector3() * light, corner.Colour.W) };
        }
        return this;
    }

    /// <summary>Multiplies all colours by another, which gives that colour to a white shape.</summary>
    public Shape Tinted(Vector3 colour)
    {
        foreach (ref var corner in CollectionsMarshal.AsSpan(corners)) corner = corner with { Colour = corner.Colour * new Vector4(colour, 1) };
        return this;
    }

    /// <summary>Returns the finished mesh, with only those texture coordinates that the shape uses.</summary>
    public Mesh ToMesh(string name)
    {
        bool mapped = corners.Exists(static corner => corner.Map != default),
            leafy = corners.Exists(static corner => corner.Stalk != default), ragged = corners.Exists(static corner => corner.Ragged != 0);
        Mesh mesh = new(name)
        {
            Positions = new Vector3[corners.Count], Normals = new Vector3[corners.Count], Colours = new Vector4[corners.Count],
            Uv0 = new Vector4[mapped ? corners.Count : 0], Uv1 = new Vector4[leafy ? corners.Count : 0],
            ShaderValues = new float[ragged ? corners.Count : 0], Triangles = [.. triangles],
        };
        for (var i = 0; i < corners.Count; i++)
        {
            var corner = corners[i];
            (mesh.Positions[i], mesh.Normals[i], mesh.Colours[i]) = (corner.Place, corner.Normal, corner.Colour);
            if (mapped) mesh.Uv0[i] = new(corner.Map, corner.Leaves.X, corner.Leaves.Y);
            if (ragged) mesh.ShaderValues[i] = corner.Ragged;
            if (leafy) mesh.Uv1[i] = new(corner.Stalk, 0);
        }
        return mesh.WithBounds();
    }
}
