using Domain.Economy.Upgrades;

namespace Battlefield.Economy;

/// <summary>Something that makes a side stronger for a while.</summary>
public sealed record BuffData(string Name, int BaseCost, float CostIncreaseMultiplier = 1.5f)
{
    /// <summary>In seconds.</summary>
    public float Duration { get; init; } = 60;

    public Strengths Strengths { get; init; }

    public Sprite? Icon { get; init; }

    public bool IsTowerBuff =>
        (this[Strength.TowerDamage], this[Strength.TowerRange], this[Strength.TowerAttackSpeed], this[Strength.TowerHealth])
        != (1, 1, 1, 1);

    /// <summary>What it multiplies a strength by.</summary>
    public float this[Strength strength]
    {
        get => Strengths[strength];
        init => Strengths = Strengths.With(strength, value);
    }

    /// <summary>The price after so many purchases; it stops at the largest number that there is.</summary>
    public long GetCurrentCost(int purchaseCount)
    {
        var price = Math.Pow(CostIncreaseMultiplier, purchaseCount) * BaseCost;
        return price >= long.MaxValue ? long.MaxValue : (long)Math.Round(price, MidpointRounding.AwayFromZero);
    }
}
