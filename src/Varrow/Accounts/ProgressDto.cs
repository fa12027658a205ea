using Application.Accounts.Progress;
using SharedKernel.Identifiers;

namespace Varrow.Accounts;

/// <summary>An account's progress as the service stores it. The fields are named as in the service's records.</summary>
public sealed class ProgressDto
{
    public double metaPoints;
    public long conquestPoints;
    public List<UpgradeDto> upgrades = [];
    public string finishedVillage = "";
    public List<UpgradeDto> mapCompletedLevels = [];
    public List<string>? campRewardClaims;
    public List<UpgradeDto> mapSelectedLevels = [];

    public static ProgressDto Of(CloudProgressSnapshot snapshot) => new()
    {
        metaPoints = snapshot.MetaPoints,
        conquestPoints = snapshot.ConquestPoints,
        upgrades = Rows(snapshot.Upgrades),
        finishedVillage = snapshot.FinishedVillage,
        mapCompletedLevels = Rows(snapshot.MapCompletedLevels),
        campRewardClaims = [.. snapshot.CampRewardClaims],
        mapSelectedLevels = Rows(snapshot.MapSelectedLevels),
    };

    /// <exception cref="ArgumentException">The record holds progress that no player can have.</exception>
    public CloudProgressSnapshot ToSnapshot() => new(
        metaPoints, conquestPoints, Entries(upgrades), finishedVillage, Levels(mapCompletedLevels, 0), Levels(mapSelectedLevels, 1),
        campRewardClaims);

    private static List<UpgradeDto> Rows(IReadOnlyDictionary<CatalogId, int> levels) =>
        [.. levels.Select(static entry => new UpgradeDto { key = entry.Key.Value, level = entry.Value })];

    private static IEnumerable<KeyValuePair<CatalogId, int>> Entries(IEnumerable<UpgradeDto?> rows)
    {
        foreach (var row in rows)
            if (row is not null && CatalogId.TryParse(row.key, out var id)) yield return new(id, row.level);
    }

    /// <summary>Returns the valid levels by map. Of two rows for one map, the later one counts.</summary>
    private static Dictionary<CatalogId, int> Levels(IEnumerable<UpgradeDto?> rows, int lowest)
    {
        Dictionary<CatalogId, int> levels = [];
        foreach (var (id, level) in Entries(rows))
            if (level >= lowest && level <= CloudProgressSnapshot.HighestMapLevel) levels[id] = level;
        return levels;
    }
}

/// <summary>An upgrade or a map, and its level. The fields are named as in the service's records.</summary>
public sealed class UpgradeDto
{
    public string key = "";
    public int level;
}
