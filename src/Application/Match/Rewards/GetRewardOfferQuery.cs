using Application.Queries;
using SharedKernel.Identifiers;

namespace Application.Match.Rewards;

/// <summary>The local player's offer for a drop of loot; nothing when he has none.</summary>
public sealed record GetRewardOfferQuery(RuntimeEntityId LootId) : IQuery<RewardOfferReadModel?>;

internal sealed class GetRewardOfferHandler : IQueryHandler<GetRewardOfferQuery, RewardOfferReadModel?>
{
    private readonly PlayerId actor;
    private readonly IRewardOfferPort rewards;

    public GetRewardOfferHandler(PlayerId actor, IRewardOfferPort rewards)
    {
        if (actor.IsEmpty) throw new ArgumentException("An actor is required.", nameof(actor));
        (this.actor, this.rewards) = (actor, Arguments.Required(rewards));
    }

    public RewardOfferReadModel? Handle(GetRewardOfferQuery query) => rewards.Read(actor, query.LootId);
}
