namespace Domain.World.Pathfinding;

/// <summary>What the step between two neighbours costs. It is never negative.</summary>
public delegate float MetricFunction(Node first, Node second);
