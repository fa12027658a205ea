namespace Battlefield.Match.Waves;

/// <summary>What one camp sends, when, and in which order its foes leave the gate.</summary>
public sealed record SpawnerSettings
{
    /// <summary>In ascending order. The last one's number says how many waves are sent.</summary>
    public required IReadOnlyList<WaveConfig> Waves { get; init; }

    /// <summary>How far apart foes of a wave stand: rows, then columns.</summary>
    public Vector2 Offset { get; init; }

    /// <summary>Seconds between two handfuls of foes that leave.</summary>
    public float SpawnSpread { get; init; } = .01f;

    public int MinWaveForBoss { get; init; }

    /// <summary>Seconds before the first wave.</summary>
    public float GracePeriod { get; init; } = 30;

    public float SpawnInterval { get; init; } = 60;

    public float AlarmSpawnIntervalMultiplier { get; init; } = .5f;

    public int AlarmWaveIndexOffset { get; init; } = 1;

    /// <summary>Whether a battle can be won without its waves as long as nothing has woken it.</summary>
    public bool OptionalUntilActivated { get; init; }
}
