namespace Harness.Match;

/// <summary>The mutation with which a boss appeared.</summary>
public sealed record HarnessBossMutationRecord(string EntityId, string Name, string Description);
