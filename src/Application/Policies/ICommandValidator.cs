using Application.Commands;

namespace Application.Policies;

/// <summary>Decides whether a command's values are well formed.</summary>
public interface ICommandValidator<in TCommand>
    where TCommand : ICommand
{
    CommandResult Validate(TCommand command, CommandContext context);
}
