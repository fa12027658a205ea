using System.Numerics;
using Content.Shaping;
using static System.MathF;

namespace Content.Plants;

/// <summary>The few things that plants are made of, written into one shape.</summary>
public readonly struct Greenery(Shape shape)
{
    /// <summary>A bough along a few points, round and thinner towards its end; bark is coloured by ring and side.</summary>
    public void Bough(ReadOnlySpan<Vector3> spine, ReadOnlySpan<float> girths, int sides, Func<int, int, Vector3> bark)
    {
        var first = shape.Corners.Length;
        for (var ring = 0; ring < spine.Length; ring++)
        {
            var along = Vector3.Normalize(spine[Math.Min(ring + 1, spine.Length - 1)] - spine[Math.Max(ring - 1, 0)]);
            var across = Vector3.Normalize(Vector3.Cross(along, Abs(along.Y) > .9f ? Vector3.UnitX : Vector3.UnitY));
            var third = Vector3.Cross(along, across);
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = SinCos(Tau * side / sides);
                var outward = across * cos + third * sin;
                shape.Add(spine[ring] + outward * girths[ring], outward, bark(ring, side));
            }
        }
        shape.Sleeve(first, spine.Length, sides);
    }

    /// <summary>A thin twig: one long triangle, seen from both sides.</summary>
    /// <param name="upright">Whether the twig stands on edge: seen from the side, a flat one is thinner than a pixel.</param>
    public void Twig(Vector3 from, Vector3 to, float thick, Vector3 bark, bool upright = false)
    {
        var across = Vector3.Normalize(Vector3.Cross(to - from, Vector3.UnitY + Vector3.UnitX * .3f)) * thick;
        var normal = Vector3.Normalize(Vector3.Cross(across, to - from));
        normal = normal.Y < 0 ? -normal : normal;
        if (upright) across = normal * thick;
        shape.Face(shape.Add(from - across, normal, bark), shape.Add(from + across, normal, bark),
            shape.Add(to, normal, bark * 1.15f));
    }

    /// <summary>A trunk that is a pixel wide: one triangle, broad for eyes that look north.</summary>
    public void Stem(Vector3 foot, Vector3 end, float thick, Vector3 bark)
    {
        var across = Vector3.UnitX * thick;
        shape.Face(shape.Add(foot - across, -Vector3.UnitZ, bark), shape.Add(end, -Vector3.UnitZ, bark),
            shape.Add(foot + across, -Vector3.UnitZ, bark));
    }

    /// <summary>One triangle for a handful of leaves, dark at its stalk and light at its tip.</summary>
    public void Fleck(Vector3 stalk, Vector3 left, Vector3 right, Vector3 tip, Vector3 normal, Leafage leafage) => shape.Face(
        Point(left, stalk, normal, leafage * .88f, .6f), Point(right, stalk, normal, leafage * .96f, .6f),
            Point(tip, stalk, normal, leafage * 1.1f, 1));

    /// <summary>A blade or a long leaf: narrow and dark at its foot, broad in the middle, pointed and light at its tip.</summary>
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

    /// <param name="leaves">Where it lies on the <see cref="LeafCarpet"/>, if it wears one; ragged is as a corner's.</param>
    public int Point(Vector3 place, Vector3 stalk, Vector3 normal, Leafage leafage, float loose, Vector2 leaves = default, float ragged = 0) =>
        shape.Add(new(place, normal, new(Vector3.Min(leafage.Colour, Vector3.One), leafage.Shine),
            new(leafage.Flutter * loose, leafage.Order), stalk, leaves, ragged));
}
