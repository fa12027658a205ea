using Domain.Economy.Upgrades;
using static Domain.Economy.Upgrades.Strength;

namespace Battlefield.Economy;

/// <summary>
/// The buffs that every village offers unless its map says otherwise. Messages between machines refer to a buff by its place here, so
/// the order must stay.
/// </summary>
public static class DefaultBuffs
{
    public static IReadOnlyList<BuffData> Buffs { get; } =
    [
        new("Damage Boost", 100) { [WarriorDamage] = 3 },
        new("Speed Boost", 75) { [WarriorSpeed] = 1.2f },
        new("Attack Speed Boost", 90) { [WarriorAttackSpeed] = 1.4f },
        new("Armor Boost", 110, 1.6f) { [WarriorArmor] = 1.3f },
        new("Health Boost", 125, 1.7f) { [WarriorHealth] = 1.25f },
        new("Warrior's Blessing", 200, 2)
        {
            [WarriorDamage] = 1.2f, [WarriorSpeed] = 1.1f, [WarriorAttackSpeed] = 1.2f, [WarriorArmor] = 1.1f,
            [WarriorHealth] = 1.05f,
        },
        new("Berserker Rage", 150, 1.8f)
        {
            [WarriorDamage] = 2, [WarriorSpeed] = 1.1f, [WarriorAttackSpeed] = 1.3f, [WarriorArmor] = .7f,
        },
        new("Stone Skin", 150, 1.8f)
        {
            [WarriorSpeed] = .8f, [WarriorAttackSpeed] = .9f, [WarriorArmor] = 4, [WarriorHealth] = 1.1f,
        },
        new("Tower Damage Boost", 180, 1.8f) { [TowerDamage] = 1.5f },
        new("Tower Range Boost", 170, 1.7f) { [TowerRange] = 1.1f },
        new("Tower Fire Rate", 175, 1.8f) { [TowerAttackSpeed] = 1.25f },
        new("Tower Fortification", 200, 2) { [TowerHealth] = 1.5f },
        new("Gold Rush", 200, 2) { [Income] = 1.5f },
        new("Bounty Hunter", 190, 1.9f) { [KillReward] = 1.4f },
        new("Tower Mastery", 250, 2.2f)
        {
            [TowerDamage] = 1.2f, [TowerRange] = 1.05f, [TowerAttackSpeed] = 1.1f, [TowerHealth] = 1.2f,
        },
        new("Economic Boom", 230, 2.1f) { [Income] = 1.25f, [KillReward] = 1.2f },
    ];

    /// <summary>
    /// The buffs for a village that stands alone against camps. Its gold grows all battle long, so each purchase multiplies the price
    /// by more than the buff multiplies any strength. The first one is a bargain, but a player can't pile them up until no raid can
    /// harm him.
    /// </summary>
    public static IReadOnlyList<BuffData> AgainstCamps { get; } =
        [.. Buffs.Select(static buff => buff with { CostIncreaseMultiplier = 2 * Enum.GetValues<Strength>().Max(strength => buff[strength]) })];
}
