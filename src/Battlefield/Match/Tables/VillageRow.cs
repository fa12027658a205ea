namespace Battlefield.Match.Tables;

/// <summary>What a village starts with on a map.</summary>
public sealed record VillageRow(double CurrentResources, float ResourceGainPerSecond, float KillRewardMultiplier, float Health);
