using Application.Commands;

namespace Application.Game.Lobby;

public sealed record CreateBotLobbyCommand(string Title, string HostName) : GameCommand, ITransactionalCommand
{
    public string Title { get; } = Title ?? "";

    public string HostName { get; } = HostName ?? "";
}

internal sealed class CreateBotLobbyHandler(INetworkSessionPort network) : ICommandHandler<CreateBotLobbyCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(CreateBotLobbyCommand command, CommandContext context) =>
        network.IssueAfterLeaving(command.Title, command.HostName, GameChallengeFormat.AuthoredSlots);
}
