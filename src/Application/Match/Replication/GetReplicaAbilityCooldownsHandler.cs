using Application.Abilities;
using Application.Queries;

namespace Application.Match.Replication;

/// <summary>A client is told only the cooldowns of the one who plays there, whomever the question names.</summary>
internal sealed class GetReplicaAbilityCooldownsHandler(IMatchReplicaPort replica)
    : IQueryHandler<GetAbilityCooldownsQuery, IReadOnlyList<AbilityCooldownReadModel>>
{
    private readonly IMatchReplicaPort replica = Arguments.Required(replica);

    public IReadOnlyList<AbilityCooldownReadModel> Handle(GetAbilityCooldownsQuery query) =>
        replica.TryRead(out var latest) ? latest.AbilityCooldowns : [];
}
