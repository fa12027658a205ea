using Domain.Economy.Upgrades;

namespace Battlefield.Economy;

/// <summary>An upgrade that a player keeps from battle to battle.</summary>
public sealed class StatUpgrade(string name, string description, float increasePerLevel = .05f)
{
    public string Name => name;

    public string Description => description;

    public int Level { get; set => field = Math.Clamp(value, 0, MaxLevel); }

    public int MaxLevel { get; init; } = 100;

    public int CostPerLevel { get; init; } = 10;

    public float IncreasePerLevel => increasePerLevel;

    public float GetMultiplier() => UpgradeProgressionPolicy.CalculateMultiplier(Level, increasePerLevel);

    /// <summary>Returns the price of the next level.</summary>
    public int GetUpgradeCost() => UpgradeProgressionPolicy.CalculateCost(Level, CostPerLevel);
}

/// <summary>Provides the factors of a side's lasting upgrades.</summary>
public interface IMetaStatSource
{
    float GetMetaStatMultiplier(Strength strength);
}
