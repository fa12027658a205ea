using Application.Commands;

namespace Application.Leaderboards;

public sealed record SetLeaderboardNameCommand(string PlayerName) : GameCommand
{
    public string PlayerName { get; } = PlayerName ?? "";
}

internal sealed class SetLeaderboardNameHandler(LeaderboardService service) : IAsyncCommandHandler<SetLeaderboardNameCommand>
{
    private readonly LeaderboardService service = Arguments.Required(service);

    public ValueTask<CommandResult> HandleAsync(
        SetLeaderboardNameCommand command, CommandContext context, CancellationToken cancellationToken) =>
        service.SetNameAsync(command.PlayerName, cancellationToken);
}
