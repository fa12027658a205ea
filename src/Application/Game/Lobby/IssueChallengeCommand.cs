using Application.Commands;

namespace Application.Game.Lobby;

public sealed record IssueChallengeCommand(string Title, string HostName, GameChallengeFormat Format)
    : GameCommand, ITransactionalCommand
{
    public IssueChallengeCommand(string title, GameChallengeFormat format)
        : this(title, "Challenger", format)
    {
    }

    public string Title { get; } = Title ?? "";

    public string HostName { get; } = HostName ?? "";
}

internal sealed class IssueChallengeHandler(INetworkSessionPort network) : ICommandHandler<IssueChallengeCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(IssueChallengeCommand command, CommandContext context) =>
        network.IssueAfterLeaving(command.Title, command.HostName, command.Format);
}
