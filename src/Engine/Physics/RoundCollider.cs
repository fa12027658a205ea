using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>A collider that consists of everything within a radius of a line.</summary>
public abstract class RoundCollider : Collider
{
    private Vector3 centre;
    private float radius = .5f;

    private protected RoundCollider() { }

    /// <summary>The line's middle, relative to the object.</summary>
    public Vector3 Centre
    {
        get => centre;
        set
        {
            centre = value;
            MarkChanged();
        }
    }

    /// <summary>Radius around the line; grows with the object.</summary>
    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            MarkChanged();
        }
    }

    /// <summary>The shape in the world, as <see cref="ComputeShape"/> last found it.</summary>
    private protected RoundShape Round { get; private set; }

    internal override bool Meets(
        in Probe probe, Vector3 direction, float length, bool fromInside, out float distance, out Gap gap) =>
        Shapes.Cast(Round, probe.At(probe.Centre - Place), direction, length, fromInside, out distance, out gap);

    internal override bool Touches(in Probe probe, out Gap gap)
    {
        gap = Round.Near(probe.Centre - Place, probe.Half);
        return gap.Distance <= probe.Radius;
    }

    internal override Vector3 FaceAt(Vector3 point, Vector3 up) => Round.Near(point - Place, default).Normal;

    internal override Probe AsProbe()
    {
        UpdateShape();
        return new(Place, Round.Half, Round.Radius);
    }

    private protected override (Vector3 Place, Bounds Bounds) ComputeShape(Transform at)
    {
        Round = Measure(at);
        var place = at.PointToWorld(centre);
        return (place, new Probe(place, Round.Half, Round.Radius).Bounds);
    }

    /// <summary>Returns the shape in the world, around its own middle.</summary>
    private protected abstract RoundShape Measure(Transform at);
}
