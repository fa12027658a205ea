using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Graphics;

namespace Content.Shaping;

/// <summary>Triangles under construction. Corners are points with a colour; faces join them.</summary>
public sealed class Shape
{
    private readonly List<Corner> vertices = [];
    private readonly List<uint> indices = [];

    public ReadOnlySpan<Corner> Vertices => CollectionsMarshal.AsSpan(vertices);
    public int Triangles => indices.Count / 3;

    public uint Point(Vector3 position, Vector3 normal, Vector3 colour, float sway = 0, float glow = 0)
    {
        vertices.Add(new(position, normal, colour, sway, glow));
        return (uint)vertices.Count - 1;
    }

    public void Face(uint a, uint b, uint c) => indices.AddRange([a, b, c]);

    public void Face(uint a, uint b, uint c, uint d) => indices.AddRange([a, b, c, a, c, d]);

    /// <summary>A flat triangle with corners of its own, facing the way of <paramref name="outward"/>.</summary>
    public void Facet(Vector3 a, Vector3 b, Vector3 c, Vector3 outward, Vector3 colour, float glow = 0)
    {
        Vector3 normal = Facing(a, b, c, outward);
        Face(Point(a, normal, colour, 0, glow), Point(b, normal, colour, 0, glow), Point(c, normal, colour, 0, glow));
    }

    /// <summary>A flat four-cornered piece; its lower corners may be darker, as if weather had run down it.</summary>
    public void Slab(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 outward, Vector3 colour, Vector3? foot = null)
    {
        Vector3 normal = Facing(a, b, c, outward), low = foot ?? colour;
        Face(Point(a, normal, low), Point(b, normal, low), Point(c, normal, colour), Point(d, normal, colour));
    }

    /// <summary>A box between two corners, seen in a frame of its own; it has no underside.</summary>
    public void Block(Matrix4x4 frame, Vector3 low, Vector3 high, Vector3 colour, float taper = 0)
    {
        Span<Vector3> corner = stackalloc Vector3[8];
        for (int i = 0; i < 8; i++)
        {
            bool top = i >= 4;
            float inset = top ? taper : 0;
            float x = (i & 1) == 0 ? low.X + inset : high.X - inset, z = (i & 2) == 0 ? low.Z + inset : high.Z - inset;
            corner[i] = Vector3.Transform(new(x, top ? high.Y : low.Y, z), frame);
        }
        Vector3 middle = Vector3.Transform((low + high) / 2, frame);
        void Side(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float light) =>
            Slab(a, b, c, d, (a + c) / 2 - middle, colour * light, colour * light * .82f);
        Side(corner[0], corner[1], corner[5], corner[4], 1);
        Side(corner[1], corner[3], corner[7], corner[5], .96f);
        Side(corner[3], corner[2], corner[6], corner[7], 1);
        Side(corner[2], corner[0], corner[4], corner[6], .96f);
        Slab(corner[4], corner[5], corner[7], corner[6], corner[4] - corner[0], colour * 1.08f);
    }

    /// <summary>Joins rings of points, each with as many sides, into a tube that is open at both ends.</summary>
    public void Sleeve(uint first, uint rings, uint sides)
    {
        for (uint low = first; low < first + (rings - 1) * sides; low += sides)
            for (uint side = 0; side < sides; side++)
            {
                uint next = (side + 1) % sides;
                Face(low + side, low + next, low + sides + next, low + sides + side);
            }
    }

    private static Vector3 Facing(Vector3 a, Vector3 b, Vector3 c, Vector3 outward)
    {
        Vector3 normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        return Vector3.Dot(normal, outward) < 0 ? -normal : normal;
    }

    /// <summary>The finished mesh: how much a corner sways stands in its free number, how much it glows in its colour's alpha.</summary>
    /// <param name="from">Takes only a stretch of the triangles, given as shares.</param>
    /// <param name="burns">The glow makes colours brighter than white, as solid surfaces want it.</param>
    public Mesh ToMesh(string name, float from = 0, float to = 1, bool burns = false)
    {
        var (first, last) = ((int)(Triangles * from) * 3, (int)(Triangles * to) * 3);
        int[] places = new int[vertices.Count];
        List<Corner> kept = [];
        int[] joints = new int[last - first];
        for (int i = first; i < last; i++)
        {
            ref int place = ref places[(int)indices[i]];
            if (place == 0)
            {
                kept.Add(vertices[(int)indices[i]]);
                place = kept.Count;
            }
            joints[i - first] = place - 1;
        }
        return new Mesh(name)
        {
            Positions = [.. kept.Select(corner => corner.Position)], Normals = [.. kept.Select(corner => corner.Normal)],
            Colours = [.. kept.Select(corner => burns ? new Vector4(corner.Colour * (1 + 2.5f * corner.Glow), 1) : new Vector4(corner.Colour, corner.Glow))],
            Free = kept.Exists(corner => corner.Sway != 0) ? [.. kept.Select(corner => corner.Sway)] : [], Triangles = joints,
        }.WithBounds();
    }

    public readonly record struct Corner(Vector3 Position, Vector3 Normal, Vector3 Colour, float Sway, float Glow);
}
