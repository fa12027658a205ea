using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static System.MathF;

namespace Content.Bodies;

/// <summary>Triangles in a tree of boxes, which tells how much of the sky can be seen from a point.</summary>
public sealed class Occluder
{
    /// <summary>Most triangles in a box that isn't divided further.</summary>
    private const int LeafSize = 4;

    /// <summary>Number of directions in which the sky is searched.</summary>
    private const int Rays = 28;

    /// <summary>Radians between two neighbours that spread evenly around a circle, however many there are.</summary>
    private const float GoldenAngle = 2.399963f;

    private static readonly Vector3[] Directions = SpreadRays();

    /// <summary>A box of the tree. First is its first triangle, or without any triangles of its own the first of its two children.</summary>
    private readonly record struct Node(Vector3 Low, Vector3 High, int First, int Count, int SecondChild);

    private readonly Vector3[] corners;
    private readonly int[] triangles;
    private readonly List<Node> nodes = [];

    /// <param name="triangleCorners">Three points for each triangle.</param>
    public Occluder(Vector3[] triangleCorners)
    {
        corners = triangleCorners;
        triangles = [.. Enumerable.Range(0, triangleCorners.Length / 3)];
        var centres = new Vector3[triangles.Length];
        for (var i = 0; i < centres.Length; i++)
            centres[i] = triangleCorners[i * 3] + triangleCorners[i * 3 + 1] + triangleCorners[i * 3 + 2];
        Split(0, triangles.Length, centres, new float[triangles.Length]);

        // Triangles that are tested together lie together in memory.
        corners = new Vector3[triangleCorners.Length];
        for (var i = 0; i < triangles.Length; i++) Array.Copy(triangleCorners, triangles[i] * 3, corners, i * 3, 3);
    }

    /// <summary>Returns how open the space above a surface is: 1 under a free sky, 0 in a closed crease.</summary>
    /// <param name="range">Metres beyond which surfaces take no light away.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float Openness(Vector3 point, Vector3 normal, float range)
    {
        var (tangent, bitangent) = Tangents(normal);
        var from = point + normal * range * .01f;
        var blocked = 0f;
        foreach (var ray in Directions)
            blocked += 1 - Cast(from, tangent * ray.X + bitangent * ray.Y + normal * ray.Z, range, out _) / range;
        return 1 - blocked / Rays;
    }

    /// <summary>Whether a point lies inside other pieces, so that a ray in any direction meets an inner side.</summary>
    /// <param name="lift">Metres above the surface at which the rays begin, so that they don't meet the surface itself.</param>
    public bool IsInside(Vector3 point, Vector3 normal, float lift)
    {
        var (tangent, bitangent) = Tangents(normal);
        // Half of the rays are enough.
        for (var i = 0; i < Rays; i += 2)
        {
            var ray = Directions[i];
            Cast(point + normal * lift, tangent * ray.X + bitangent * ray.Y + normal * ray.Z, 1e3f, out var inside);
            if (!inside) return false;
        }
        return true;
    }

    private static (Vector3, Vector3) Tangents(Vector3 normal)
    {
        var tangent = Vector3.Normalize(Vector3.Cross(Abs(normal.X) < .7f ? Vector3.UnitX : Vector3.UnitY, normal));
        return (tangent, Vector3.Cross(normal, tangent));
    }

    /// <summary>Returns the metres to the nearest surface, up to a limit, and whether the ray meets its inner side.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private float Cast(Vector3 from, Vector3 direction, float nearest, out bool inside)
    {
        inside = false;
        var inverse = Vector3.One / direction;
        // Boxes still to be searched. Each level of the tree leaves one at most, and no tree has 48 levels.
        Span<int> waiting = stackalloc int[48];
        var count = 1;
        waiting[0] = 0;
        var nodeSpan = CollectionsMarshal.AsSpan(nodes);
        while (count > 0)
        {
            ref readonly var node = ref nodeSpan[waiting[--count]];
            Vector3 a = (node.Low - from) * inverse, b = (node.High - from) * inverse;
            Vector3 near = Vector3.Min(a, b), far = Vector3.Max(a, b);
            var enter = Max(near.X, Max(near.Y, near.Z));
            if (enter > nearest || enter > Min(far.X, Min(far.Y, far.Z)) || Min(far.X, Min(far.Y, far.Z)) < 0) continue;
            if (node.Count == 0)
            {
                waiting[count++] = node.SecondChild;
                waiting[count++] = node.First;
                continue;
            }
            for (var i = node.First; i < node.First + node.Count; i++)
                if (Hits(from, direction, i * 3, ref nearest, out var back)) inside = back;
        }
        return nearest;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private bool Hits(Vector3 from, Vector3 direction, int triangle, ref float nearest, out bool back)
    {
        var a = corners[triangle];
        Vector3 ab = corners[triangle + 1] - a, ac = corners[triangle + 2] - a;
        var p = Vector3.Cross(direction, ac);
        var determinant = Vector3.Dot(ab, p);
        back = determinant < 0;
        if (Abs(determinant) < 1e-12f) return false;
        var start = from - a;
        var u = Vector3.Dot(start, p) / determinant;
        if (u is < 0 or > 1) return false;
        var q = Vector3.Cross(start, ab);
        var v = Vector3.Dot(direction, q) / determinant;
        if (v < 0 || u + v > 1) return false;
        var distance = Vector3.Dot(ac, q) / determinant;
        if (distance <= 0 || distance >= nearest) return false;
        nearest = distance;
        return true;
    }

    /// <summary>Adds a box around some triangles and divides it down to its leaves. Returns its index.</summary>
    private int Split(int first, int count, Vector3[] centres, float[] keys)
    {
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        for (var i = first; i < first + count; i++)
        for (var corner = 0; corner < 3; corner++)
        {
            low = Vector3.Min(low, corners[triangles[i] * 3 + corner]);
            high = Vector3.Max(high, corners[triangles[i] * 3 + corner]);
        }
        var index = nodes.Count;
        nodes.Add(new(low, high, first, count, 0));
        if (count <= LeafSize) return index;

        var size = high - low;
        var axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2;
        for (var i = first; i < first + count; i++) keys[i] = centres[triangles[i]][axis];
        Array.Sort(keys, triangles, first, count);
        var left = Split(first, count / 2, centres, keys);
        var right = Split(first + count / 2, count - count / 2, centres, keys);
        nodes[index] = new(low, high, left, 0, right);
        return index;
    }

    /// <summary>Returns directions over a hemisphere around z, denser near the top, where light counts most.</summary>
    private static Vector3[] SpreadRays()
    {
        var rays = new Vector3[Rays];
        for (var i = 0; i < Rays; i++)
        {
            var radius = Sqrt((i + .5f) / Rays);
            var angle = i * GoldenAngle;
            rays[i] = new Vector3(Cos(angle) * radius, Sin(angle) * radius, Sqrt(1 - radius * radius));
        }
        return rays;
    }
}
