using Application.Commands;
using Domain.Match.Rankings;

namespace Application.Leaderboards;

public sealed record RefreshLeaderboardCommand(LeaderboardMode Mode) : GameCommand;

internal sealed class RefreshLeaderboardHandler(LeaderboardService service) : IAsyncCommandHandler<RefreshLeaderboardCommand>
{
    private readonly LeaderboardService service = Arguments.Required(service);

    public ValueTask<CommandResult> HandleAsync(
        RefreshLeaderboardCommand command, CommandContext context, CancellationToken cancellationToken) =>
        service.RefreshAsync(command.Mode, cancellationToken);
}
