namespace Application.Commands;

/// <summary>Takes commands from whoever doesn't know the actor: presenters, controllers, panels.</summary>
public interface ICommandBus
{
    ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken = default)
        where TCommand : ICommand;
}
