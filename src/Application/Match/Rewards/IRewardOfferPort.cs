using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Rewards;

public interface IRewardOfferPort
{
    /// <summary>Makes the player's offer for this loot, if there is none yet.</summary>
    CommandResult Request(PlayerId actor, RuntimeEntityId lootId);

    CommandResult Select(PlayerId actor, RuntimeEntityId lootId, int optionIndex);

    RewardOfferReadModel? Read(PlayerId actor, RuntimeEntityId lootId);
}
