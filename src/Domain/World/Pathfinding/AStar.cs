using System.Numerics;

namespace Domain.World.Pathfinding;

/// <summary>Finds the shortest path between two nodes.</summary>
public sealed class AStar(MetricFunction metric, HeuristicFunction heuristic)
{
    /// <summary>Returns the path from start to end, or the end alone when there is none.</summary>
    public IReadOnlyList<Node> FindShortestPath(IEnumerable<Node> nodes, Node start, Node end)
    {
        foreach (var node in nodes) node.ResetNode();
        List<Node> path = [];
        for (var node = Execute(start, end); node is not null; node = node.ParentNode) path.Add(node);
        path.Reverse();
        return path;
    }

    /// <summary>
    /// Searches for the end, and returns it with the path in its <see cref="Node.ParentNode"/>. The nodes must have been reset.
    /// </summary>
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

        // A node that is reached on a better path is queued once more, under its new weight.
        void Reach(Node node, float weight, Node? parent)
        {
            (node.Weight, node.TotalWeight) = (weight, weight + heuristic(node, end));
            (node.ParentNode, node.IsVisited) = (parent, true);
            queue.Insert(new(node, node.TotalWeight));
        }
    }

    private readonly record struct Visit(Node Node, float Weight) : INode;
}

/// <summary>Returns the cost of the step between two neighbours, which is never negative.</summary>
public delegate float MetricFunction(Node first, Node second);

/// <summary>Estimates the cost of the rest of the path. The path found is the shortest one as long as no estimate is too high.</summary>
public delegate float HeuristicFunction(Node current, Node goal);

/// <summary>An element of a <see cref="MinHeap{T}"/>.</summary>
public interface INode
{
    float Weight { get; }
}

/// <summary>A point that paths lead over. The code that creates nodes links neighbours and sets positions.</summary>
public sealed class Node : INode
{
    private readonly List<Node> neighbourNodes = [];

    /// <summary>Cost of the best known path from the start.</summary>
    public float Weight { get; internal set; } = float.MaxValue;

    /// <summary>The <see cref="Weight"/> plus the estimated cost of the rest of the path.</summary>
    public float TotalWeight { get; internal set; } = float.MaxValue;

    /// <summary>Previous node on the best known path.</summary>
    public Node? ParentNode { get; internal set; }

    public bool IsWalkable { get; set; } = true;

    /// <summary>Whether the last search has reached the node.</summary>
    public bool IsVisited { get; internal set; }

    public Vector2 Position { get; set; }

    public int I { get; set; }

    public int J { get; set; }

    public IEnumerable<Node> GetNeighbourNode() => neighbourNodes;

    public void AddNeighbourNode(Node node) => neighbourNodes.Add(node);

    /// <summary>Clears the results of the last search.</summary>
    public void ResetNode() =>
        (ParentNode, IsVisited, Weight, TotalWeight) = (null, false, float.MaxValue, float.MaxValue);
}
