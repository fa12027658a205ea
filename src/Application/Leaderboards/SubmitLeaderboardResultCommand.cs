using Application.Commands;

namespace Application.Leaderboards;

public sealed record SubmitLeaderboardResultCommand(AuthoritativeMatchResult Result) : GameCommand;

internal sealed class SubmitLeaderboardResultHandler(LeaderboardService service)
    : IAsyncCommandHandler<SubmitLeaderboardResultCommand>
{
    private readonly LeaderboardService service = Arguments.Required(service);

    public ValueTask<CommandResult> HandleAsync(
        SubmitLeaderboardResultCommand command, CommandContext context, CancellationToken cancellationToken) =>
        service.SubmitAsync(command.Result, context.ActorId ?? default, cancellationToken);
}
