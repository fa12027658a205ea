namespace Battlefield.Match.Waves;

/// <summary>One foe who waits for his turn to leave the camp.</summary>
/// <param name="Position">Seen from the camp.</param>
/// <param name="Wave">The wave that he counts for, 0 for none.</param>
/// <param name="LootMetaPoints">What the loot of a boss is worth.</param>
/// <param name="Run">Which run of the schedule sent him; a pause ends a run.</param>
public readonly record struct SpawnInfo(Vector3 Position, EnemyTypeConfig EnemyType, int Wave, int LootMetaPoints, int Run);
