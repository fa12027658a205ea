using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>
/// The triangles of a mesh, solid only from their front: things that come from behind pass through. For ground and other things that
/// seldom move.
/// </summary>
public sealed class MeshCollider : Collider
{
    private readonly TriangleNet net = new();
    private Mesh? mesh;

    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            MarkChanged();
        }
    }

    internal override bool Meets(
        in Probe probe, Vector3 direction, float length, bool fromInside, out float distance, out Gap gap)
    {
        (distance, gap) = (length, default);
        var from = probe.At(probe.Centre - Place);
        var isRay = probe.Radius == 0 && probe.Half == Vector3.Zero;
        var met = false;
        foreach (var row in net.OnWay(Sweep.Of(from, direction, length)))
        {
            ref readonly var triangle = ref net[row];
            if (Vector3.Dot(triangle.Face, direction) >= 0) continue;
            float until;
            Gap touched;
            if (isRay)
            {
                if (!triangle.Meets(from.Centre, direction, distance, out until)) continue;
                touched = new(0, triangle.Face, from.Centre + direction * until);
            }
            else
            {
                if (!fromInside && triangle.Near(from.Centre, from.Half).Distance <= from.Radius) return false;
                if (!Shapes.Cast(triangle, from, direction, distance, fromInside, out until, out touched)) continue;
                if (probe.Radius == 0) touched = touched with { Normal = triangle.Face };
            }
            (distance, gap, met) = (until, touched, true);
        }
        return met;
    }

    internal override bool Touches(in Probe probe, out Gap gap)
    {
        var from = probe.At(probe.Centre - Place);
        gap = new(float.PositiveInfinity, default, default);
        foreach (var row in net.Near(from.Bounds))
        {
            ref readonly var triangle = ref net[row];
            var ownGap = triangle.Near(from.Centre, from.Half);
            if (ownGap.Distance > from.Radius) continue;
            // A body that sank in leaves by the front.
            if (ownGap.Distance == 0 || ownGap.Normal == -triangle.Face)
            {
                var depth = MathF.Min(triangle.Height(from.Centre + from.Half), triangle.Height(from.Centre - from.Half));
                ownGap = ownGap with { Distance = depth, Normal = triangle.Face };
            }
            if (ownGap.Distance < gap.Distance) gap = ownGap;
        }
        return gap.Distance <= probe.Radius;
    }

    internal override Vector3 FaceAt(Vector3 point, Vector3 up)
    {
        // Half a centimetre is allowed for rounding.
        Probe spot = new(point - Place, default, .005f);
        var best = -up;
        foreach (var row in net.Near(spot.Bounds))
        {
            ref readonly var triangle = ref net[row];
            if (Vector3.Dot(triangle.Face, up) > Vector3.Dot(best, up)
                && triangle.Near(spot.Centre, default).Distance <= spot.Radius)
                best = triangle.Face;
        }
        return best;
    }

    /// <summary>Returns the ball around the mesh.</summary>
    internal override Probe AsProbe() => new(Bounds.Centre, default, Bounds.Extents.Length());

    private protected override (Vector3 Place, Bounds Bounds) ComputeShape(Transform at)
    {
        net.Fill([]);
        if (mesh is null) return (at.Position, default);
        var turned = at.ToWorld;
        turned.Translation = Vector3.Zero;
        var mirrored = turned.GetDeterminant() < 0;
        List<TriangleShape> triangles = new(mesh.Parts.Sum(static part => part.Length / 3));
        foreach (var part in mesh.Parts)
            for (var corner = 0; corner + 2 < part.Length; corner += 3)
            {
                Vector3 a = Corner(part[corner]), b = Corner(part[corner + 1]), c = Corner(part[corner + 2]);
                TriangleShape triangle = mirrored ? new(a, c, b) : new(a, b, c);
                if (triangle.Face != Vector3.Zero) triangles.Add(triangle);
            }
        net.Fill([.. triangles]);
        return (at.Position, net.Bounds.IsEmpty ? default : new(net.Bounds.Low + at.Position, net.Bounds.High + at.Position));

        Vector3 Corner(int index) => Vector3.Transform(mesh.Positions[index], turned);
    }
}
