using System.Runtime.CompilerServices;
using Engine.Graphics;

namespace Engine.Desktop.Rendering;

/// <summary>One part of one thing to be drawn in a picture.</summary>
internal struct DrawItem
{
    public Renderer Thing;
    public Material Material;
    public int Part;
    public int Queue;

    /// <summary>Metres from the eye; for a flat thing, its height in metres.</summary>
    public float Distance;
    public bool IsFlat;

    /// <summary>Number of equal things drawn in one call, and the index of their first placement.</summary>
    public int Copies, FirstCopy;

    /// <summary>Whether its shader reads placements from the list of copies.</summary>
    public bool IsInstanced;

    /// <summary>Range of the indices of a shape that was built for this picture.</summary>
    public int FirstIndex, IndexCount;

    /// <summary>Whether the next item was also built for this picture, right after this one, and looks the same.</summary>
    public readonly bool IsFollowedBy(in DrawItem next) =>
        next.FirstIndex == FirstIndex + IndexCount && ReferenceEquals(next.Material, Material)
        && !Thing.HasValues && !next.Thing.HasValues;

    /// <summary>Sorts near things first, since they hide most.</summary>
    public static readonly Comparison<DrawItem> NearFirst = static (a, b) =>
        a.Queue != b.Queue ? a.Queue.CompareTo(b.Queue)
        : a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance)
        : CompareAge(a, b);

    /// <summary>
    /// Sorts flat things on the ground before all that stand, from the lowest up, whichever way the camera looks; the rest from far to
    /// near. Equal ones keep the order in which they were made.
    /// </summary>
    public static readonly Comparison<DrawItem> FarFirst = static (a, b) =>
        a.Queue != b.Queue ? a.Queue.CompareTo(b.Queue)
        : a.Thing.SortingLayer != b.Thing.SortingLayer ? a.Thing.SortingLayer.CompareTo(b.Thing.SortingLayer)
        : a.Thing.SortingOrder != b.Thing.SortingOrder ? a.Thing.SortingOrder.CompareTo(b.Thing.SortingOrder)
        : a.IsFlat != b.IsFlat ? b.IsFlat.CompareTo(a.IsFlat)
        : a.Distance != b.Distance ? a.IsFlat ? a.Distance.CompareTo(b.Distance) : b.Distance.CompareTo(a.Distance)
        : CompareAge(a, b);

    /// <summary>Sorts items together that can be drawn in one call.</summary>
    public static readonly Comparison<DrawItem> Alike = static (a, b) =>
    {
        var (first, second) = ((MeshRenderer)a.Thing, (MeshRenderer)b.Thing);
        return !ReferenceEquals(a.Material, b.Material) ? Compare(a.Material, b.Material)
            : !ReferenceEquals(first.Mesh, second.Mesh) ? Compare(first.Mesh!, second.Mesh!)
            : a.Part != b.Part ? a.Part.CompareTo(b.Part)
            : CompareAge(a, b);
    };

    private static int CompareAge(in DrawItem a, in DrawItem b) =>
        a.Thing.Id != b.Thing.Id ? a.Thing.Id.CompareTo(b.Thing.Id) : a.Part.CompareTo(b.Part);

    private static int Compare(object a, object b) =>
        RuntimeHelpers.GetHashCode(a).CompareTo(RuntimeHelpers.GetHashCode(b));
}
