using Application.Commands;
using Application.Transactions;
using Domain.Economy.Loot;
using SharedKernel.Identifiers;
using SharedKernel.Random;

namespace Application.Match.Rewards;

/// <summary>Offers each player who opens a drop of loot a choice of his own, drawn once, from which he can take one reward.</summary>
public sealed class LootOfferService(
    LootOfferStore store,
    ILootOptionCatalog catalog,
    IRewardApplicationPort rewards,
    IStagedCommandTransaction transaction,
    IRandomSource random)
    : IRewardOfferPort
{
    private readonly LootOfferStore store = Arguments.Required(store);
    private readonly ILootOptionCatalog catalog = Arguments.Required(catalog);
    private readonly IRewardApplicationPort rewards = Arguments.Required(rewards);
    private readonly IStagedCommandTransaction transaction = Arguments.Required(transaction);
    private readonly IRandomSource random = Arguments.Required(random);

    public CommandResult Request(PlayerId actor, RuntimeEntityId lootId)
    {
        if (actor.IsEmpty || lootId.IsEmpty) return Refuse(CommandResultCode.Invalid);
        var loot = new LootId(lootId);
        store.GetOrCreate(loot, actor, () => catalog.CreateOptions(loot, actor, random));
        return CommandResult.Success();
    }

    public CommandResult Select(PlayerId actor, RuntimeEntityId lootId, int optionIndex)
    {
        if (actor.IsEmpty || optionIndex < 0 || lootId.IsEmpty) return Refuse(CommandResultCode.Invalid);
        var selection = store.PrepareSelection(new(lootId), actor, optionIndex);
        switch (selection.Code)
        {
            case LootSelectionCode.Ready:
                transaction.Stage(() =>
                {
                    rewards.Apply(actor, selection.Option);
                    store.CommitSelection(selection);
                });
                return CommandResult.Success();
            case LootSelectionCode.AlreadyCollected:
                return CommandResult.Success();
            case LootSelectionCode.NotFound:
                return Refuse(CommandResultCode.NotFound);
            case LootSelectionCode.InvalidOption:
                return Refuse(CommandResultCode.Invalid);
            case LootSelectionCode.Conflict:
                return Refuse(CommandResultCode.Conflict);
            default:
                throw new InvalidOperationException("Unknown loot selection state.");
        }
    }

    public RewardOfferReadModel? Read(PlayerId actor, RuntimeEntityId lootId) =>
        !actor.IsEmpty && !lootId.IsEmpty && store.TryRead(new(lootId), actor, out var offer)
            ? new(lootId, offer.Options.Select(option => option.RewardId), offer.SelectedIndex)
            : null;

    private static CommandResult Refuse(CommandResultCode code) => CommandResult.Failure(code, "");
}

public interface ILootOptionCatalog
{
    /// <summary>Draws the rewards from which one player may choose at one drop.</summary>
    IReadOnlyList<RewardOption> CreateOptions(LootId lootId, PlayerId playerId, IRandomSource random);
}

public interface IRewardApplicationPort
{
    /// <summary>Gives a player the reward, which must have been drawn for him.</summary>
    void Apply(PlayerId playerId, RewardOption option);
}
