namespace Domain.Economy.Rewards;

/// <summary>
/// What a boss is worth: one point at the final wave, ten at fifty waves past it, and ever slower from there.
/// </summary>
public static class EndlessBossRewardPolicy
{
    /// <summary>Keeps a sum that should be whole from falling to the number below.</summary>
    private const double RoundingError = 1e-9;

    public static int Points(int waveIndex, int finalWaveIndex)
    {
        var past = Math.Max(0, (double)waveIndex - finalWaveIndex);
        var points = past <= 50 ? 1 + past * 9 / 50 : 10 + 10 * Math.Log2(1 + (past - 50) / 100);
        return (int)Math.Floor(points + RoundingError);
    }
}
