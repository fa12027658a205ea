using Battlefield.Campaign.Story;
using Battlefield.Forces;
using Battlefield.Land.Maps;
using Battlefield.Land.Places;
using Domain.Economy.Upgrades;
using Domain.Strongholds.Towers;
using Domain.World.Generation;

namespace Battlefield.Battles;

/// <summary>Everything that is written for one battle.</summary>
public sealed record BattleTable(string Scene)
{
    /// <summary>The campaign in its order, then the arenas for several players.</summary>
    public static IReadOnlyList<BattleTable> All => BattleRows.All;

    /// <summary>The villages that are won one after the other.</summary>
    public static IReadOnlyList<BattleTable> Campaign { get; } = [.. All.Where(static battle => battle.AdvancesCampaign)];

    /// <summary>Where it stands on the map of the campaign; null for whatever isn't part of it.</summary>
    public Campaign.Mountains.Place? Place { get; init; }

    /// <summary>Cells with a ruin that can become a tower; each lies beside a road.</summary>
    public required IReadOnlyList<MapPoint> Towers { get; init; }

    /// <summary>Cells at the map's edge where the road leads on to the next village.</summary>
    public IReadOnlyList<MapPoint> Gates { get; init; } = [];

    /// <summary>The face of its land.</summary>
    public required Country Country { get; init; }

    /// <summary>What the narrator says of it; without that he keeps silent.</summary>
    public NarrativeChapter? Chapter { get; init; }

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

    public bool AdvancesCampaign => Place is not null;

    /// <summary>Whether the narrator's words lie open from the start.</summary>
    public bool HelpStartsExpanded { get; init; }

    public static BattleTable Of(string scene) =>
        All.FirstOrDefault(table => table.Scene == scene)
        ?? (BattleMap.IsFile(scene) ? BattleRows.On(BattleMap.Get(scene)) : throw new ArgumentException($"No battle is written for \"{scene}\"."));

    /// <summary>Counted from 0; below that for whatever isn't a village of the campaign.</summary>
    public static int PlaceInCampaign(string scene)
    {
        for (var place = 0; place < Campaign.Count; place++)
            if (Campaign[place].Scene == scene) return place;
        return -1;
    }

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
