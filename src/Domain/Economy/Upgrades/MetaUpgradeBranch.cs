namespace Domain.Economy.Upgrades;

public enum MetaUpgradeBranch
{
    Warriors = 0,
    Towers = 1,
    Economy = 2,
}
