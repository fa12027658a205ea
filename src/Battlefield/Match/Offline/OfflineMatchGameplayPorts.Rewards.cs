using Application.Commands;
using Application.Match.Rewards;
using Battlefield.Economy.Loot;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Offline;

// The loot that bosses leave on the ground. From each piece the player can choose once.
public sealed partial class OfflineMatchGameplayPorts : IRewardOfferPort
{
    private readonly Dictionary<RuntimeEntityId, int> selectedRewards = [];

    public CommandResult Request(PlayerId actor, RuntimeEntityId lootId)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        return Resolve(lootId).OrNull() is { } drop && loot!.PrepareOfflineReward(drop)
            ? CommandResult.Success()
            : Refuse(CommandResultCode.NotFound, "The offline reward is unavailable.");
    }

    public CommandResult Select(PlayerId actor, RuntimeEntityId lootId, int optionIndex)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        if (selectedRewards.ContainsKey(lootId)) return CommandResult.Success();
        if (Resolve(lootId).OrNull() is not { } drop || !loot!.TryClaimOfflineReward(drop, optionIndex))
            return Refuse(CommandResultCode.Conflict, "The existing reward mechanic rejected the selection.");
        selectedRewards[lootId] = optionIndex;
        return CommandResult.Success();
    }

    public RewardOfferReadModel? Read(PlayerId actor, RuntimeEntityId lootId)
    {
        if (!Authorize(actor).IsSuccess || Resolve(lootId).OrNull() is not { } drop || !loot!.PrepareOfflineReward(drop)) return null;
        var options = Enumerable.Range(0, loot.GetOfflineRewardOptionCount(drop))
            .Select(index => CatalogId.Parse($"offline.reward.{lootId}.{index}"));
        return new(lootId, options, selectedRewards.TryGetValue(lootId, out var chosen) ? chosen : null);
    }

    private LootDrop? Resolve(RuntimeEntityId lootId) =>
        loot != null && loot.TryResolveOfflineLoot(lootId, out var drop) ? drop : null;
}
