using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>A shape that can be touched. It moves with its object, which every search and movement sees at once.</summary>
public abstract class Collider : Component
{
    private readonly Action<Transform> moved;
    private List<Collider>? ignored;
    private Bounds bounds;
    private bool isStale = true;

    protected Collider() => moved = _ => MarkChanged();

    /// <summary>Whether the collider stops nothing, but reports what comes in.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>The box around the collider in the world, also while it is switched off.</summary>
    public Bounds Bounds
    {
        get
        {
            UpdateShape();
            return bounds;
        }
    }

    /// <summary>The place in the world that the shape's points are counted from.</summary>
    internal Vector3 Place { get; private set; }

    /// <summary>The collider's row in its space, or -1 while it is switched off.</summary>
    internal int Row { get; set; } = -1;

    internal PhysicsSpace Space => PhysicsSpace.Main;

    /// <summary>Returns the point on or in the collider that is nearest to another one.</summary>
    public Vector3 Closest(Vector3 point)
    {
        UpdateShape();
        return Touches(new(point, default, float.PositiveInfinity), out var gap) && gap.Distance > 0 ? Place + gap.Point : point;
    }

    public bool Ignores(Collider other) => ignored?.Contains(other) ?? false;

    /// <summary>Sets whether two colliders pass through each other.</summary>
    public void Ignore(Collider other, bool ignore = true)
    {
        if (Ignores(other) == ignore || ReferenceEquals(this, other)) return;
        if (ignore)
        {
            (ignored ??= []).Add(other);
            (other.ignored ??= []).Add(this);
        }
        else
        {
            ignored!.Remove(other);
            other.ignored!.Remove(this);
        }
    }

    /// <summary>
    /// Moves the shape to where the object is now. Searches of the space first do so for every collider that has moved; all other code that
    /// reads the shape must call this itself.
    /// </summary>
    internal void UpdateShape()
    {
        // Only a collider that is switched on is told when its object moves.
        if (!isStale && Row >= 0) return;
        isStale = false;
        (Place, bounds) = ComputeShape(Transform);
        if (Row >= 0) Space.Place(this, bounds);
    }

    /// <summary>Finds where a moving probe meets the collider first.</summary>
    /// <param name="fromInside">Whether a collider that the probe touches already counts, as long as the probe moves further in.</param>
    internal abstract bool Meets(
        in Probe probe, Vector3 direction, float length, bool fromInside, out float distance, out Gap gap);

    internal abstract bool Touches(in Probe probe, out Gap gap);

    /// <summary>
    /// Returns the direction that the surface faces at one of its points; at an edge, that of the side that looks up the most.
    /// </summary>
    internal abstract Vector3 FaceAt(Vector3 point, Vector3 up);

    /// <summary>Returns the probe that stands for this collider when it is compared with others.</summary>
    internal abstract Probe AsProbe();

    /// <summary>
    /// Computes the shape in the world and keeps it for searches. Returns the place that its points are counted from, and the box around it.
    /// </summary>
    private protected abstract (Vector3 Place, Bounds Bounds) ComputeShape(Transform at);

    /// <summary>Call this when the shape has changed or moved.</summary>
    private protected void MarkChanged()
    {
        if (isStale) return;
        isStale = true;
        if (Row >= 0) Space.MarkMoved(this);
    }

    protected override void OnEnable()
    {
        Transform.Moved += moved;
        isStale = true;
        Space.Add(this);
    }

    protected override void OnDisable()
    {
        Transform.Moved -= moved;
        Space.Remove(this);
    }

    protected override void OnDestroy()
    {
        while (ignored is [.., var last]) Ignore(last, false);
    }
}
