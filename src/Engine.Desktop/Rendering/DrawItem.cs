using System.Runtime.CompilerServices;
using Engine.Graphics;

namespace Engine.Desktop.Rendering;

/// <summary>One part of one thing in a picture.</summary>
internal struct DrawItem
{
    public Renderer Thing;
    public Material Material;
    public int Part;
    public int Queue;

    /// <summary>From the eye; for what lies flat, its height.</summary>
    public float Distance;
    public bool IsFlat;

    /// <summary>How many equal ones are drawn in one go, and where their placements begin.</summary>
    public int Copies, FirstCopy;

    /// <summary>The joints of something that was built for this picture.</summary>
    public int FirstIndex, IndexCount;

    /// <summary>Whether the next one was also built for this picture, right after it, and looks the same.</summary>
    public readonly bool IsFollowedBy(in DrawItem next) =>
        next.FirstIndex == FirstIndex + IndexCount && ReferenceEquals(next.Material, Material)
        && !Thing.HasValues && !next.Thing.HasValues;

    /// <summary>What hides most goes first.</summary>
    public static readonly Comparison<DrawItem> NearFirst = static (a, b) =>
        a.Queue != b.Queue ? a.Queue.CompareTo(b.Queue)
        : a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance)
        : Age(a, b);

    /// <summary>
    /// What lies flat on the ground goes before all that stands, from the lowest up, whatever way the eye turns; the rest from
    /// far to near. Equal ones keep the order in which they were made.
    /// </summary>
    public static readonly Comparison<DrawItem> FarFirst = static (a, b) =>
        a.Queue != b.Queue ? a.Queue.CompareTo(b.Queue)
        : a.Thing.SortingLayer != b.Thing.SortingLayer ? a.Thing.SortingLayer.CompareTo(b.Thing.SortingLayer)
        : a.Thing.SortingOrder != b.Thing.SortingOrder ? a.Thing.SortingOrder.CompareTo(b.Thing.SortingOrder)
        : a.IsFlat != b.IsFlat ? b.IsFlat.CompareTo(a.IsFlat)
        : a.Distance != b.Distance ? a.IsFlat ? a.Distance.CompareTo(b.Distance) : b.Distance.CompareTo(a.Distance)
        : Age(a, b);

    /// <summary>Brings together what can be drawn in one go.</summary>
    public static readonly Comparison<DrawItem> Alike = static (a, b) =>
    {
        var (one, other) = ((MeshRenderer)a.Thing, (MeshRenderer)b.Thing);
        return !ReferenceEquals(a.Material, b.Material) ? Compare(a.Material, b.Material)
            : !ReferenceEquals(one.Mesh, other.Mesh) ? Compare(one.Mesh!, other.Mesh!)
            : a.Part != b.Part ? a.Part.CompareTo(b.Part)
            : Age(a, b);
    };

    private static int Age(in DrawItem a, in DrawItem b) =>
        a.Thing.Id != b.Thing.Id ? a.Thing.Id.CompareTo(b.Thing.Id) : a.Part.CompareTo(b.Part);

    private static int Compare(object a, object b) =>
        RuntimeHelpers.GetHashCode(a).CompareTo(RuntimeHelpers.GetHashCode(b));
}
