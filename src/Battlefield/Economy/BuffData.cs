namespace Battlefield.Economy;

/// <summary>Something that makes a side stronger for a while. Multipliers that aren't named leave things as they are.</summary>
public sealed record BuffData(string Name, int BaseCost, float CostIncreaseMultiplier = 1.5f)
{
    /// <summary>In seconds.</summary>
    public float Duration { get; init; } = 60;

    public float DamageMultiplier { get; init; } = 1;

    public float SpeedMultiplier { get; init; } = 1;

    public float AttackSpeedMultiplier { get; init; } = 1;

    public float ArmorMultiplier { get; init; } = 1;

    public float HealthMultiplier { get; init; } = 1;

    public float TowerDamageMultiplier { get; init; } = 1;

    public float TowerRangeMultiplier { get; init; } = 1;

    public float TowerAttackSpeedMultiplier { get; init; } = 1;

    public float TowerHealthMultiplier { get; init; } = 1;

    public float IncomeMultiplier { get; init; } = 1;

    public float KillRewardMultiplier { get; init; } = 1;

    public Sprite? Icon { get; init; }

    public bool IsTowerBuff =>
        (TowerDamageMultiplier, TowerRangeMultiplier, TowerAttackSpeedMultiplier, TowerHealthMultiplier) != (1, 1, 1, 1);

    public bool IsEconomyBuff => (IncomeMultiplier, KillRewardMultiplier) != (1, 1);

    /// <summary>The price after so many purchases; it stops at the largest number that there is.</summary>
    public long GetCurrentCost(int purchaseCount)
    {
        var price = Math.Pow(CostIncreaseMultiplier, purchaseCount) * BaseCost;
        return price >= long.MaxValue ? long.MaxValue : (long)Math.Round(price, MidpointRounding.AwayFromZero);
    }
}
