using Battlefield.Economy;
using Domain.Economy.Upgrades;
using static Domain.Economy.Upgrades.Strength;

namespace Battlefield.Campaign;

/// <summary>A lasting upgrade as players see it.</summary>
public readonly record struct Upgrade(Strength Strength)
{
    /// <summary>Name of the buff that has the same effect, and so the same icon.</summary>
    public string Icon => Look.Icon;

    /// <summary>Column in the upgrade's branch of the tree, where .5 lies halfway between two.</summary>
    public float Column => Look.Column;

    /// <summary>Row in the upgrade's branch. Lines can only lead from row 0 to row 1.</summary>
    public int Row => Look.Row;

    public StatUpgrade Stat => PlayerRecord.Instance.StatUpgrades[Strength];

    public MetaUpgradeNode Node => MetaUpgradeTree.Of(Strength);

    public bool IsMastered => Stat.Level >= Stat.MaxLevel;

    private (string Icon, float Column, int Row) Look => Strength switch
    {
        WarriorHealth => ("Health Boost", 0, 0),
        WarriorSpeed => ("Speed Boost", 1, 0),
        WarriorDamage => ("Damage Boost", 2, 0),
        WarriorArmor => ("Armor Boost", 0, 1),
        WarriorAttackSpeed => ("Attack Speed Boost", 2, 1),
        TowerHealth => ("Tower Fortification", 0, 0),
        TowerDamage => ("Tower Damage Boost", 1.5f, 0),
        TowerRange => ("Tower Range Boost", 1, 1),
        TowerAttackSpeed => ("Tower Fire Rate", 2, 1),
        Income => ("Gold Rush", .5f, 0),
        KillReward => ("Bounty Hunter", 1.5f, 0),
    };
}
