namespace Domain.Economy.Upgrades;

/// <summary>The values of a side that upgrades, buffs and the rules of a mission can change.</summary>
public enum Strength
{
    WarriorHealth,
    WarriorDamage,
    WarriorSpeed,
    WarriorAttackSpeed,
    WarriorArmor,
    TowerHealth,
    TowerDamage,
    TowerRange,
    TowerAttackSpeed,
    Income,
    KillReward,
}

/// <summary>The factors on a side's values. The default changes none of them.</summary>
public readonly struct Strengths(Func<Strength, float> multiplier)
{
    private static readonly Strength[] All = Enum.GetValues<Strength>();

    private readonly float[]? multipliers = [.. All.Select(multiplier)];

    public float this[Strength strength] => multipliers?[(int)strength] ?? 1;

    public Strengths With(Strength strength, float multiplier)
    {
        var before = this;
        return new(each => each == strength ? multiplier : before[each]);
    }
}
