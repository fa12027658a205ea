using Application.Abilities;
using Application.Match.Status;
using SharedKernel.Identifiers;

namespace Application.Match.Replication;

/// <summary>What a client knows of a match that is simulated elsewhere.</summary>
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

    /// <summary>Those of the one who plays here.</summary>
    public IReadOnlyList<AbilityCooldownReadModel> AbilityCooldowns { get; } = Arguments.Copy(abilityCooldowns);
}
