namespace Battlefield.Economy.Loot;

/// <summary>One of the things that loot can make stronger.</summary>
/// <param name="Text">How a card tells of it, with the multiplier.</param>
internal sealed record BuffStat(string Text, Func<BuffData, float> Of, Func<BuffData, float, BuffData> With)
{
    public static readonly BuffStat TowerRange = new(
        "Tower Range", static buff => buff.TowerRangeMultiplier, static (buff, value) => buff with { TowerRangeMultiplier = value });

    /// <summary>In the order of a card's lines.</summary>
    public static readonly BuffStat[] All =
    [
        new("Damage", static buff => buff.DamageMultiplier, static (buff, value) => buff with { DamageMultiplier = value }),
        new("Speed", static buff => buff.SpeedMultiplier, static (buff, value) => buff with { SpeedMultiplier = value }),
        new("Atk Speed", static buff => buff.AttackSpeedMultiplier,
            static (buff, value) => buff with { AttackSpeedMultiplier = value }),
        new("Armor", static buff => buff.ArmorMultiplier, static (buff, value) => buff with { ArmorMultiplier = value }),
        new("Health", static buff => buff.HealthMultiplier, static (buff, value) => buff with { HealthMultiplier = value }),
        new("Tower Dmg", static buff => buff.TowerDamageMultiplier,
            static (buff, value) => buff with { TowerDamageMultiplier = value }),
        TowerRange,
        new("Tower Atk Spd", static buff => buff.TowerAttackSpeedMultiplier,
            static (buff, value) => buff with { TowerAttackSpeedMultiplier = value }),
        new("Income", static buff => buff.IncomeMultiplier, static (buff, value) => buff with { IncomeMultiplier = value }),
        new("Kill Reward", static buff => buff.KillRewardMultiplier,
            static (buff, value) => buff with { KillRewardMultiplier = value }),
    ];

    /// <summary>Its line on a card.</summary>
    public string Describe(float multiplier) => this == TowerRange
        ? $"\n{Text}: +{(multiplier - 1) * 100:F0}% (total cap +25%)"
        : $"\n{Text}: x{multiplier:F2}";
}
