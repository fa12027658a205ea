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
}

public interface IBotParticipantSnapshotSource
{
    BotParticipantSnapshot Capture();
}
