namespace Battlefield.Match.Waves;

/// <summary>A wave as it was written for its number. Those between two written ones are mixed from both.</summary>
public sealed record WaveConfig
{
    public int Index { get; init; }

    public IReadOnlyList<EnemyTypeConfig> EnemyTypes { get; init; } = [];

    public EnemyTypeConfig? Boss { get; init; }

    /// <summary>A boss comes with every wave whose number this divides; -1 means every wave.</summary>
    public int BossSpawnInterval { get; init; } = 20;

    public int TotalEnemies => EnemyTypes.Sum(static group => group.Count);

    /// <summary>Whether the wave of this number is a boss instead of these foes.</summary>
    public bool BringsBoss(int wave, int minWaveForBoss) =>
        Boss is not null && wave > minWaveForBoss && (BossSpawnInterval == 0 ? wave == 0 : wave % BossSpawnInterval == 0);
}
