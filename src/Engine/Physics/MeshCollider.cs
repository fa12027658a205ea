using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>
/// The triangles of a mesh, solid seen from their front: what comes from behind passes through. For ground and other things
/// that seldom move.
/// </summary>
public sealed class MeshCollider : Collider
{
    private static int[] near = [];
    private readonly Boxes boxes = new();
    private TriangleShape[] triangles = [];
    private Mesh? mesh;

    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            Disturb();
        }
    }

    internal override bool Meets(
        in Probe probe, Vector3 direction, float length, bool fromInside, out float distance, out Gap gap)
    {
        (distance, gap) = (length, default);
        var from = probe.At(probe.Centre - Place);
        var way = from.Bounds.With(from.At(from.Centre + direction * length).Bounds);
        var met = false;
        for (int i = 0, count = boxes.Find(way, ref near); i < count; i++)
        {
            ref readonly var triangle = ref triangles[near[i]];
            if (Vector3.Dot(triangle.Face, direction) >= 0) continue;
            if (!fromInside && triangle.Near(from.Centre, from.Half).Distance <= from.Radius) return false;
            if (!Shapes.Cast(triangle, from, direction, distance, fromInside, out var until, out var touched)) continue;
            (distance, gap, met) = (until, probe.Radius > 0 ? touched : touched with { Normal = triangle.Face }, true);
        }
        return met;
    }

    internal override bool Touches(in Probe probe, out Gap gap)
    {
        var from = probe.At(probe.Centre - Place);
        gap = new(float.PositiveInfinity, default, default);
        for (int i = 0, count = boxes.Find(from.Bounds, ref near); i < count; i++)
        {
            ref readonly var triangle = ref triangles[near[i]];
            var own = triangle.Near(from.Centre, from.Half);
            if (own.Distance > from.Radius) continue;
            // Whoever sank in leaves by the front.
            if (own.Distance == 0 || own.Normal == -triangle.Face)
            {
                var depth = MathF.Min(triangle.Height(from.Centre + from.Half), triangle.Height(from.Centre - from.Half));
                own = own with { Distance = depth, Normal = triangle.Face };
            }
            if (own.Distance < gap.Distance) gap = own;
        }
        return gap.Distance <= probe.Radius;
    }

    internal override Vector3 FaceAt(Vector3 point, Vector3 up)
    {
        Probe spot = new(point - Place, default, .005f);
        var best = -up;
        for (int i = 0, count = boxes.Find(spot.Bounds, ref near); i < count; i++)
        {
            ref readonly var triangle = ref triangles[near[i]];
            if (Vector3.Dot(triangle.Face, up) > Vector3.Dot(best, up)
                && triangle.Near(spot.Centre, default).Distance <= spot.Radius)
                best = triangle.Face;
        }
        return best;
    }

    /// <summary>The ball around it.</summary>
    internal override Probe AsProbe() => new(Bounds.Centre, default, Bounds.Extents.Length());

    private protected override (Vector3 Place, Bounds Bounds) Shape(Transform at)
    {
        boxes.Clear();
        if (mesh is null) return (at.Position, default);
        var turned = at.ToWorld;
        turned.Translation = Vector3.Zero;
        var mirrored = turned.GetDeterminant() < 0;
        triangles = new TriangleShape[mesh.Parts.Sum(static part => part.Length / 3)];
        Bounds whole = default;
        var row = 0;
        foreach (var part in mesh.Parts)
            for (var corner = 0; corner + 2 < part.Length; corner += 3)
            {
                Vector3 a = Corner(part[corner]), b = Corner(part[corner + 1]), c = Corner(part[corner + 2]);
                triangles[row] = mirrored ? new(a, c, b) : new(a, b, c);
                if (triangles[row].Face == Vector3.Zero) continue;
                boxes[row] = triangles[row].Bounds;
                whole = whole.With(triangles[row++].Bounds);
            }
        return (at.Position, whole.IsEmpty ? default : new(whole.Low + at.Position, whole.High + at.Position));

        Vector3 Corner(int index) => Vector3.Transform(mesh.Positions[index], turned);
    }
}
