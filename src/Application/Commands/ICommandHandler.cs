namespace Application.Commands;

/// <summary>Carries out one kind of command at once.</summary>
public interface ICommandHandler<in TCommand>
    where TCommand : ICommand
{
    CommandResult Handle(TCommand command, CommandContext context);
}
