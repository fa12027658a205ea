namespace Harness.Match;

/// <summary>Number of warriors of one trade inside a stronghold, and number that it has room for.</summary>
public sealed record HarnessContributionCount(string UnitId, int Accepted, int Required);
