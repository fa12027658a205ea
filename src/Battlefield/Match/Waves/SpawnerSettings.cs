namespace Battlefield.Match.Waves;

/// <summary>What one camp sends and when, and how its foes leave the gate.</summary>
public sealed record SpawnerSettings
{
    /// <summary>The written waves, in ascending order. The number of the last one says how many waves are sent.</summary>
    public required IReadOnlyList<WaveConfig> Waves { get; init; }

    /// <summary>Metres between the foes of a wave: between rows, then between columns.</summary>
    public Vector2 Offset { get; init; }

    /// <summary>Seconds between two groups of foes that leave the camp.</summary>
    public float SpawnSpread { get; init; } = .01f;

    /// <summary>Number of the last wave that can't be a boss.</summary>
    public int MinWaveForBoss { get; init; }

    /// <summary>Seconds before the first wave.</summary>
    public float GracePeriod { get; init; } = 30;

    /// <summary>Seconds from one wave to the next.</summary>
    public float SpawnInterval { get; init; } = 60;

    /// <summary>Factor on that interval while the camp is alarmed.</summary>
    public float AlarmSpawnIntervalMultiplier { get; init; } = .5f;

    /// <summary>Number of waves by which the foes of an alarmed camp are ahead of its schedule, and so stronger.</summary>
    public int AlarmWaveIndexOffset { get; init; } = 1;

    /// <summary>Whether the camp sends only its written waves even if it is alarmed. Otherwise an alarm makes them endless.</summary>
    public bool StopsAfterLastWave { get; init; }

    /// <summary>Whether a battle can be won without beating the camp's waves, as long as it hasn't been woken.</summary>
    public bool OptionalUntilActivated { get; init; }
}
