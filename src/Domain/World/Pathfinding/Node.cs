using System.Numerics;

namespace Domain.World.Pathfinding;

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
