using System.Diagnostics.CodeAnalysis;
using Application.Abilities;
using Application.Match.Status;
using Application.Queries;
using SharedKernel.Identifiers;

namespace Application.Match.Replication;

/// <summary>The state of a match that is simulated elsewhere, as far as a client knows it.</summary>
public sealed class MatchReplicaReadModel(
    MatchSessionId sessionId,
    long revision,
    MatchStatusReadModel status,
    IEnumerable<AbilityCooldownReadModel>? abilityCooldowns)
{
    public MatchSessionId SessionId { get; } = sessionId;

    /// <summary>Grows with every change.</summary>
    public long Revision { get; } = revision;

    public MatchStatusReadModel Status { get; } = status;

    /// <summary>The cooldowns of the local player.</summary>
    public IReadOnlyList<AbilityCooldownReadModel> AbilityCooldowns { get; } = Arguments.Copy(abilityCooldowns);
}

public interface IMatchReplicaPort
{
    /// <summary>Returns the latest replica, or false until the first one has arrived.</summary>
    bool TryRead([NotNullWhen(true)] out MatchReplicaReadModel? replica);

    /// <summary>Returns the latest replica. There must be one.</summary>
    MatchReplicaReadModel Read();
}

public sealed record GetMatchReplicaQuery : IQuery<MatchReplicaReadModel>;

internal sealed class GetMatchReplicaHandler(IMatchReplicaPort replica)
    : IQueryHandler<GetMatchReplicaQuery, MatchReplicaReadModel>
{
    private readonly IMatchReplicaPort replica = Arguments.Required(replica);

    public MatchReplicaReadModel Handle(GetMatchReplicaQuery query) => replica.Read();
}

/// <summary>Answers with the local player's cooldowns whichever player the query names, since a client knows no others.</summary>
internal sealed class GetReplicaAbilityCooldownsHandler(IMatchReplicaPort replica)
    : IQueryHandler<GetAbilityCooldownsQuery, IReadOnlyList<AbilityCooldownReadModel>>
{
    private readonly IMatchReplicaPort replica = Arguments.Required(replica);

    public IReadOnlyList<AbilityCooldownReadModel> Handle(GetAbilityCooldownsQuery query) =>
        replica.TryRead(out var latest) ? latest.AbilityCooldowns : [];
}
