namespace Domain.Economy.Rewards;

/// <summary>Calculates the reward for a kill, in whole units.</summary>
public static class KillRewardPolicy
{
    public static long Calculate(double authoredReward, double multiplier)
    {
        Require.NotNegative(authoredReward);
        Require.NotNegative(multiplier);
        return (long)(authoredReward * multiplier);
    }
}
