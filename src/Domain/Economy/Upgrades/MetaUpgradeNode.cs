namespace Domain.Economy.Upgrades;

/// <summary>An upgrade that lasts from match to match, and the level that its parent must reach first.</summary>
/// <param name="Key">Its name in saved games, accounts and commands.</param>
public sealed record MetaUpgradeNode(
    Strength Strength, string Key, MetaUpgradeBranch Branch, Strength? Parent = null, int RequiredParentLevel = 0);
