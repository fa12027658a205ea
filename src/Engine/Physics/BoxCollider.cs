using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>A box that turns and grows with its object.</summary>
public sealed class BoxCollider : Collider
{
    private Vector3 centre, size = Vector3.One;

    /// <summary>The box in the world, as <see cref="ComputeShape"/> last found it.</summary>
    private BoxShape box;

    /// <summary>Centre of the box, relative to the object.</summary>
    public Vector3 Centre
    {
        get => centre;
        set
        {
            centre = value;
            MarkChanged();
        }
    }

    /// <summary>Size from side to side; grows with the object.</summary>
    public Vector3 Size
    {
        get => size;
        set
        {
            size = value;
            MarkChanged();
        }
    }

    internal override bool Meets(
        in Probe probe, Vector3 direction, float length, bool fromInside, out float distance, out Gap gap) =>
        Shapes.Cast(box, probe.At(probe.Centre - Place), direction, length, fromInside, out distance, out gap);

    internal override bool Touches(in Probe probe, out Gap gap)
    {
        gap = box.Near(probe.Centre - Place, probe.Half);
        return gap.Distance <= probe.Radius;
    }

    internal override Vector3 FaceAt(Vector3 point, Vector3 up) => box.FaceAt(point - Place, up);

    /// <summary>Returns the thickest capsule that fits along the longest side.</summary>
    internal override Probe AsProbe()
    {
        UpdateShape();
        var half = box.Half;
        var axis = half.X > half.Y ? half.X > half.Z ? 0 : 2 : half.Y > half.Z ? 1 : 2;
        var radius = MathF.Min(half[(axis + 1) % 3], half[(axis + 2) % 3]);
        var along = Vector3.Zero;
        along[axis] = half[axis] - radius;
        return new(Place, Vector3.Transform(along, box.Rotation), radius);
    }

    private protected override (Vector3 Place, Bounds Bounds) ComputeShape(Transform at)
    {
        box = new(at.Rotation, Vector3.Abs(size * at.Scale) / 2);
        var place = at.PointToWorld(centre);
        var turned = Matrix4x4.CreateFromQuaternion(box.Rotation);
        turned.Translation = place;
        return (place, new Bounds(-box.Half, box.Half).Transformed(turned));
    }
}
