namespace Harness.Match;

/// <summary>Warriors who were inside a tower when it was last looked at.</summary>
public sealed record HarnessStrongholdOccupancyRecord(
    string StrongholdId, int Level, IReadOnlyList<HarnessContributionCount> Contributions);
