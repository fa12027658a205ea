using Application.Commands;

namespace Application.Policies;

/// <summary>Decides whether a command's values are well formed.</summary>
public interface ICommandValidator<in TCommand>
    where TCommand : ICommand
{
    CommandResult Validate(TCommand command, CommandContext context);
}

/// <summary>Lets a command pass when one condition holds for its values.</summary>
internal sealed class PredicateValidator<TCommand>(Predicate<TCommand> predicate, string refusal) : ICommandValidator<TCommand>
    where TCommand : ICommand
{
    private readonly Predicate<TCommand> predicate = Arguments.Required(predicate);

    public CommandResult Validate(TCommand command, CommandContext context) =>
        predicate(command) ? CommandResult.Success() : CommandResult.Failure(CommandResultCode.Invalid, refusal);
}

/// <summary>Decides whether a command may be given in this context.</summary>
public interface ICommandAuthorizer<in TCommand>
    where TCommand : ICommand
{
    CommandResult Authorize(TCommand command, CommandContext context);
}

/// <summary>Lets a command pass under exactly one authority. A player's authority needs a player.</summary>
internal sealed class AuthorityAuthorizer<TCommand>(CommandAuthority authority, string refusal) : ICommandAuthorizer<TCommand>
    where TCommand : ICommand
{
    public CommandResult Authorize(TCommand command, CommandContext context) =>
        context.Authority == authority && (authority != CommandAuthority.Player || context.HasActor)
            ? CommandResult.Success()
            : CommandResult.Failure(CommandResultCode.Forbidden, refusal);
}
