namespace Domain.Economy.Rewards;

/// <summary>What a kill pays, in whole units.</summary>
public static class KillRewardPolicy
{
    public static long Calculate(double authoredReward, double multiplier)
    {
        Require.NotNegative(authoredReward);
        Require.NotNegative(multiplier);
        return (long)(authoredReward * multiplier);
    }
}
