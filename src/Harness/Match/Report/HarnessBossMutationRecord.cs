namespace Harness.Match;

/// <summary>What a boss was born with.</summary>
public sealed record HarnessBossMutationRecord(string EntityId, string Name, string Description);
