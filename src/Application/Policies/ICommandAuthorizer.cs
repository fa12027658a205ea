using Application.Commands;

namespace Application.Policies;

/// <summary>Decides whether a command may be given in this context.</summary>
public interface ICommandAuthorizer<in TCommand>
    where TCommand : ICommand
{
    CommandResult Authorize(TCommand command, CommandContext context);
}
