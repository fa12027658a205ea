namespace Domain.Forces;

/// <summary>Counts the waves of which nobody is left.</summary>
public sealed class CompletedWaveTracker
{
    private readonly HashSet<int> started = [];
    private readonly Dictionary<int, int> remaining = [];

    public int Completed { get; private set; }

    /// <summary>Starts a wave. One without foes never counts as completed.</summary>
    public void Begin(int wave, int enemies)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(wave, 1);
        ArgumentOutOfRangeException.ThrowIfNegative(enemies);
        if (!started.Add(wave)) throw new InvalidOperationException("Wave already started.");
        if (enemies > 0) remaining[wave] = enemies;
    }

    /// <summary>Takes one foe off his wave.</summary>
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

    /// <summary>Gives up the waves that still have foes: they will never count.</summary>
    public void AbandonIncomplete() => remaining.Clear();
}
