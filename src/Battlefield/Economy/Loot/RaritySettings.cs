namespace Battlefield.Economy.Loot;

/// <summary>How often a rarity occurs, and how it changes a buff.</summary>
/// <param name="Probability">Weight of the rarity, in relation to the sum of all.</param>
public sealed record RaritySettings(RewardRarity Rarity, Colour TextColour, float Probability)
{
    /// <summary>The standard rarities, from the most common to the rarest.</summary>
    public static IReadOnlyList<RaritySettings> Standard { get; } =
    [
        new(RewardRarity.Common, Colour.White, .5f) { StatMultiplierMin = 1.5f, StatMultiplierMax = 1.5f, TowerRangeMultiplier = 1.05f },
        new(RewardRarity.Uncommon, new(0, 1, 0), .3f)
        {
            StatMultiplierMin = 2, StatMultiplierMax = 2, TowerRangeMultiplier = 1.08f, DurationMultiplier = 2,
        },
        new(RewardRarity.Rare, new(0, 0, 1), .1f)
        {
            StatMultiplierMin = 3, StatMultiplierMax = 3, TowerRangeMultiplier = 1.12f, DurationMultiplier = 4,
        },
        new(RewardRarity.Epic, new(.5f, 0, .5f), .01f)
        {
            StatMultiplierMin = 5, StatMultiplierMax = 5, TowerRangeMultiplier = 1.16f, DurationMultiplier = 8, MaxStatsAffected = 2,
        },
        new(RewardRarity.Legendary, new(1, .92156863f, .015686275f), .005f)
        {
            StatMultiplierMin = 10, StatMultiplierMax = 10, TowerRangeMultiplier = 1.2f, DurationMultiplier = 16, MaxStatsAffected = 3,
        },
    ];

    public float StatMultiplierMin { get; init; } = 1;

    public float StatMultiplierMax { get; init; } = 1.5f;

    public int DurationMultiplier { get; init; } = 1;

    public int MaxStatsAffected { get; init; } = 1;

    /// <summary>Factor for the range of towers, which grows less than all other strengths.</summary>
    public required float TowerRangeMultiplier { get; init; }
}

public enum RewardRarity
{
    Common = 0,
    Uncommon = 1,
    Rare = 2,
    Epic = 3,
    Legendary = 4,
}
