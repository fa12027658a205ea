using System.Numerics;
using Content.Shaping;
using static System.MathF;

namespace Content.Plants;

/// <summary>Adds the parts of plants to a shape.</summary>
public readonly struct Greenery(Shape shape)
{
    /// <summary>Adds a round bough along some points, thinner towards its end. The bark is coloured by ring and side.</summary>
    public void Bough(ReadOnlySpan<Vector3> spine, ReadOnlySpan<float> girths, int sides, Func<int, int, Vector3> bark)
    {
        var first = shape.Vertices.Length;
        for (var ring = 0; ring < spine.Length; ring++)
        {
            var along = Vector3.Normalize(spine[Math.Min(ring + 1, spine.Length - 1)] - spine[Math.Max(ring - 1, 0)]);
            var across = Vector3.Normalize(Vector3.Cross(along, Abs(along.Y) > .9f ? Vector3.UnitX : Vector3.UnitY));
            var sideways = Vector3.Cross(along, across);
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = SinCos(Tau * side / sides);
                var outward = across * cos + sideways * sin;
                shape.Add(spine[ring] + outward * girths[ring], outward, bark(ring, side));
            }
        }
        shape.Tube(first, spine.Length, sides);
    }

    /// <summary>Adds a thin twig: one long triangle, visible from both sides.</summary>
    /// <param name="upright">Whether the twig stands on edge. From the side, a flat one is thinner than a pixel.</param>
    public void Twig(Vector3 from, Vector3 to, float halfWidth, Vector3 bark, bool upright = false)
    {
        var across = Vector3.Normalize(Vector3.Cross(to - from, Vector3.UnitY + Vector3.UnitX * .3f)) * halfWidth;
        var normal = Vector3.Normalize(Vector3.Cross(across, to - from));
        normal = normal.Y < 0 ? -normal : normal;
        if (upright) across = normal * halfWidth;
        shape.Face(shape.Add(from - across, normal, bark), shape.Add(from + across, normal, bark),
            shape.Add(to, normal, bark * 1.15f));
    }

    /// <summary>Adds a trunk for a tree so far away that it is a pixel wide: one triangle, broad for a camera that looks north.</summary>
    public void Stem(Vector3 foot, Vector3 end, float halfWidth, Vector3 bark)
    {
        var across = Vector3.UnitX * halfWidth;
        shape.Face(shape.Add(foot - across, -Vector3.UnitZ, bark), shape.Add(end, -Vector3.UnitZ, bark),
            shape.Add(foot + across, -Vector3.UnitZ, bark));
    }

    /// <summary>Adds a triangle for a handful of leaves, dark at its stalk and light at its tip.</summary>
    public void LeafTriangle(Vector3 stalk, Vector3 left, Vector3 right, Vector3 tip, Vector3 normal, Leafage leafage) => shape.Face(
        Point(left, stalk, normal, leafage * .88f, .6f), Point(right, stalk, normal, leafage * .96f, .6f),
            Point(tip, stalk, normal, leafage * 1.1f, 1));

    /// <summary>Adds a blade or a long leaf: narrow and dark at its foot, broad in the middle, pointed and light at its tip.</summary>
    public void Blade(Vector3 foot, Vector3 middle, Vector3 tip, Vector3 across, Vector3 normal, Leafage leafage,
        float footLight = .6f)
    {
        var start = Point(foot, foot, normal, leafage * footLight, 0);
        int left = Point(middle - across, foot, normal, leafage, .5f),
            right = Point(middle + across, foot, normal, leafage * .94f, .5f);
        shape.Face(start, left, right);
        shape.Face(left, Point(tip, foot, normal, leafage * 1.12f, 1), right);
    }

    public void Face(int a, int b, int c) => shape.Face(a, b, c);

    /// <param name="leaves">Place on the <see cref="LeafTexture"/>, if the point has leaves.</param>
    /// <param name="ragged">How ragged the leaves are; see <see cref="ShapeVertex"/>.</param>
    public int Point(Vector3 place, Vector3 stalk, Vector3 normal, Leafage leafage, float loose, Vector2 leaves = default, float ragged = 0) =>
        shape.Add(new(place, normal, new(Vector3.Min(leafage.Colour, Vector3.One), leafage.Shine),
            new(leafage.Flutter * loose, leafage.Order), stalk, leaves, ragged));
}
