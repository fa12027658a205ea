using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Rewards;

/// <summary>Takes one of the things on offer, counted from nought.</summary>
public sealed record SelectRewardCommand(RuntimeEntityId LootId, int OptionIndex)
    : MatchCommand, ITransactionalCommand, IRemotelyRoutableCommand, IRequiresActiveSimulationCommand;

internal sealed class SelectRewardHandler(IRewardOfferPort rewards) : ICommandHandler<SelectRewardCommand>
{
    private readonly IRewardOfferPort rewards = Arguments.Required(rewards);

    public CommandResult Handle(SelectRewardCommand command, CommandContext context) =>
        rewards.Select(context.ActorId!.Value, command.LootId, command.OptionIndex);
}
