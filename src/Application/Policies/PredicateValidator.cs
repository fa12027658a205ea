using Application.Commands;

namespace Application.Policies;

/// <summary>Lets a command pass when one condition holds for its values.</summary>
internal sealed class PredicateValidator<TCommand>(Predicate<TCommand> predicate, string refusal) : ICommandValidator<TCommand>
    where TCommand : ICommand
{
    private readonly Predicate<TCommand> predicate = Arguments.Required(predicate);

    public CommandResult Validate(TCommand command, CommandContext context) =>
        predicate(command) ? CommandResult.Success() : CommandResult.Failure(CommandResultCode.Invalid, refusal);
}
