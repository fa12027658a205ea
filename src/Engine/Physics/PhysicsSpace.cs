using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>All colliders that can touch each other.</summary>
public sealed partial class PhysicsSpace
{
    private readonly Boxes boxes = new();
    private readonly List<Collider?> members = [];
    private readonly List<Collider> movedColliders = [];
    private int[] foundRows = [];
    private int emptyRows;

    private PhysicsSpace() { }

    static PhysicsSpace() => Stages.Physics = static () => Main.Step(Clock.FixedDelta);

    public static PhysicsSpace Main { get; } = new();

    /// <summary>In metres per second, every second.</summary>
    public Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>The direction against gravity.</summary>
    public Vector3 Up => Gravity == Vector3.Zero ? Vector3.UnitY : -Vector3.Normalize(Gravity);

    /// <summary>Adds a collider. Searches find colliders in the order in which they were switched on.</summary>
    internal void Add(Collider collider)
    {
        // Closing the gaps moves all rows, so it waits until many are empty.
        if (emptyRows > 64 && emptyRows > members.Count / 2) CloseGaps();
        collider.Row = members.Count;
        members.Add(collider);
        boxes[collider.Row] = default;
        movedColliders.Add(collider);
    }

    internal void Remove(Collider collider)
    {
        members[collider.Row] = null;
        boxes[collider.Row] = default;
        collider.Row = -1;
        emptyRows++;
    }

    internal void MarkMoved(Collider collider) => movedColliders.Add(collider);

    internal void Place(Collider collider, in Bounds bounds) => boxes[collider.Row] = bounds;

    /// <summary>Returns the rows of all colliders whose boxes overlap the area now. Valid until the next call.</summary>
    private ReadOnlySpan<int> Near(in Bounds area)
    {
        UpdateMovedColliders();
        var count = boxes.Find(area, ref foundRows);
        return foundRows.AsSpan(0, count);
    }

    /// <summary>Returns the rows of all colliders whose boxes a moving probe meets. Valid until the next call.</summary>
    private ReadOnlySpan<int> OnWay(in Probe probe, Vector3 direction, float length)
    {
        UpdateMovedColliders();
        var count = boxes.Find(Sweep.Of(probe, direction, length), ref foundRows);
        return foundRows.AsSpan(0, count);
    }

    private void UpdateMovedColliders()
    {
        foreach (var collider in movedColliders)
            if (collider.Row >= 0) collider.UpdateShape();
        movedColliders.Clear();
    }

    private void CloseGaps()
    {
        emptyRows = 0;
        members.RemoveAll(static member => member is null);
        boxes.Clear();
        for (var row = 0; row < members.Count; row++)
        {
            members[row]!.Row = row;
            boxes[row] = members[row]!.Bounds;
        }
    }
}
