using Application.Commands;

namespace Application.Policies;

/// <summary>Lets a command pass under exactly one authority. A player's authority needs a player.</summary>
internal sealed class AuthorityAuthorizer<TCommand>(CommandAuthority authority, string refusal) : ICommandAuthorizer<TCommand>
    where TCommand : ICommand
{
    public CommandResult Authorize(TCommand command, CommandContext context) =>
        context.Authority == authority && (authority != CommandAuthority.Player || context.HasActor)
            ? CommandResult.Success()
            : CommandResult.Failure(CommandResultCode.Forbidden, refusal);
}
