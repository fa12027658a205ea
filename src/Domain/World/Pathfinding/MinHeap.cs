using System.Diagnostics.CodeAnalysis;

namespace Domain.World.Pathfinding;

/// <summary>
/// Gives back its nodes by their weight, the lightest first and equal ones in the order in which they came. A node waits under
/// the weight that it had when it came.
/// </summary>
public sealed class MinHeap<T> where T : INode
{
    private readonly SortedDictionary<float, Queue<T>> queue = [];

    public bool IsEmpty() => queue.Count == 0;

    public void Insert(T node)
    {
        var weight = node.Weight;
        if (!queue.TryGetValue(weight, out var equals)) queue[weight] = equals = [];
        equals.Enqueue(node);
    }

    /// <summary>The lightest node, or nothing when there is none.</summary>
    [return: MaybeNull]
    public T Extract()
    {
        if (IsEmpty()) return default;
        var (weight, equals) = queue.First();
        var node = equals.Dequeue();
        if (equals.Count == 0) queue.Remove(weight);
        return node;
    }
}
