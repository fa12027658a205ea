namespace Domain.Economy.Rewards;

/// <summary>Points that a boss is worth: 1 at the final wave, 10 at fifty waves past it, and growing ever more slowly from there.</summary>
public static class EndlessBossRewardPolicy
{
    /// <summary>Keeps a sum that should be whole from being rounded down to the number below.</summary>
    private const double RoundingError = 1e-9;

    public static int Points(int waveIndex, int finalWaveIndex)
    {
        var wavesPastFinal = Math.Max(0, (double)waveIndex - finalWaveIndex);
        // Nine more points over the first 50 waves, then ten over the next 100, ten over the 200 after them, and so on.
        var points = wavesPastFinal <= 50 ? 1 + wavesPastFinal * 9 / 50 : 10 + 10 * Math.Log2(1 + (wavesPastFinal - 50) / 100);
        return (int)Math.Floor(points + RoundingError);
    }
}
