using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>Takes back one's own challenge.</summary>
public sealed record WithdrawNetworkSessionCommand : GameCommand;

internal sealed class WithdrawNetworkSessionHandler(INetworkSessionPort network)
    : ICommandHandler<WithdrawNetworkSessionCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(WithdrawNetworkSessionCommand command, CommandContext context) =>
        network.Through<INetworkSessionWithdrawPort>("withdrawal intent", session => session.Withdraw());
}
