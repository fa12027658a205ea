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

    /// <summary>Reads factors in the order of <see cref="Strength"/>. Those that are missing change nothing.</summary>
    public static Strengths From(float[] multipliers) => new(each => (int)each < multipliers.Length ? multipliers[(int)each] : 1);

    public float[] ToArray()
    {
        var all = this;
        return [.. All.Select(strength => all[strength])];
    }

    public Strengths With(Strength strength, float multiplier)
    {
        var before = this;
        return new(each => each == strength ? multiplier : before[each]);
    }
}
