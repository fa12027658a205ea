namespace Domain.World.Pathfinding;

/// <summary>What the rest of the way may cost. The path is the shortest one as long as this is never too much.</summary>
public delegate float HeuristicFunction(Node current, Node goal);
