using System.Numerics;
using System.Runtime.CompilerServices;

namespace Content.Shaping;

/// <summary>
/// Reduces the triangles of a mesh: again and again merges the edge whose loss moves the surface least. The mesh may be the left half
/// of a symmetric one: points at exactly x = 0 are its seam and stay there. The edge of an open sheet keeps its line.
/// </summary>
public sealed class Decimation
{
    // Long edges cost a little more, which keeps triangles even where the surface is flat and every merge would be free.
    private const double Evenness = 1e-3;

    /// <summary>
    /// Edge that may be merged into one point. It is outdated once one of its points has another version, since that point has changed.
    /// </summary>
    private readonly record struct Edge(int Kept, int Lost, int KeptVersion, int LostVersion, Vector3 Merged);

    private readonly Vector3[] places;

    /// <summary>Three points for each triangle, or -1 if the triangle is gone.</summary>
    private readonly int[] corners;

    private readonly List<int>[] trianglesAt;
    private readonly Quadric[] quadrics;
    private readonly int[] versions;
    private readonly bool[] onRim;
    private readonly PriorityQueue<Edge, double> queue;
    private readonly HashSet<int> neighbours = [];
    private readonly bool keepsPlaces;
    private int triangleCount;

    /// <param name="keepsPlaces">Whether points keep their places: an edge then shrinks to one of its ends.</param>
    private Decimation(Solid mesh, bool keepsPlaces)
    {
        this.keepsPlaces = keepsPlaces;
        places = [.. mesh.Points];
        corners = [.. mesh.Corners];
        triangleCount = mesh.Triangles;
        trianglesAt = new List<int>[places.Length];
        for (var i = 0; i < places.Length; i++) trianglesAt[i] = new List<int>(8);
        quadrics = new Quadric[places.Length];
        versions = new int[places.Length];
        onRim = new bool[places.Length];
        for (var triangle = 0; triangle < triangleCount; triangle++)
        {
            var normal = AreaNormal(triangle, -1, default);
            var size = normal.Length();
            var plane = size < 1e-12f ? default : Quadric.Plane(normal / size, places[corners[triangle * 3]], size);
            for (var i = triangle * 3; i < triangle * 3 + 3; i++)
            {
                trianglesAt[corners[i]].Add(triangle);
                quadrics[corners[i]] += plane;
            }
        }
        FindRims();
        for (var i = 0; i < places.Length; i++)
            if (OnSeam(i)) quadrics[i] += quadrics[i].Mirrored();
        var edges = new List<(Edge, double)>(corners.Length / 2);
        for (var i = 0; i < corners.Length; i++)
        {
            int a = corners[i], b = corners[i % 3 == 2 ? i - 2 : i + 1];
            if (a < b || onRim[a] && onRim[b]) edges.Add(Weigh(a, b));
        }
        queue = new(edges);
    }

    /// <summary>Returns a mesh with at most the given number of triangles, if merging safely allows it.</summary>
    public static Solid Reduce(Solid mesh, int triangles)
    {
        if (mesh.Triangles <= triangles) return mesh;
        var decimation = new Decimation(mesh, keepsPlaces: false);
        decimation.Reduce(triangles);
        return decimation.Result();
    }

    /// <summary>Returns the corners of a mesh with fewer triangles, which uses only points of the original one.</summary>
    public static int[] Thin(Solid mesh, int triangles)
    {
        if (mesh.Triangles <= triangles) return [.. mesh.Corners];
        var decimation = new Decimation(mesh, keepsPlaces: true);
        decimation.Reduce(triangles);
        return [.. decimation.corners.Where(static corner => corner >= 0)];
    }

    private void Reduce(int triangles)
    {
        while (triangleCount > triangles && queue.TryDequeue(out var edge, out _)) TryMerge(edge);
    }

    /// <summary>Returns an edge with the best place for its merged point, and what merging it costs.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private (Edge, double) Weigh(int a, int b)
    {
        var sum = quadrics[a] + quadrics[b];
        var middle = (places[a] + places[b]) / 2;
        var length = Vector3.DistanceSquared(places[a], places[b]);
        if (keepsPlaces)
        {
            if (onRim[a] != onRim[b] ? onRim[b] : sum.At(places[b]) < sum.At(places[a])) (a, b) = (b, a);
            return (new Edge(a, b, versions[a], versions[b], places[a]), sum.At(places[a]) + Evenness * length * length);
        }
        if (!sum.TryLowest(out var merged) || Vector3.DistanceSquared(merged, middle) > length) merged = middle;
        if (OnSeam(a) || OnSeam(b)) merged.X = 0;
        else if (onRim[a] != onRim[b]) merged = places[onRim[a] ? a : b];
        return (new Edge(a, b, versions[a], versions[b], merged), sum.At(merged) + Evenness * length * length);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void TryMerge(Edge edge)
    {
        var (kept, lost) = (edge.Kept, edge.Lost);
        var outdated = versions[kept] != edge.KeptVersion || versions[lost] != edge.LostVersion;
        if (outdated || !IsSimple(kept, lost) || Folds(kept, lost, edge.Merged) || Folds(lost, kept, edge.Merged)) return;

        foreach (var triangle in trianglesAt[lost])
        {
            if (HasCorner(triangle, kept))
            {
                for (var i = triangle * 3; i < triangle * 3 + 3; i++)
                {
                    if (corners[i] != lost) trianglesAt[corners[i]].Remove(triangle);
                    corners[i] = -1;
                }
                triangleCount--;
                continue;
            }
            for (var i = triangle * 3; i < triangle * 3 + 3; i++)
                if (corners[i] == lost) corners[i] = kept;
            trianglesAt[kept].Add(triangle);
        }
        trianglesAt[lost].Clear();
        places[kept] = edge.Merged;
        quadrics[kept] += quadrics[lost];
        onRim[kept] |= onRim[lost];
        versions[kept]++;
        versions[lost]++;
        CollectNeighbours(kept);
        foreach (var neighbour in neighbours)
        {
            var (renewed, cost) = Weigh(kept, neighbour);
            queue.Enqueue(renewed, cost);
        }
    }

    /// <summary>Whether a point lies between the two halves of a symmetric mesh.</summary>
    private bool OnSeam(int point) => places[point].X == 0 && onRim[point];

    /// <summary>Finds the rims. An edge of only one triangle is where the surface ends, and upright planes along it hold its line.</summary>
    private void FindRims()
    {
        var edges = new HashSet<(int, int)>(corners.Length);
        for (var i = 0; i < corners.Length; i++) edges.Add((corners[i], corners[i % 3 == 2 ? i - 2 : i + 1]));
        foreach (var (a, b) in edges)
        {
            if (edges.Contains((b, a))) continue;
            onRim[a] = onRim[b] = true;
            if (places[a].X == 0 && places[b].X == 0) continue;
            var triangle = trianglesAt[a].First(triangle => HasCorner(triangle, b));
            var along = places[b] - places[a];
            var upright = Vector3.Cross(AreaNormal(triangle, -1, default), along);
            if (upright.LengthSquared() < 1e-24f) continue;
            var plane = Quadric.Plane(Vector3.Normalize(upright), places[a], along.LengthSquared() * 2);
            quadrics[a] += plane;
            quadrics[b] += plane;
        }
    }

    /// <summary>
    /// Whether two points can be merged safely: they share no neighbours except those across their edge, which are two, or one at a
    /// rim.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private bool IsSimple(int a, int b)
    {
        CollectNeighbours(a);
        var shared = 0;
        foreach (var triangle in trianglesAt[b])
        {
            for (var i = triangle * 3; i < triangle * 3 + 3; i++)
                if (corners[i] != a && corners[i] != b && neighbours.Remove(corners[i])) shared++;
        }
        return shared == (onRim[a] && onRim[b] ? 1 : 2);
    }

    private void CollectNeighbours(int point)
    {
        neighbours.Clear();
        foreach (var triangle in trianglesAt[point])
            for (var i = triangle * 3; i < triangle * 3 + 3; i++)
                if (corners[i] != point) neighbours.Add(corners[i]);
    }

    /// <summary>Whether a triangle around the point would turn over or shrink to a splinter when the point moves.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private bool Folds(int point, int partner, Vector3 merged)
    {
        foreach (var triangle in trianglesAt[point])
        {
            if (HasCorner(triangle, partner)) continue;
            Vector3 before = AreaNormal(triangle, -1, default), after = AreaNormal(triangle, point, merged);
            if (Vector3.Dot(before, after) <= .3f * before.Length() * after.Length()) return true;
            if (after.Length() < .08f * LongestSquared(triangle, point, merged)) return true;
        }
        return false;
    }

    private bool HasCorner(int triangle, int point) =>
        corners[triangle * 3] == point || corners[triangle * 3 + 1] == point || corners[triangle * 3 + 2] == point;

    /// <summary>Returns the place of a triangle's corner, as if one point had moved; -1 for none.</summary>
    private Vector3 Corner(int triangle, int corner, int moved, Vector3 to) =>
        corners[triangle * 3 + corner] == moved ? to : places[corners[triangle * 3 + corner]];

    /// <summary>Returns the normal of a triangle, as long as twice its area.</summary>
    private Vector3 AreaNormal(int triangle, int moved, Vector3 to)
    {
        var a = Corner(triangle, 0, moved, to);
        return Vector3.Cross(Corner(triangle, 1, moved, to) - a, Corner(triangle, 2, moved, to) - a);
    }

    private float LongestSquared(int triangle, int moved, Vector3 to)
    {
        Vector3 a = Corner(triangle, 0, moved, to), b = Corner(triangle, 1, moved, to), c = Corner(triangle, 2, moved, to);
        return MathF.Max(Vector3.DistanceSquared(a, b), MathF.Max(Vector3.DistanceSquared(b, c), Vector3.DistanceSquared(c, a)));
    }

    private Solid Result()
    {
        var mesh = new Solid();
        var newIndices = new int[places.Length];
        Array.Fill(newIndices, -1);
        for (var i = 0; i < corners.Length; i += 3)
        {
            if (corners[i] < 0) continue;
            for (var corner = i; corner < i + 3; corner++)
            {
                ref var newIndex = ref newIndices[corners[corner]];
                if (newIndex < 0) newIndex = mesh.Point(places[corners[corner]]);
                mesh.Corners.Add(newIndex);
            }
        }
        return mesh;
    }
}
