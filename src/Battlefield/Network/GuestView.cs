using System.Diagnostics.CodeAnalysis;
using Application.Match.Replication;
using Battlefield.Match;
using SharedKernel.Identifiers;

namespace Battlefield.Network;

/// <summary>Answers the queries of a guest's interface from what his host has sent.</summary>
internal sealed class GuestView(ArenaMatch match) : IMatchReplicaPort
{
    private readonly MatchSessionId session = MatchSessionId.New();
    private long revision;
    private bool isSeated;

    /// <summary>The player's own seat, once he has one. It is gone when the connection to the host ends.</summary>
    public SeatWire? Seat
    {
        get;
        set => (field, isSeated) = (value, true);
    }

    public bool TryRead([NotNullWhen(true)] out MatchReplicaReadModel? replica)
    {
        replica = isSeated ? new(session, ++revision, match.Status, Seat.OrNull()?.Cooldowns ?? []) : null;
        return replica is not null;
    }

    public MatchReplicaReadModel Read() =>
        TryRead(out var replica) ? replica : throw new InvalidOperationException("No host has let this player in.");
}
