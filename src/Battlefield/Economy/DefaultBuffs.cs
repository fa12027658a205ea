namespace Battlefield.Economy;

/// <summary>What every village offers unless its map says otherwise. The order is part of the buffs' names on the network.</summary>
public static class DefaultBuffs
{
    public static IReadOnlyList<BuffData> Buffs { get; } =
    [
        new("Damage Boost", 100) { DamageMultiplier = 3 },
        new("Speed Boost", 75) { SpeedMultiplier = 1.2f },
        new("Attack Speed Boost", 90) { AttackSpeedMultiplier = 1.4f },
        new("Armor Boost", 110, 1.6f) { ArmorMultiplier = 1.3f },
        new("Health Boost", 125, 1.7f) { HealthMultiplier = 1.25f },
        new("Warrior's Blessing", 200, 2)
        {
            DamageMultiplier = 1.2f, SpeedMultiplier = 1.1f, AttackSpeedMultiplier = 1.2f, ArmorMultiplier = 1.1f,
            HealthMultiplier = 1.05f,
        },
        new("Berserker Rage", 150, 1.8f)
        {
            DamageMultiplier = 2, SpeedMultiplier = 1.1f, AttackSpeedMultiplier = 1.3f, ArmorMultiplier = .7f,
        },
        new("Stone Skin", 150, 1.8f)
        {
            SpeedMultiplier = .8f, AttackSpeedMultiplier = .9f, ArmorMultiplier = 4, HealthMultiplier = 1.1f,
        },
        new("Tower Damage Boost", 180, 1.8f) { TowerDamageMultiplier = 1.5f },
        new("Tower Range Boost", 170, 1.7f) { TowerRangeMultiplier = 1.1f },
        new("Tower Fire Rate", 175, 1.8f) { TowerAttackSpeedMultiplier = 1.25f },
        new("Tower Fortification", 200, 2) { TowerHealthMultiplier = 1.5f },
        new("Gold Rush", 200, 2) { IncomeMultiplier = 1.5f },
        new("Bounty Hunter", 190, 1.9f) { KillRewardMultiplier = 1.4f },
        new("Tower Mastery", 250, 2.2f)
        {
            TowerDamageMultiplier = 1.2f, TowerRangeMultiplier = 1.05f, TowerAttackSpeedMultiplier = 1.1f,
            TowerHealthMultiplier = 1.2f,
        },
        new("Economic Boom", 230, 2.1f) { IncomeMultiplier = 1.25f, KillRewardMultiplier = 1.2f },
    ];
}
