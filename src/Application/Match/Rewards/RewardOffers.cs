using Application.Commands;
using Application.Queries;
using SharedKernel.Identifiers;

namespace Application.Match.Rewards;

/// <summary>The rewards from which one player may choose at a drop of loot.</summary>
public sealed class RewardOfferReadModel(RuntimeEntityId lootId, IEnumerable<CatalogId>? options, int? selectedOptionIndex)
{
    public RuntimeEntityId LootId { get; } = lootId;

    public IReadOnlyList<CatalogId> Options { get; } = Arguments.Copy(options);

    /// <summary>Null until the player has chosen.</summary>
    public int? SelectedOptionIndex { get; } = selectedOptionIndex;
}

/// <summary>Opens a drop of loot.</summary>
public sealed record RequestRewardOfferCommand(RuntimeEntityId LootId)
    : MatchCommand, IRemotelyRoutableCommand, IRequiresActiveSimulationCommand;

internal sealed class RequestRewardOfferHandler(IRewardOfferPort rewards) : ICommandHandler<RequestRewardOfferCommand>
{
    private readonly IRewardOfferPort rewards = Arguments.Required(rewards);

    public CommandResult Handle(RequestRewardOfferCommand command, CommandContext context) =>
        rewards.Request(context.ActorId!.Value, command.LootId);
}

/// <summary>Takes one of the rewards on offer, counted from 0.</summary>
public sealed record SelectRewardCommand(RuntimeEntityId LootId, int OptionIndex)
    : MatchCommand, ITransactionalCommand, IRemotelyRoutableCommand, IRequiresActiveSimulationCommand;

internal sealed class SelectRewardHandler(IRewardOfferPort rewards) : ICommandHandler<SelectRewardCommand>
{
    private readonly IRewardOfferPort rewards = Arguments.Required(rewards);

    public CommandResult Handle(SelectRewardCommand command, CommandContext context) =>
        rewards.Select(context.ActorId!.Value, command.LootId, command.OptionIndex);
}

/// <summary>Asks for the local player's offer at a drop of loot. The answer is null when he has none.</summary>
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

public interface IRewardOfferPort
{
    /// <summary>Makes the player's offer for this loot, if there is none yet.</summary>
    CommandResult Request(PlayerId actor, RuntimeEntityId lootId);

    CommandResult Select(PlayerId actor, RuntimeEntityId lootId, int optionIndex);

    RewardOfferReadModel? Read(PlayerId actor, RuntimeEntityId lootId);
}
