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

    private static readonly BotStrategySettings
        Easy = new(desiredTowerCount: 1, infrastructureBatchSize: 4, attackSwordsmen: 3, attackArchers: 1, villageFinishHealthFraction: 1),
        Fair = new(2, 10, 8, 3, 1) { GuardsBeforeAttack = 1, GuardsPerTower = 5, MinCrowdForAbility = 5 },
        Hard = new(4, 20, 14, 6, 1)
        {
            GuardsBeforeAttack = 1, GuardsPerTower = 8, MinCrowdForAbility = 3, BuysBuffs = true, SendsAllItCan = true,
        };

    /// <summary>
    /// Settings for arenas with more than two villages. Their bots attack in larger groups and leave fewer guards at home: a match in
    /// which all of them can defend themselves has no course, and a player who has fallen would wait for its end.
    /// </summary>
    private static readonly BotStrategySettings
        EasyOfMany = new(3, 4, 6, 2, 1) { GuardsBeforeAttack = 1, GuardsPerTower = 2, SendsAllItCan = true },
        FairOfMany = new(3, 10, 16, 6, 1)
        {
            GuardsBeforeAttack = 1, GuardsPerTower = 3, MinCrowdForAbility = 5, BuysBuffs = true, SendsAllItCan = true, KeepsAttacking = true,
        },
        HardOfMany = new(4, 20, 16, 6, 1)
        {
            GuardsBeforeAttack = 1, GuardsPerTower = 4, MinCrowdForAbility = 3, BuysBuffs = true, SendsAllItCan = true, KeepsAttacking = true,
        };

    /// <param name="villages">Number of villages in the arena.</param>
    public static BotStrategySettings Of(BotLevel level, int villages) => level switch
    {
        BotLevel.Easy => villages > 2 ? EasyOfMany : Easy,
        BotLevel.Hard => villages > 2 ? HardOfMany : Hard,
        _ => villages > 2 ? FairOfMany : Fair,
    };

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

    /// <summary>
    /// Number of archers and swordsmen that must guard the bot's towers before it attacks. From 1 on, it must also have all the towers
    /// that it wants; at 0 it attacks after its first step of building.
    /// </summary>
    public int GuardsBeforeAttack { get; init; }

    /// <summary>Number of archers and swordsmen that each tower gets before the bot builds on; 0 for none.</summary>
    public int GuardsPerTower { get; init; }

    /// <summary>Number of hostile warriors from which a crowd is worth the bot's abilities; at 0 it never uses them.</summary>
    public int MinCrowdForAbility { get; init; }

    /// <summary>Whether the bot buys buffs for groups that are worth them.</summary>
    public bool BuysBuffs { get; init; }

    /// <summary>Whether the bot sends more warriors against a village than it must when it has the gold.</summary>
    public bool SendsAllItCan { get; init; }

    /// <summary>
    /// Whether the bot only attacks once it has all the towers and guards that it wants, where others raise their towers further between
    /// two attacks.
    /// </summary>
    public bool KeepsAttacking { get; init; }
}

/// <summary>How well a bot plays. The player who gives it a place chooses.</summary>
public enum BotLevel
{
    Easy = 0,
    Fair = 1,
    Hard = 2,
}
