namespace Domain.Economy.Upgrades;

/// <summary>Which points pay for an upgrade.</summary>
public enum UpgradePayment
{
    Unavailable = 0,
    Meta = 1,
    Conquest = 2,
}
