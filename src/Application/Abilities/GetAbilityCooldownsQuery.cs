using Application.Queries;
using SharedKernel.Identifiers;

namespace Application.Abilities;

/// <summary>How long a player's abilities still rest. Without an actor the one who plays here is meant.</summary>
public sealed record GetAbilityCooldownsQuery(PlayerId Actor = default) : IQuery<IReadOnlyList<AbilityCooldownReadModel>>;
