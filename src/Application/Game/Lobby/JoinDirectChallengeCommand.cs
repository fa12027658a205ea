using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>Joins whoever plays at an address, whether discovery knows of it or not.</summary>
public sealed record JoinDirectChallengeCommand(string Address, NetworkJoinIntent Intent) : GameCommand, ITransactionalCommand
{
    public string Address { get; } = Address ?? "";
}

internal sealed class JoinDirectChallengeHandler(INetworkSessionPort network) : ICommandHandler<JoinDirectChallengeCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(JoinDirectChallengeCommand command, CommandContext context) =>
        network.AfterLeaving(() => command.Intent == NetworkJoinIntent.Reconnect
            ? network.Through<IReconnectNetworkSessionPort>("reconnect intent", session => session.Reconnect(command.Address))
            : network.JoinDirect(command.Address));
}
