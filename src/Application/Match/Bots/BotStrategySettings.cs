namespace Application.Match.Bots;

/// <summary>A bot's style of play: how much it builds, and when and with whom it attacks.</summary>
public sealed class BotStrategySettings
{
    internal const int LargestGroup = 20;

    public BotStrategySettings(
        int desiredTowerCount,
        int infrastructureBatchSize,
        int attackSwordsmen,
        int attackArchers,
        float villageFinishHealthFraction)
    {
        if (desiredTowerCount < 1
            || infrastructureBatchSize is < 1 or > LargestGroup
            || attackSwordsmen is < 1 or > LargestGroup
            || attackArchers is < 1 or > LargestGroup
            || villageFinishHealthFraction is not (>= 0 and <= 1))
        {
            throw new ArgumentOutOfRangeException(nameof(desiredTowerCount), "A bot strategy setting is out of range.");
        }
        DesiredTowerCount = desiredTowerCount;
        InfrastructureBatchSize = infrastructureBatchSize;
        AttackSwordsmen = attackSwordsmen;
        AttackArchers = attackArchers;
        VillageFinishHealthFraction = villageFinishHealthFraction;
    }

    public static BotStrategySettings Balanced { get; } = new(
        desiredTowerCount: 2, infrastructureBatchSize: 6, attackSwordsmen: 4, attackArchers: 2, villageFinishHealthFraction: 0.35f);

    /// <summary>Number of towers below which the bot takes new ones before it upgrades its own.</summary>
    public int DesiredTowerCount { get; }

    /// <summary>Most warriors that are sent at a time to build or to reinforce.</summary>
    public int InfrastructureBatchSize { get; }

    /// <summary>Fewest swordsmen of an attack. Towers are attacked by more.</summary>
    public int AttackSwordsmen { get; }

    /// <summary>Fewest archers of an attack. Towers are attacked by more.</summary>
    public int AttackArchers { get; }

    /// <summary>Share of its health up to which a hostile village may be attacked while hostile towers stand.</summary>
    public float VillageFinishHealthFraction { get; }
}
