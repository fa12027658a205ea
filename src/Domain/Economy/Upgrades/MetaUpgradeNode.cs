namespace Domain.Economy.Upgrades;

/// <summary>An upgrade that lasts from match to match, and the level that its parent must reach first.</summary>
public sealed class MetaUpgradeNode(
    string key, MetaUpgradeBranch branch, string? parentKey = null, int requiredParentLevel = 0)
{
    public string Key => key;

    public string? ParentKey => parentKey;

    public int RequiredParentLevel => requiredParentLevel;

    public MetaUpgradeBranch Branch => branch;
}
