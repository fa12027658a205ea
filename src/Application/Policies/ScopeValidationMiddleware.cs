using Application.Commands;

namespace Application.Policies;

/// <summary>Turns away commands that belong to another scope.</summary>
public sealed class ScopeValidationMiddleware : ICommandMiddleware
{
    public ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken)
    {
        if (cancellationToken.IsCancellationRequested) return new(CommandResult.Cancelled());
        if (command is not IScopedCommand scoped) return Refuse("Application commands must declare their required scope.");
        return scoped.RequiredScope == context.Scope
            ? next(command, context, cancellationToken)
            : Refuse($"Command requires {scoped.RequiredScope} scope but was dispatched in {context.Scope} scope.");
    }

    private static ValueTask<CommandResult> Refuse(string message) =>
        new(CommandResult.Failure(CommandResultCode.Invalid, message));
}
