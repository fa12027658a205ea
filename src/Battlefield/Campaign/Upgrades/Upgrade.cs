using Battlefield.Economy;
using Domain.Economy.Upgrades;

namespace Battlefield.Campaign;

/// <summary>A lasting upgrade as the player reads of it, with its sign among the blessings.</summary>
public readonly record struct Upgrade(string Key)
{
    private static readonly Dictionary<string, string> Icons = new()
    {
        ["warriorHealth"] = "Health Boost", ["warriorDamage"] = "Damage Boost", ["warriorSpeed"] = "Speed Boost",
        ["warriorAttackSpeed"] = "Attack Speed Boost", ["warriorArmor"] = "Armor Boost", ["towerHealth"] = "Tower Fortification",
        ["towerDamage"] = "Tower Damage Boost", ["towerRange"] = "Tower Range Boost", ["towerAttackSpeed"] = "Tower Fire Rate",
        ["resourcePerSecond"] = "Gold Rush", ["killReward"] = "Bounty Hunter",
    };

    public string Icon => Icons[Key];

    public StatUpgrade Stat => PlayerRecord.Instance.StatUpgrades[Key];

    public MetaUpgradeNode Node => MetaUpgradeTree.Find(Key)!;

    public bool IsMastered => Stat.Level >= Stat.MaxLevel;
}
