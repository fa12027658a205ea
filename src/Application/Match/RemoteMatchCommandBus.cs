using Application.Commands;
using Application.Scopes;

namespace Application.Match;

/// <summary>Sends a client's commands to the machine that simulates the match, where they are checked and carried out.</summary>
internal sealed class RemoteMatchCommandBus(IRemoteCommandGateway gateway, ScopeLifetime lifetime, string goneAnswer)
    : ICommandBus
{
    public ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
        where TCommand : ICommand =>
        lifetime.DispatchAsync(
            goneAnswer,
            token => Refusal(command) is { } reason
                ? new(CommandResult.Failure(CommandResultCode.Invalid, reason))
                : gateway.DispatchAsync(command, token),
            cancellationToken);

    private static string? Refusal(ICommand? command) => command switch
    {
        null => "Command cannot be null.",
        not IRemotelyRoutableCommand => "Command is not remotely routable.",
        IScopedCommand { RequiredScope: not CommandScope.Match } => "Command requires Match scope.",
        _ => null,
    };
}
