using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Application.Match.Bots;

/// <summary>All that a bot knows when it decides.</summary>
public sealed class BotParticipantSnapshot
{
    /// <summary>Describes a bot that has unlimited resources.</summary>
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

    /// <summary>The largest crowd of hostile warriors near the bot's own places.</summary>
    public BotCrowd Crowd { get; init; }

    /// <summary>Abilities that the bot could use on the <see cref="Crowd"/> now.</summary>
    public IReadOnlyList<CatalogId> Abilities { get; init; } = [];

    /// <summary>Buffs that the bot could buy for its warriors.</summary>
    public IReadOnlyList<BotBuff> Buffs { get; init; } = [];
}

/// <summary>Warriors who stand so close together that one shell harms several.</summary>
public readonly record struct BotCrowd(GroundTargetPoint Middle, int Size);

/// <summary>A buff that makes a bot's warriors stronger for a while.</summary>
/// <param name="SuitedIntent">The kind of step that the buff is good for.</param>
public readonly record struct BotBuff(CatalogId BuffId, BotIntent SuitedIntent, long Cost);

public interface IBotParticipantSnapshotSource
{
    BotParticipantSnapshot Capture();
}
