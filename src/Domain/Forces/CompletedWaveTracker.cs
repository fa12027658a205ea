namespace Domain.Forces;

/// <summary>Counts the waves whose foes have all fallen.</summary>
public sealed class CompletedWaveTracker
{
    private readonly HashSet<int> started = [];
    private readonly Dictionary<int, int> remaining = [];

    public int Completed { get; private set; }

    /// <summary>Starts a wave. A wave without foes never counts as completed.</summary>
    public void Begin(int wave, int enemies)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(wave, 1);
        ArgumentOutOfRangeException.ThrowIfNegative(enemies);
        if (!started.Add(wave)) throw new InvalidOperationException("Wave already started.");
        if (enemies > 0) remaining[wave] = enemies;
    }

    /// <summary>Counts one foe of a wave as defeated.</summary>
    public void Defeated(int wave)
    {
        if (!remaining.TryGetValue(wave, out var left)) return;
        if (left > 1)
        {
            remaining[wave] = left - 1;
            return;
        }
        remaining.Remove(wave);
        Completed++;
    }

    /// <summary>Forgets the waves that still have foes, so they never count as completed.</summary>
    public void AbandonIncomplete() => remaining.Clear();
}
