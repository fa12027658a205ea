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

    /// <summary>The rays towards the sky, and every other one of them, which are enough to tell whether a point lies inside.</summary>
    private static readonly Sheaf[] Sky = SpreadRays(step: 1), HalfOfSky = SpreadRays(step: 2);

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
        foreach (var sheaf in Sky)
        {
            var distances = Cast(from, sheaf.Turned(tangent, bitangent, normal), range, out _);
            for (var ray = 0; ray < sheaf.Count; ray++) blocked += 1 - distances[ray] / range;
        }
        return 1 - blocked / Rays;
    }

    /// <summary>Whether a point lies inside other pieces, so that a ray in any direction meets an inner side.</summary>
    /// <param name="lift">Metres above the surface at which the rays begin, so that they don't meet the surface itself.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public bool IsInside(Vector3 point, Vector3 normal, float lift)
    {
        var (tangent, bitangent) = Tangents(normal);
        foreach (var sheaf in HalfOfSky)
        {
            Cast(point + normal * lift, sheaf.Turned(tangent, bitangent, normal), 1e3f, out var inside);
            if (inside != Vector<int>.AllBitsSet) return false;
        }
        return true;
    }

    private static (Vector3, Vector3) Tangents(Vector3 normal)
    {
        var tangent = Vector3.Normalize(Vector3.Cross(Abs(normal.X) < .7f ? Vector3.UnitX : Vector3.UnitY, normal));
        return (tangent, Vector3.Cross(normal, tangent));
    }

    /// <summary>Returns the metres to the nearest surface for each ray, up to a limit, and which rays meet its inner side.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Vector<float> Cast(Vector3 from, in Sheaf rays, float range, out Vector<int> inside)
    {
        inside = default;
        Vector<float> nearest = new(range), inverseX = Vector<float>.One / rays.X, inverseY = Vector<float>.One / rays.Y,
            inverseZ = Vector<float>.One / rays.Z;
        // Boxes still to be searched. Each level of the tree leaves one at most, and no tree has 48 levels.
        Span<int> waiting = stackalloc int[48];
        var count = 1;
        waiting[0] = 0;
        var nodeSpan = CollectionsMarshal.AsSpan(nodes);
        while (count > 0)
        {
            ref readonly var node = ref nodeSpan[waiting[--count]];
            Vector3 low = node.Low - from, high = node.High - from;
            Vector<float> aX = inverseX * low.X, bX = inverseX * high.X, aY = inverseY * low.Y, bY = inverseY * high.Y,
                aZ = inverseZ * low.Z, bZ = inverseZ * high.Z;
            var enter = Vector.Max(Vector.Min(aX, bX), Vector.Max(Vector.Min(aY, bY), Vector.Min(aZ, bZ)));
            var leave = Vector.Min(Vector.Max(aX, bX), Vector.Min(Vector.Max(aY, bY), Vector.Max(aZ, bZ)));
            // A ray within the plane of a side gives NaN, for which no comparison holds, so it counts as meeting the box.
            var misses = Vector.GreaterThan(enter, nearest) | Vector.GreaterThan(enter, leave) | Vector.LessThan(leave, Vector<float>.Zero);
            if (misses == Vector<int>.AllBitsSet) continue;
            if (node.Count == 0)
            {
                waiting[count++] = node.SecondChild;
                waiting[count++] = node.First;
                continue;
            }
            for (var i = node.First; i < node.First + node.Count; i++) Meet(corners.AsSpan(i * 3, 3), from, rays, ~misses, ref nearest, ref inside);
        }
        return nearest;
    }

    /// <summary>Ends those of some rays at a triangle that meet it before anything else.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Meet(
        ReadOnlySpan<Vector3> triangle, Vector3 from, in Sheaf rays, Vector<int> some, ref Vector<float> nearest, ref Vector<int> inside)
    {
        var a = triangle[0];
        Vector3 ab = triangle[1] - a, ac = triangle[2] - a, start = from - a, q = Vector3.Cross(start, ab);
        var p = rays.Cross(ac);
        var determinant = p.Dot(ab);
        Vector<float> u = p.Dot(start) / determinant, v = rays.Dot(q) / determinant, distance = new Vector<float>(Vector3.Dot(ac, q)) / determinant;
        var hits = some & Vector.GreaterThanOrEqual(Vector.Abs(determinant), new(1e-12f))
            & Vector.GreaterThanOrEqual(u, Vector<float>.Zero) & Vector.GreaterThanOrEqual(v, Vector<float>.Zero)
            & Vector.LessThanOrEqual(u + v, Vector<float>.One)
            & Vector.GreaterThan(distance, Vector<float>.Zero) & Vector.LessThan(distance, nearest);
        nearest = Vector.ConditionalSelect(hits, distance, nearest);
        inside = Vector.ConditionalSelect(hits, Vector.LessThan(determinant, Vector<float>.Zero), inside);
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
    /// <param name="step">Steps from one direction to the next that is taken.</param>
    private static Sheaf[] SpreadRays(int step)
    {
        List<Vector3> rays = [];
        for (var i = 0; i < Rays; i += step)
        {
            var radius = Sqrt((i + .5f) / Rays);
            var angle = i * GoldenAngle;
            rays.Add(new(Cos(angle) * radius, Sin(angle) * radius, Sqrt(1 - radius * radius)));
        }
        return [.. rays.Chunk(Vector<float>.Count).Select(Sheaf.Of)];
    }

    /// <summary>As many directions as the processor handles at once, by their coordinates.</summary>
    /// <param name="Count">Number of rays. Any further ones repeat the last.</param>
    private readonly record struct Sheaf(Vector<float> X, Vector<float> Y, Vector<float> Z, int Count)
    {
        public static Sheaf Of(Vector3[] rays)
        {
            return new(Row(static ray => ray.X), Row(static ray => ray.Y), Row(static ray => ray.Z), rays.Length);

            Vector<float> Row(Func<Vector3, float> coordinate) =>
                new([.. Enumerable.Range(0, Vector<float>.Count).Select(i => coordinate(rays[Math.Min(i, rays.Length - 1)]))]);
        }

        /// <summary>Returns the rays around another axis than z.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public Sheaf Turned(Vector3 x, Vector3 y, Vector3 z) => new(
            X * x.X + Y * y.X + Z * z.X, X * x.Y + Y * y.Y + Z * z.Y, X * x.Z + Y * y.Z + Z * z.Z, Count);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public Vector<float> Dot(Vector3 other) => X * other.X + Y * other.Y + Z * other.Z;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public Sheaf Cross(Vector3 other) =>
            new(Y * other.Z - Z * other.Y, Z * other.X - X * other.Z, X * other.Y - Y * other.X, Count);
    }
}
