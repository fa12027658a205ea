using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>Leaves the session, or gives up the one that could be taken up again.</summary>
public sealed record LeaveNetworkSessionCommand : GameCommand;

internal sealed class LeaveNetworkSessionHandler(INetworkSessionPort network) : ICommandHandler<LeaveNetworkSessionCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(LeaveNetworkSessionCommand command, CommandContext context) =>
        network.IsActive || network.Read().CanReconnect ? network.Leave() : CommandResult.Success();
}
