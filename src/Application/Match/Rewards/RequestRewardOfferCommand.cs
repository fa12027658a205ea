using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Rewards;

/// <summary>Opens a drop of loot.</summary>
public sealed record RequestRewardOfferCommand(RuntimeEntityId LootId)
    : MatchCommand, IRemotelyRoutableCommand, IRequiresActiveSimulationCommand;

internal sealed class RequestRewardOfferHandler(IRewardOfferPort rewards) : ICommandHandler<RequestRewardOfferCommand>
{
    private readonly IRewardOfferPort rewards = Arguments.Required(rewards);

    public CommandResult Handle(RequestRewardOfferCommand command, CommandContext context) =>
        rewards.Request(context.ActorId!.Value, command.LootId);
}
