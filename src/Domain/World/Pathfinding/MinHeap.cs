using System.Diagnostics.CodeAnalysis;

namespace Domain.World.Pathfinding;

/// <summary>
/// A queue that returns the lightest node first, and equal ones in the order in which they were added. Each node counts with the weight
/// that it had when it was added.
/// </summary>
public sealed class MinHeap<T> where T : INode
{
    private readonly SortedDictionary<float, Queue<T>> queue = [];

    public bool IsEmpty() => queue.Count == 0;

    public void Insert(T node)
    {
        var weight = node.Weight;
        if (!queue.TryGetValue(weight, out var sameWeight)) queue[weight] = sameWeight = [];
        sameWeight.Enqueue(node);
    }

    /// <summary>Removes and returns the lightest node; null when there is none.</summary>
    [return: MaybeNull]
    public T Extract()
    {
        if (IsEmpty()) return default;
        var (weight, sameWeight) = queue.First();
        var node = sameWeight.Dequeue();
        if (sameWeight.Count == 0) queue.Remove(weight);
        return node;
    }
}
