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
