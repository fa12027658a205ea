using static Domain.Economy.Upgrades.Strength;

namespace Domain.Economy.Upgrades;

/// <summary>The upgrades that players keep between matches, and which of them unlock others.</summary>
public static class MetaUpgradeTree
{
    public static IReadOnlyList<MetaUpgradeNode> Nodes { get; } =
    [
        new(WarriorHealth, "warriorHealth", MetaUpgradeBranch.Warriors),
        new(WarriorSpeed, "warriorSpeed", MetaUpgradeBranch.Warriors),
        new(WarriorDamage, "warriorDamage", MetaUpgradeBranch.Warriors),
        new(WarriorArmor, "warriorArmor", MetaUpgradeBranch.Warriors, WarriorHealth, 3),
        new(WarriorAttackSpeed, "warriorAttackSpeed", MetaUpgradeBranch.Warriors, WarriorDamage, 3),
        new(TowerHealth, "towerHealth", MetaUpgradeBranch.Towers),
        new(TowerDamage, "towerDamage", MetaUpgradeBranch.Towers),
        new(TowerRange, "towerRange", MetaUpgradeBranch.Towers, TowerDamage, 3),
        new(TowerAttackSpeed, "towerAttackSpeed", MetaUpgradeBranch.Towers, TowerDamage, 3),
        new(Income, "resourcePerSecond", MetaUpgradeBranch.Economy),
        new(KillReward, "killReward", MetaUpgradeBranch.Economy),
    ];

    private static readonly Dictionary<Strength, MetaUpgradeNode> ByStrength = Nodes.ToDictionary(static node => node.Strength);

    public static MetaUpgradeNode Of(Strength strength) => ByStrength[strength];

    public static MetaUpgradeNode? Find(string key) => Nodes.FirstOrDefault(node => node.Key == key);

    /// <summary>Whether an upgrade can be bought. One that was bought once stays unlocked.</summary>
    public static bool IsUnlocked(Strength strength, Func<Strength, int> levelOf) =>
        Of(strength) is var node
        && (node.Parent is not { } parent || levelOf(strength) >= 1 || levelOf(parent) >= node.RequiredParentLevel);
}

/// <summary>An upgrade that lasts from match to match, and the level that its parent must reach first.</summary>
/// <param name="Key">Its name in saved games, accounts and commands.</param>
public sealed record MetaUpgradeNode(
    Strength Strength, string Key, MetaUpgradeBranch Branch, Strength? Parent = null, int RequiredParentLevel = 0);

public enum MetaUpgradeBranch
{
    Warriors = 0,
    Towers = 1,
    Economy = 2,
}
