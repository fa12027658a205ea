using System.Numerics;

namespace Domain.World.Pathfinding;

/// <summary>Finds the shortest way from node to node.</summary>
public sealed class AStar(MetricFunction metric, HeuristicFunction heuristic)
{
    /// <summary>The way from start to end, or the end alone when there is none.</summary>
    public IReadOnlyList<Node> FindShortestPath(IEnumerable<Node> nodes, Node start, Node end)
    {
        foreach (var node in nodes) node.ResetNode();
        List<Node> path = [];
        for (var node = Execute(start, end); node is not null; node = node.ParentNode) path.Add(node);
        path.Reverse();
        return path;
    }

    /// <summary>Searches from nodes that have been reset, and answers with the end.</summary>
    public Node Execute(Node start, Node end)
    {
        var queue = new MinHeap<Visit>();
        Reach(start, 0, null);
        while (!queue.IsEmpty())
        {
            var node = queue.Extract().Node;
            if (node == end) break;
            foreach (var neighbour in node.GetNeighbourNode().Where(neighbour => neighbour.IsWalkable))
            {
                var weight = node.Weight + metric(neighbour, node);
                if (weight < neighbour.Weight) Reach(neighbour, weight, node);
            }
        }
        return end;

        // A node that is reached on a better way waits once more, under its new weight.
        void Reach(Node node, float weight, Node? parent)
        {
            (node.Weight, node.TotalWeight) = (weight, weight + heuristic(node, end));
            (node.ParentNode, node.IsVisited) = (parent, true);
            queue.Insert(new(node, node.TotalWeight));
        }
    }

    private readonly record struct Visit(Node Node, float Weight) : INode;
}

/// <summary>What the step between two neighbours costs. It is never negative.</summary>
public delegate float MetricFunction(Node first, Node second);

/// <summary>What the rest of the way may cost. The path is the shortest one as long as this is never too much.</summary>
public delegate float HeuristicFunction(Node current, Node goal);

/// <summary>Something that can wait in a <see cref="MinHeap{T}"/>.</summary>
public interface INode
{
    float Weight { get; }
}

/// <summary>A place that paths lead over. Whoever builds a field of them links its neighbours and says where it lies.</summary>
public sealed class Node : INode
{
    private readonly List<Node> neighbourNodes = [];

    /// <summary>What the best known way from the start costs.</summary>
    public float Weight { get; internal set; } = float.MaxValue;

    /// <summary>That, and what the rest of the way is thought to cost.</summary>
    public float TotalWeight { get; internal set; } = float.MaxValue;

    /// <summary>Where the best known way comes from.</summary>
    public Node? ParentNode { get; internal set; }

    public bool IsWalkable { get; set; } = true;

    /// <summary>Whether the search has come this far.</summary>
    public bool IsVisited { get; internal set; }

    public Vector2 Position { get; set; }

    public int I { get; set; }

    public int J { get; set; }

    public IEnumerable<Node> GetNeighbourNode() => neighbourNodes;

    public void AddNeighbourNode(Node node) => neighbourNodes.Add(node);

    /// <summary>Forgets the last search.</summary>
    public void ResetNode() =>
        (ParentNode, IsVisited, Weight, TotalWeight) = (null, false, float.MaxValue, float.MaxValue);
}
