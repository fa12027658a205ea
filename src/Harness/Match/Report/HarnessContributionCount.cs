namespace Harness.Match;

/// <summary>How many of a trade are inside, and how many there is room for.</summary>
public sealed record HarnessContributionCount(string UnitId, int Accepted, int Required);
