using Domain.Economy.Upgrades;

namespace Battlefield.Economy;

/// <summary>A buff, which makes a side stronger for a while.</summary>
public sealed record BuffData(string Name, int BaseCost, float CostIncreaseMultiplier = 1.5f)
{
    /// <summary>Seconds that the buff lasts.</summary>
    public float Duration { get; init; } = 60;

    public Strengths Strengths { get; init; }

    public Sprite? Icon { get; init; }

    public bool IsTowerBuff =>
        (this[Strength.TowerDamage], this[Strength.TowerRange], this[Strength.TowerAttackSpeed], this[Strength.TowerHealth])
        != (1, 1, 1, 1);

    public bool IsEconomyBuff => (this[Strength.Income], this[Strength.KillReward]) != (1, 1);

    /// <summary>Factor by which the buff multiplies a strength.</summary>
    public float this[Strength strength]
    {
        get => Strengths[strength];
        init => Strengths = Strengths.With(strength, value);
    }

    /// <summary>Returns the price after a number of purchases, at most the largest number that there is.</summary>
    public long GetCurrentCost(int purchaseCount)
    {
        var price = Math.Pow(CostIncreaseMultiplier, purchaseCount) * BaseCost;
        return price >= long.MaxValue ? long.MaxValue : (long)Math.Round(price, MidpointRounding.AwayFromZero);
    }
}
