using Domain.Strongholds.Contributions;

namespace Domain.Strongholds.Towers;

/// <summary>The levels of a tower, from the ruin up. A mission may bring its own.</summary>
public sealed class TowerProgressionCatalog
{
    public const float BaseAttackDamage = 75;

    /// <summary>Metres, on which each level has a factor.</summary>
    public const float BaseAttackRange = 10, BaseDetectionRange = 15;

    /// <summary>Seconds from one volley to the next.</summary>
    public const float BaseAttackPeriod = 5;

    /// <summary>Share by which each archer in the tower extends its range.</summary>
    public const float ArcherRangeBonusPerArcher = .004f;

    /// <summary>Most of the damage that swordsmen in the tower can take off.</summary>
    public const float MaximumSwordsmanArmorReduction = .9f;

    private readonly TowerLevelDefinition[] levels;

    public TowerProgressionCatalog() : this(
    [
        Define(level: 0, health: 1001, arrowRange: 0, artillery: 0, destruction: 0, detection: 1.5f, builders: 10, archers: 1, swordsmen: 1),
        Define(1, 2000, 15, 1.5f, 1.4f, 1.5f, 30, 7, 7),
        Define(2, 5000, 19.5f, 1.5f, 1.5f, 1.6f, 75, 12, 12),
        Define(3, 10000, 24, 1.7f, 1.7f, 1.8f, 150, 30, 50),
        Define(4, 30000, 28.5f, 1.9f, 1.9f, 2, 300, 50, 150),
        Define(5, 50000, 33.25f, 1.9f, 1.9f, 2, 1000, 75, 200),
    ])
    {
    }

    public TowerProgressionCatalog(IReadOnlyList<TowerLevelDefinition> definitions)
    {
        if (definitions is not { Count: > 0 })
            throw new ArgumentException("Tower progression needs at least one level.", nameof(definitions));
        levels = [.. definitions];
        for (var i = 0; i < levels.Length; i++)
            if (levels[i]?.Level.Value != i)
                throw new ArgumentException("Tower levels must be contiguous and start at zero.", nameof(definitions));
        Levels = levels.AsReadOnly();
    }

    public IReadOnlyList<TowerLevelDefinition> Levels { get; }

    public TowerLevelDefinition Get(TowerLevel level) => levels[level.Value];

    /// <summary>Makes one row. Its range of arrows is the one with all the archers that the level asks for.</summary>
    /// <param name="artillery">Factor on the range of artillery.</param>
    /// <param name="destruction">Factor on the radius of destruction.</param>
    /// <param name="detection">Factor on the range of detection.</param>
    private static TowerLevelDefinition Define(
        int level, float health, float arrowRange, float artillery, float destruction, float detection,
        int builders, int archers, int swordsmen)
    {
        var archerMultiplier = TowerRangePolicy.ArcherAttackMultiplier(level, archers, ArcherRangeBonusPerArcher);
        return new(
            new(level), health, arrowRange / (BaseAttackRange * archerMultiplier), detection,
            UnitRequirementSet.ForCoreRoles(builders, archers, swordsmen), artillery, destruction);
    }
}
