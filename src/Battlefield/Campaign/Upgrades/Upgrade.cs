using Battlefield.Economy;
using Domain.Economy.Upgrades;
using static Domain.Economy.Upgrades.Strength;

namespace Battlefield.Campaign;

/// <summary>A lasting upgrade as players see it, with the icon of the buff that has the same effect.</summary>
public readonly record struct Upgrade(Strength Strength)
{
    private static readonly Dictionary<Strength, string> Icons = new()
    {
        [WarriorHealth] = "Health Boost", [WarriorDamage] = "Damage Boost", [WarriorSpeed] = "Speed Boost",
        [WarriorAttackSpeed] = "Attack Speed Boost", [WarriorArmor] = "Armor Boost", [TowerHealth] = "Tower Fortification",
        [TowerDamage] = "Tower Damage Boost", [TowerRange] = "Tower Range Boost", [TowerAttackSpeed] = "Tower Fire Rate",
        [Income] = "Gold Rush", [KillReward] = "Bounty Hunter",
    };

    public string Icon => Icons[Strength];

    public StatUpgrade Stat => PlayerRecord.Instance.StatUpgrades[Strength];

    public MetaUpgradeNode Node => MetaUpgradeTree.Of(Strength);

    public bool IsMastered => Stat.Level >= Stat.MaxLevel;
}
