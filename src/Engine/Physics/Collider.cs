using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>A shape that can be touched. It goes where its object goes, which every search and movement sees at once.</summary>
public abstract class Collider : Component
{
    private readonly Action<Transform> moved;
    private List<Collider>? ignored;
    private Bounds bounds;
    private bool stale = true;

    protected Collider() => moved = _ => Disturb();

    /// <summary>A trigger stops nobody but tells who comes in.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>The box around it in the world, also while it is switched off.</summary>
    public Bounds Bounds
    {
        get
        {
            Settle();
            return bounds;
        }
    }

    /// <summary>What the shape's points are counted from.</summary>
    internal Vector3 Place { get; private set; }

    /// <summary>The row in its space, or -1 while it is switched off.</summary>
    internal int Row { get; set; } = -1;

    internal Space Space => Space.Main;

    /// <summary>The point on or in it that is nearest to another one.</summary>
    public Vector3 Closest(Vector3 point)
    {
        Settle();
        return Touches(new(point, default, float.PositiveInfinity), out var gap) && gap.Distance > 0 ? Place + gap.Point : point;
    }

    public bool Ignores(Collider other) => ignored?.Contains(other) ?? false;

    /// <summary>Lets two colliders pass through each other, or no longer.</summary>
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

    /// <summary>Brings the shape to where the object is now.</summary>
    internal void Settle()
    {
        // Only who is switched on hears when the object moves.
        if (!stale && Row >= 0) return;
        stale = false;
        (Place, bounds) = Shape(Transform);
        if (Row >= 0) Space.Place(this, bounds);
    }

    /// <summary>Where a moving probe meets it first.</summary>
    /// <param name="fromInside">Whether it also meets what it touches already, as long as it moves further in.</param>
    internal abstract bool Meets(
        in Probe probe, Vector3 direction, float length, bool fromInside, out float distance, out Gap gap);

    internal abstract bool Touches(in Probe probe, out Gap gap);

    /// <summary>How the surface itself lies at one of its points; at an edge, the side that looks up the most.</summary>
    internal abstract Vector3 FaceAt(Vector3 point, Vector3 up);

    /// <summary>What stands for this collider when it is held against others.</summary>
    internal abstract Probe AsProbe();

    /// <summary>Works out the shape in the world: the place that it counts from and the box around it.</summary>
    private protected abstract (Vector3 Place, Bounds Bounds) Shape(Transform at);

    /// <summary>To be called when the shape changed or moved.</summary>
    private protected void Disturb()
    {
        if (stale) return;
        stale = true;
        if (Row >= 0) Space.Disturbed(this);
    }

    protected override void OnEnable()
    {
        Transform.Moved += moved;
        stale = true;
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
