using Application.Queries;
using SharedKernel.Identifiers;
using SharedKernel.Time;

namespace Application.Abilities;

public sealed class GetAbilityCooldownsHandler(AbilityCooldownState state, IClock clock, Func<PlayerId>? localPlayer)
    : IQueryHandler<GetAbilityCooldownsQuery, IReadOnlyList<AbilityCooldownReadModel>>
{
    public AbilityCooldownState State { get; } = Arguments.Required(state);

    public IClock Clock { get; } = Arguments.Required(clock);

    public IReadOnlyList<AbilityCooldownReadModel> Handle(GetAbilityCooldownsQuery query)
    {
        var actor = query.Actor.IsEmpty && localPlayer is not null ? localPlayer() : query.Actor;
        return State.Read(actor, Clock.NowSeconds);
    }
}
