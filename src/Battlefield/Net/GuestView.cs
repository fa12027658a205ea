using System.Diagnostics.CodeAnalysis;
using Application.Match.Replication;
using Battlefield.Match;
using SharedKernel.Identifiers;

namespace Battlefield.Net;

/// <summary>Answers a guest's interface from what his host has told.</summary>
internal sealed class GuestView(PvPMatchController match) : IMatchReplicaPort
{
    private readonly MatchSessionId session = MatchSessionId.New();
    private long revision;

    /// <summary>The player's own seat, once he has one.</summary>
    public SeatWire? Seat { get; set; }

    public bool TryRead([NotNullWhen(true)] out MatchReplicaReadModel? replica)
    {
        replica = Seat.OrNull() is { } own ? new(session, ++revision, match.Status, null, own.Cooldowns) : null;
        return replica is not null;
    }

    public MatchReplicaReadModel Read() =>
        TryRead(out var replica) ? replica : throw new InvalidOperationException("No host has let this player in.");
}
