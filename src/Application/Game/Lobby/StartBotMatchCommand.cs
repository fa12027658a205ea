using Application.Commands;

namespace Application.Game.Lobby;

public sealed record StartBotMatchCommand : GameCommand, ITransactionalCommand;

internal sealed class StartBotMatchHandler(INetworkSessionPort network) : ICommandHandler<StartBotMatchCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(StartBotMatchCommand command, CommandContext context) =>
        network.Through<IBotLobbyPort>("bot lobbies", bots => bots.StartBotMatch());
}
