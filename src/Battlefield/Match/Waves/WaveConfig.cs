namespace Battlefield.Match.Waves;

/// <summary>A wave as it was written for its number. Waves between two written ones are mixed from both.</summary>
public sealed record WaveConfig
{
    /// <summary>Number of the wave in the schedule.</summary>
    public int Index { get; init; }

    public IReadOnlyList<EnemyTypeConfig> EnemyTypes { get; init; } = [];

    public EnemyTypeConfig? Boss { get; init; }

    /// <summary>Waves whose number can be divided by this bring a boss; -1 means every wave.</summary>
    public int BossSpawnInterval { get; init; } = 20;

    public int TotalEnemies => EnemyTypes.Sum(static group => group.Count);

    /// <summary>Whether the wave with a number is a boss instead of these foes.</summary>
    public bool BringsBoss(int wave, int minWaveForBoss) =>
        Boss is not null && wave > minWaveForBoss && (BossSpawnInterval == 0 ? wave == 0 : wave % BossSpawnInterval == 0);
}
