/*
 * Holds a picture of one place that a bot could target: what it still needs, how far away it is
 * and how contested it is. The three shorter constructors fill in defaults and end in the longest
 * one, which alone checks and normalizes the values. The need can be given as a plain count or as
 * requirements per unit kind, and the requirements win when there are any. RequirementFor then
 * answers for a single unit kind.
 */
using SharedKernel.Identifiers;

namespace Application.Match.Bots;

/// <summary>A place to which a bot could send warriors.</summary>
public sealed class BotTargetSnapshot
{
    /// <summary>
    /// For a place that needs a number of warriors of no particular kind. The enemy distance takes
    /// the same value as the bot's own, so comparing the two shows no difference.
    /// </summary>
    public BotTargetSnapshot(
        SceneEntityId destinationId, BotTargetKind kind, int remainingContributions, long distanceSquared)
        : this(
            destinationId, kind, remainingContributions, [], distanceSquared, distanceSquared,
            level: 0, isMaxLevel: false, healthFraction: 1, hostileInbound: 0, friendlyInbound: 0, garrisonedCombatUnits: 0)
    {
    }

    /// <summary>
    /// For a place whose need is split by unit kind. The count of 0 that is passed on matters only
    /// if the requirements are empty, since otherwise their sum replaces it.
    /// </summary>
    public BotTargetSnapshot(
        SceneEntityId destinationId, BotTargetKind kind, IEnumerable<BotUnitRequirement> requiredUnits, long distanceSquared)
        : this(
            destinationId, kind, 0, requiredUnits, distanceSquared, distanceSquared,
            level: 0, isMaxLevel: false, healthFraction: 1, hostileInbound: 0, friendlyInbound: 0, garrisonedCombatUnits: 0)
    {
    }

    public BotTargetSnapshot(
        SceneEntityId destinationId,
        BotTargetKind kind,
        IEnumerable<BotUnitRequirement> requiredUnits,
        long distanceSquared,
        long enemyDistanceSquared,
        int level,
        bool isMaxLevel,
        float healthFraction,
        int hostileInbound,
        int friendlyInbound,
        int garrisonedCombatUnits)
        : this(
            destinationId, kind, 0, requiredUnits, distanceSquared, enemyDistanceSquared, level, isMaxLevel, healthFraction,
            hostileInbound, friendlyInbound, garrisonedCombatUnits)
    {
    }

    public BotTargetSnapshot(
        SceneEntityId destinationId,
        BotTargetKind kind,
        int remainingContributions,
        IEnumerable<BotUnitRequirement> requiredUnits,
        long distanceSquared,
        long enemyDistanceSquared,
        int level,
        bool isMaxLevel,
        float healthFraction,
        int hostileInbound,
        int friendlyInbound,
        int garrisonedCombatUnits)
    {
        if (destinationId.IsEmpty) throw new ArgumentException("A bot target requires an ID.", nameof(destinationId));
        if (remainingContributions < 0 || level < 0 || hostileInbound < 0 || friendlyInbound < 0 || garrisonedCombatUnits < 0)
        {
            throw new ArgumentOutOfRangeException(
                nameof(remainingContributions), "The counts and the level of a bot target cannot be negative.");
        }
        ArgumentNullException.ThrowIfNull(requiredUnits);
        // The checks and the sum below run on the stored copy and not on the argument, so what was
        // checked is what is kept.
        RequiredUnits = Arguments.Copy(requiredUnits);
        // This has to come before the sum below, which would fail on a null entry with a less
        // helpful error.
        RequireDistinct(RequiredUnits, nameof(requiredUnits));

        DestinationId = destinationId;
        Kind = kind;
        // Requirements of 2 and 3 give 5 even if the caller passed a count of 4; without
        // requirements the 4 stands. Sum throws an OverflowException rather than wrapping around.
        RemainingContributions = RequiredUnits.Count > 0
            ? RequiredUnits.Sum(requirement => requirement.RemainingCount)
            : remainingContributions;
        // A negative distance becomes 0 instead of being refused as a negative count is.
        DistanceSquared = Math.Max(0, distanceSquared);
        EnemyDistanceSquared = Math.Max(0, enemyDistanceSquared);
        Level = level;
        IsMaxLevel = isMaxLevel;
        // Math.Clamp would let NaN through, so it is turned into 0 first. Otherwise 1.3 becomes 1
        // and -0.2 becomes 0.
        HealthFraction = float.IsNaN(healthFraction) ? 0 : Math.Clamp(healthFraction, 0, 1);
        HostileInbound = hostileInbound;
        FriendlyInbound = friendlyInbound;
        GarrisonedCombatUnits = garrisonedCombatUnits;
    }

    public SceneEntityId DestinationId { get; }

    public BotTargetKind Kind { get; }

    /// <summary>Number of warriors that it still takes to own or to upgrade the place.</summary>
    public int RemainingContributions { get; }

    /// <summary>
    /// Holds no null and no unit ID twice. It is empty when the need is given only as a total.
    /// </summary>
    public IReadOnlyList<BotUnitRequirement> RequiredUnits { get; }

    /// <summary>Squared distance from the bot's own village.</summary>
    public long DistanceSquared { get; }

    /// <summary>Squared distance from the nearest hostile village.</summary>
    public long EnemyDistanceSquared { get; }

    /// <summary>Level of the tower; 0 where nothing is built.</summary>
    public int Level { get; }

    public bool IsMaxLevel { get; }

    public float HealthFraction { get; }

    /// <summary>Number of hostile warriors on their way to the place.</summary>
    public int HostileInbound { get; }

    /// <summary>Number of the bot's own warriors on their way to the place.</summary>
    public int FriendlyInbound { get; }

    public int GarrisonedCombatUnits { get; }

    /// <summary>Whether some of the bot's warriors are already in a ruin or camp that needs more of them.</summary>
    public bool IsBegun { get; init; }

    /// <summary>
    /// A new kind of tower has to be added here as well, or it wouldn't count as one.
    /// </summary>
    internal bool IsTower => Kind is BotTargetKind.NeutralTower or BotTargetKind.OwnedTower or BotTargetKind.HostileTower;

    /// <summary>
    /// Gives 0 for a unit kind that isn't listed. A target built from a plain count lists none, so
    /// the answer is then 0 for every kind even while RemainingContributions is above 0.
    /// </summary>
    public int RequirementFor(CatalogId unitId) =>
        RequiredUnits.FirstOrDefault(requirement => requirement.UnitId == unitId)?.RemainingCount ?? 0;

    private static void RequireDistinct(IReadOnlyList<BotUnitRequirement> requirements, string name)
    {
        var seen = new HashSet<CatalogId>();
        foreach (var requirement in requirements)
        {
            if (requirement is null) throw new ArgumentException("Requirements cannot contain null.", name);
            if (!seen.Add(requirement.UnitId)) throw new ArgumentException("Requirement IDs must be unique.", name);
        }
    }
}

/// <summary>The kind of a place, as seen from the bot's side.</summary>
public enum BotTargetKind
{
    NeutralTower = 0,
    OwnedTower = 1,
    HostileTower = 2,
    OwnedVillage = 3,
    HostileVillage = 4,
}
