namespace Domain.Economy.Upgrades;

/// <summary>The upgrades that players keep, and which of them open up others. Saved games know them by their keys.</summary>
public static class MetaUpgradeTree
{
    public static IReadOnlyList<MetaUpgradeNode> Nodes { get; } =
    [
        new("warriorHealth", MetaUpgradeBranch.Warriors),
        new("warriorSpeed", MetaUpgradeBranch.Warriors),
        new("warriorDamage", MetaUpgradeBranch.Warriors),
        new("warriorArmor", MetaUpgradeBranch.Warriors, "warriorHealth", 3),
        new("warriorAttackSpeed", MetaUpgradeBranch.Warriors, "warriorDamage", 3),
        new("towerHealth", MetaUpgradeBranch.Towers),
        new("towerDamage", MetaUpgradeBranch.Towers),
        new("towerRange", MetaUpgradeBranch.Towers, "towerDamage", 3),
        new("towerAttackSpeed", MetaUpgradeBranch.Towers, "towerDamage", 3),
        new("resourcePerSecond", MetaUpgradeBranch.Economy),
        new("killReward", MetaUpgradeBranch.Economy),
    ];

    public static MetaUpgradeNode? Find(string? key) => Nodes.FirstOrDefault(node => node.Key == key);

    /// <summary>Whether an upgrade can be bought. One that was bought once stays open.</summary>
    public static bool IsUnlocked(string? key, Func<string, int> levelOf) =>
        Find(key) is { } node
        && (node.ParentKey is not { } parent || levelOf(node.Key) >= 1 || levelOf(parent) >= node.RequiredParentLevel);
}
