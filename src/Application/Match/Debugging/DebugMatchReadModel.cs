/*
 * Carries the wave, the resources and the number of living enemies, refusing negative values. A
 * default value skips the constructor, but its zeros would pass the same checks.
 */
namespace Application.Match.Debugging;

/// <summary>What the developer's panel shows.</summary>
public readonly record struct DebugMatchReadModel
{
    public DebugMatchReadModel(int currentWave, long resources, int aliveEnemies)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(currentWave);
        ArgumentOutOfRangeException.ThrowIfNegative(resources);
        ArgumentOutOfRangeException.ThrowIfNegative(aliveEnemies);
        (CurrentWave, Resources, AliveEnemies) = (currentWave, resources, aliveEnemies);
    }

    public int CurrentWave { get; }

    public long Resources { get; }

    public int AliveEnemies { get; }
}
