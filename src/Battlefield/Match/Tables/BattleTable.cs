using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Land.Maps;
using Domain.Economy.Upgrades;
using Domain.Strongholds.Towers;

namespace Battlefield.Match.Tables;

/// <summary>Everything that is written for one battle.</summary>
public sealed record BattleTable(string Scene)
{
    /// <summary>The campaign in its order, then the arenas for several players.</summary>
    public static IReadOnlyList<BattleTable> All => BattleRows.All;

    public required VillageRow Village { get; init; }

    public required IReadOnlyList<CampRow> Camps { get; init; }

    /// <summary>Meta points for every wave that starts.</summary>
    public float PointsPerWaveMultiplier { get; init; }

    /// <summary>How much of the usual its towers earn.</summary>
    public float TowerYield { get; init; } = 1;

    /// <summary>Who raises a tower, level by level; without any, the standard rows of towers hold.</summary>
    public IReadOnlyList<People> TowerRequirements { get; init; } = [];

    public IReadOnlyList<int> RecruitmentBatches { get; init; } = [1, 5];

    /// <summary>Whether the player's lasting upgrades count; otherwise <see cref="FixedStats"/> do.</summary>
    public bool InheritPermanentUpgrades { get; init; } = true;

    /// <summary>Everybody as he is born, and towers that earn nothing.</summary>
    public Strengths FixedStats { get; init; } = default(Strengths).With(Strength.Income, 0);

    public bool AdvancesCampaign { get; init; } = true;

    /// <summary>Whether the narrator's words lie open from the start.</summary>
    public bool HelpStartsExpanded { get; init; }

    public static BattleTable Of(string scene) =>
        All.FirstOrDefault(table => table.Scene == scene)
        ?? (BattleMap.IsFile(scene) ? BattleRows.On(BattleMap.Get(scene)) : throw new ArgumentException($"No battle is written for \"{scene}\"."));

    /// <summary>What takes the place of the player's upgrades; null when they count.</summary>
    public Strengths? CreateMetaStatSource() => InheritPermanentUpgrades ? null : FixedStats;

    /// <summary>The levels of this battle's towers: as high as there are rows, and as strong as the usual ones.</summary>
    public TowerProgressionCatalog CreateTowerProgression()
    {
        TowerProgressionCatalog standard = new();
        if (TowerRequirements.Count == 0) return standard;
        if (TowerRequirements.Count > standard.Levels.Count)
            throw new InvalidOperationException("Mission progression exceeds the available tower levels.");
        return new([.. TowerRequirements.Zip(standard.Levels, static (needed, level) => new TowerLevelDefinition(
            level.Level, level.MaximumHealth, level.AttackRangeMultiplier, level.DetectionRangeMultiplier,
            needed.ToRequirementSet(), level.ArtilleryRangeMultiplier, level.DestructionRadiusMultiplier))]);
    }
}
