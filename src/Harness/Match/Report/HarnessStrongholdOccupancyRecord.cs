namespace Harness.Match;

/// <summary>Who was inside a tower when it was last seen.</summary>
public sealed record HarnessStrongholdOccupancyRecord(
    string StrongholdId, int Level, IReadOnlyList<HarnessContributionCount> Contributions);
