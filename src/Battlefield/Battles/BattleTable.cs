using Battlefield.Campaign.Story;
using Battlefield.Forces;
using Battlefield.Land.Maps;
using Battlefield.Land.Places;
using Domain.Economy.Upgrades;
using Domain.Strongholds.Towers;
using Domain.World.Generation;

namespace Battlefield.Battles;

/// <summary>Settings of one battle: its land, towers, camps, village and story.</summary>
public sealed record BattleTable(string Scene)
{
    /// <summary>All battles: first the campaign in its order, then the arenas for several players.</summary>
    public static IReadOnlyList<BattleTable> All => BattleRows.All;

    /// <summary>Villages of the campaign, in the order in which they are won.</summary>
    public static IReadOnlyList<BattleTable> Campaign { get; } = [.. All.Where(static battle => battle.AdvancesCampaign)];

    /// <summary>Place on the campaign's map; null if the battle isn't part of the campaign.</summary>
    public Campaign.Mountains.CampaignVillage? Place { get; init; }

    /// <summary>Cells with a ruin that can become a tower; each lies beside a road.</summary>
    public required IReadOnlyList<MapPoint> Towers { get; init; }

    /// <summary>Cells at the map's edge where the road leads on to the next village.</summary>
    public IReadOnlyList<MapPoint> Gates { get; init; } = [];

    /// <summary>How the landscape looks.</summary>
    public required Country Country { get; init; }

    /// <summary>The narrator's texts for this battle; null if he says nothing.</summary>
    public NarrativeChapter? Chapter { get; init; }

    public required VillageRow Village { get; init; }

    public required IReadOnlyList<CampRow> Camps { get; init; }

    /// <summary>Meta points that the player gets for every wave that starts.</summary>
    public float PointsPerWaveMultiplier { get; init; }

    /// <summary>Share of the standard income that the battle's towers earn.</summary>
    public float TowerYield { get; init; } = 1;

    /// <summary>
    /// People who raise a tower to its next level, in one row for each level from the ruin on. The last row is only the room in the highest
    /// towers, which stop there. If the list is empty, the standard numbers apply.
    /// </summary>
    public IReadOnlyList<TradeCounts> TowerRequirements { get; init; } = [];

    public IReadOnlyList<int> RecruitmentBatches { get; init; } = [1, 5];

    /// <summary>Whether the player's lasting upgrades count; otherwise <see cref="FixedStats"/> do.</summary>
    public bool InheritPermanentUpgrades { get; init; } = true;

    /// <summary>The upgrades that count in place of the player's. By default there are none, and towers earn nothing.</summary>
    public Strengths FixedStats { get; init; } = default(Strengths).With(Strength.Income, 0);

    public bool AdvancesCampaign => Place is not null;

    /// <summary>Whether the narrator's text is open from the start.</summary>
    public bool HelpStartsExpanded { get; init; }

    public static BattleTable Of(string scene) =>
        All.FirstOrDefault(table => table.Scene == scene)
        ?? (BattleMap.IsFile(scene) ? BattleRows.CreateFor(BattleMap.Get(scene))
            : throw new ArgumentException($"No battle is written for \"{scene}\"."));

    /// <summary>Returns the village's place in the campaign, from 0, or -1 for any other scene.</summary>
    public static int PlaceInCampaign(string scene)
    {
        for (var place = 0; place < Campaign.Count; place++)
            if (Campaign[place].Scene == scene) return place;
        return -1;
    }

    /// <summary>Returns what counts in place of the player's lasting upgrades, or null if those count.</summary>
    public Strengths? CreateMetaStatSource() => InheritPermanentUpgrades ? null : FixedStats;

    /// <summary>
    /// Returns the levels of this battle's towers: one for each of <see cref="TowerRequirements"/>, or all standard levels if that is
    /// empty. Their strength is always the standard one.
    /// </summary>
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
