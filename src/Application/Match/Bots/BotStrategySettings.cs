namespace Application.Match.Bots;

/// <summary>How a bot likes to play.</summary>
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

    public static BotStrategySettings Balanced { get; } = new(2, 6, 4, 2, 0.35f);

    private static readonly BotStrategySettings Easy = new(1, 4, 3, 1, 1),
        Fair = new(2, 10, 8, 3, 1) { GuardsBeforeAttack = 1, GuardsOfTower = 5, CrowdWorthStriking = 5 },
        Hard = new(4, 20, 14, 6, 1)
        {
            GuardsBeforeAttack = 1, GuardsOfTower = 8, CrowdWorthStriking = 3, BuysBuffs = true, SendsAllItCan = true,
        };

    public static BotStrategySettings Of(BotLevel level) => level switch
    {
        BotLevel.Easy => Easy,
        BotLevel.Hard => Hard,
        _ => Fair,
    };

    /// <summary>With fewer towers than this the bot takes new ones before it raises its own.</summary>
    public int DesiredTowerCount { get; }

    /// <summary>How many warriors go at most to build or to reinforce.</summary>
    public int InfrastructureBatchSize { get; }

    public int AttackSwordsmen { get; }

    public int AttackArchers { get; }

    /// <summary>A hostile village this weak may be attacked while hostile towers stand.</summary>
    public float VillageFinishHealthFraction { get; }

    /// <summary>
    /// From 1 on the bot attacks only once it has all the towers that it wants, and so many archers and swordsmen in them; at 0 after
    /// its first step of building.
    /// </summary>
    public int GuardsBeforeAttack { get; init; }

    /// <summary>How many archers and swordsmen a tower gets before the bot raises another; at 0 it doesn't care.</summary>
    public int GuardsOfTower { get; init; }

    /// <summary>From how many hostile men on the bot calls shells and thorns upon them; at 0 never.</summary>
    public int CrowdWorthStriking { get; init; }

    /// <summary>Whether it buys help for groups that are worth it.</summary>
    public bool BuysBuffs { get; init; }

    /// <summary>Whether it sends more against a village than it must when it has the gold.</summary>
    public bool SendsAllItCan { get; init; }
}

/// <summary>How well a bot plays. Whoever gives it a place chooses.</summary>
public enum BotLevel
{
    Easy = 0,
    Fair = 1,
    Hard = 2,
}
