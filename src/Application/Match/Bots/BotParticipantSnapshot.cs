using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Application.Match.Bots;

/// <summary>All that a bot knows when it decides.</summary>
public sealed class BotParticipantSnapshot
{
    /// <summary>A bot that need not count its resources.</summary>
    public BotParticipantSnapshot(IEnumerable<BotTargetSnapshot?> targets, IEnumerable<BotUnitSnapshot?> units)
        : this(targets, units, long.MaxValue)
    {
    }

    public BotParticipantSnapshot(
        IEnumerable<BotTargetSnapshot?> targets, IEnumerable<BotUnitSnapshot?> units, long resources)
    {
        ArgumentNullException.ThrowIfNull(targets);
        ArgumentNullException.ThrowIfNull(units);
        Targets = Arguments.Copy(targets.OfType<BotTargetSnapshot>());
        Units = Arguments.Copy(units.OfType<BotUnitSnapshot>());
        Resources = Math.Max(0, resources);
    }

    public IReadOnlyList<BotTargetSnapshot> Targets { get; }

    public IReadOnlyList<BotUnitSnapshot> Units { get; }

    public long Resources { get; }

    /// <summary>The largest crowd of hostile men near what is his.</summary>
    public BotCrowd Crowd { get; init; }

    /// <summary>What he could call upon it now.</summary>
    public IReadOnlyList<CatalogId> Abilities { get; init; } = [];

    /// <summary>What he could buy for his people.</summary>
    public IReadOnlyList<BotBuff> Buffs { get; init; } = [];
}

/// <summary>Men who stand so close together that one shell harms several.</summary>
public readonly record struct BotCrowd(GroundTargetPoint Middle, int Size);

/// <summary>Something that makes a bot's people stronger for a while.</summary>
/// <param name="HelpsTo">What it is good for.</param>
public readonly record struct BotBuff(CatalogId BuffId, BotIntent HelpsTo, long Cost);

public interface IBotParticipantSnapshotSource
{
    BotParticipantSnapshot Capture();
}
