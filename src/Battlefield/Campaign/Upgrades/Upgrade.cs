using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match.Tables;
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

    /// <summary>
    /// What the upgrade gives. For the reward the record only repeats its name, and armor is a small share of the damage to begin with,
    /// so a bonus of 100 % would read as if nothing could hurt a warrior.
    /// </summary>
    public string Description => Strength switch
    {
        KillReward => "Increases the gold for every fallen raider",
        WarriorArmor => $"Swords take {ArmorOf(WarriorType.Swordsman):0.#}% less damage, others {ArmorOf(WarriorType.Archer):0.#}%",
        _ => Stat.Description,
    };

    public MetaUpgradeNode Node => MetaUpgradeTree.Of(Strength);

    public bool IsMastered => Stat.Level >= Stat.MaxLevel;

    private float ArmorOf(WarriorType type) => 100 * WarriorRow.All.First(row => row.Type == type).Stats.ScaleArmor(Stat.GetMultiplier());
}
