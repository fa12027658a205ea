namespace Application.Commands;

/// <summary>Carries commands to the machine that hosts the match and brings back what came of them.</summary>
public interface IRemoteCommandGateway : IDisposable
{
    ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
        where TCommand : ICommand;
}
