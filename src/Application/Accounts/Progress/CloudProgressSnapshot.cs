using SharedKernel.Identifiers;

namespace Application.Accounts.Progress;

/// <summary>
/// All progress that an account keeps between runs. One record replaces another, unless <see cref="WithRestOf"/>,
/// <see cref="WithChanges"/> or <see cref="WithBestOf"/> joins them.
/// </summary>
public sealed record CloudProgressSnapshot
{
    public const int HighestMapLevel = 100;

    public CloudProgressSnapshot(
        double metaPoints,
        long conquestPoints,
        IEnumerable<KeyValuePair<CatalogId, int>>? upgrades = null,
        string? finishedVillage = null,
        IEnumerable<KeyValuePair<CatalogId, int>>? mapCompletedLevels = null,
        IEnumerable<KeyValuePair<CatalogId, int>>? mapSelectedLevels = null,
        IEnumerable<string>? campRewardClaims = null)
    {
        if (!double.IsFinite(metaPoints) || metaPoints < 0) throw new ArgumentOutOfRangeException(nameof(metaPoints));
        ArgumentOutOfRangeException.ThrowIfNegative(conquestPoints);

        const string mapRule = "Map levels must use a valid map and a level up to 100.";
        MetaPoints = metaPoints;
        ConquestPoints = conquestPoints;
        Upgrades = Levels(upgrades, 0, int.MaxValue, "Upgrade entries must be valid.", nameof(upgrades));
        MapCompletedLevels = Levels(mapCompletedLevels, 0, HighestMapLevel, mapRule, nameof(mapCompletedLevels));
        MapSelectedLevels = Levels(mapSelectedLevels, 1, HighestMapLevel, mapRule, nameof(mapSelectedLevels));
        FinishedVillage = finishedVillage?.Trim() ?? "";
        HasCampRewardClaims = campRewardClaims is not null;
        CampRewardClaims = Arguments.Copy(campRewardClaims?
            .Where(claim => !string.IsNullOrWhiteSpace(claim))
            .Distinct(StringComparer.Ordinal)
            .Order(StringComparer.Ordinal));
    }

    public IReadOnlyDictionary<CatalogId, int> Upgrades { get; }

    public IReadOnlyDictionary<CatalogId, int> MapCompletedLevels { get; }

    public IReadOnlyDictionary<CatalogId, int> MapSelectedLevels { get; }

    public double MetaPoints { get; }

    public long ConquestPoints { get; }

    public string FinishedVillage { get; }

    public IReadOnlyList<string> CampRewardClaims { get; }

    /// <summary>Whether the record has a list of claims at all, be it an empty one.</summary>
    public bool HasCampRewardClaims { get; }

    /// <summary>Returns this progress, completed with the entries that only the other record has.</summary>
    public CloudProgressSnapshot WithRestOf(CloudProgressSnapshot? other) => other is null ? this : new(
        MetaPoints,
        ConquestPoints,
        Upgrades.UnionBy(other.Upgrades, static entry => entry.Key),
        FinishedVillage,
        MapCompletedLevels.UnionBy(other.MapCompletedLevels, static entry => entry.Key),
        MapSelectedLevels.UnionBy(other.MapSelectedLevels, static entry => entry.Key),
        HasCampRewardClaims ? CampRewardClaims : other.HasCampRewardClaims ? other.CampRewardClaims : null);

    /// <summary>
    /// Returns this progress with all that was won and spent on another device while that one went from <paramref name="before"/> to
    /// <paramref name="after"/>.
    /// </summary>
    /// <param name="farther">Returns the farther of two villages, which counts if both devices have won some.</param>
    public CloudProgressSnapshot WithChanges(
        CloudProgressSnapshot before, CloudProgressSnapshot after, Func<string, string, string> farther) => new(
        Math.Max(0, MetaPoints + after.MetaPoints - before.MetaPoints),
        Math.Max(0, ConquestPoints + after.ConquestPoints - before.ConquestPoints),
        Upgrades.Keys.Union(after.Upgrades.Keys).Select(id =>
        {
            var level = before.Upgrades.GetValueOrDefault(id);
            return KeyValuePair.Create(id, Math.Max(0, Upgrades.GetValueOrDefault(id) + after.Upgrades.GetValueOrDefault(id, level) - level));
        }),
        FinishedVillage == before.FinishedVillage ? after.FinishedVillage
            : after.FinishedVillage == before.FinishedVillage ? FinishedVillage : farther(FinishedVillage, after.FinishedVillage),
        MapCompletedLevels,
        MapSelectedLevels,
        HasCampRewardClaims ? CampRewardClaims : null);

    /// <summary>Returns the higher of each number in this progress and another one, and the farther of their villages.</summary>
    public CloudProgressSnapshot WithBestOf(CloudProgressSnapshot other, Func<string, string, string> farther) => new(
        Math.Max(MetaPoints, other.MetaPoints),
        Math.Max(ConquestPoints, other.ConquestPoints),
        Upgrades.Keys.Union(other.Upgrades.Keys).Select(id =>
            KeyValuePair.Create(id, Math.Max(Upgrades.GetValueOrDefault(id), other.Upgrades.GetValueOrDefault(id)))),
        farther(FinishedVillage, other.FinishedVillage),
        MapCompletedLevels,
        MapSelectedLevels,
        HasCampRewardClaims ? CampRewardClaims : null);

    public bool Equals(CloudProgressSnapshot? other) =>
        other is not null
        && MetaPoints == other.MetaPoints
        && ConquestPoints == other.ConquestPoints
        && FinishedVillage == other.FinishedVillage
        && CampRewardClaims.SequenceEqual(other.CampRewardClaims)
        && AreSame(Upgrades, other.Upgrades)
        && AreSame(MapCompletedLevels, other.MapCompletedLevels)
        && AreSame(MapSelectedLevels, other.MapSelectedLevels);

    public override int GetHashCode() => HashCode.Combine(MetaPoints, ConquestPoints, FinishedVillage);

    private static bool AreSame(IReadOnlyDictionary<CatalogId, int> levels, IReadOnlyDictionary<CatalogId, int> others) =>
        levels.Count == others.Count
        && levels.All(entry => others.TryGetValue(entry.Key, out var level) && level == entry.Value);

    private static IReadOnlyDictionary<CatalogId, int> Levels(
        IEnumerable<KeyValuePair<CatalogId, int>>? entries, int lowest, int highest, string rule, string name)
    {
        var levels = new Dictionary<CatalogId, int>();
        foreach (var (id, level) in entries ?? [])
        {
            if (id.IsEmpty || level < lowest || level > highest || !levels.TryAdd(id, level))
                throw new ArgumentException(rule, name);
        }
        return levels.AsReadOnly();
    }
}
