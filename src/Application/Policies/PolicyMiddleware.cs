using Application.Commands;

namespace Application.Policies;

/// <summary>Passes on only those commands that a policy approves.</summary>
public abstract class PolicyMiddleware : ICommandMiddleware
{
    private readonly CommandPolicyRegistry policies;

    private protected PolicyMiddleware(CommandPolicyRegistry policies)
    {
        ArgumentNullException.ThrowIfNull(policies);
        policies.RequireBuilt();
        this.policies = policies;
    }

    public ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken)
    {
        if (cancellationToken.IsCancellationRequested) return new(CommandResult.Cancelled());
        var verdict = Judge(policies, command, context);
        return verdict.IsSuccess ? next(command, context, cancellationToken) : new(verdict);
    }

    private protected abstract CommandResult Judge(CommandPolicyRegistry policies, ICommand command, CommandContext context);
}

/// <summary>Refuses commands that belong to another scope.</summary>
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

/// <summary>Refuses commands with invalid values.</summary>
public sealed class StructuralValidationMiddleware(CommandPolicyRegistry policies) : PolicyMiddleware(policies)
{
    private protected override CommandResult Judge(CommandPolicyRegistry policies, ICommand command, CommandContext context) =>
        policies.Validate(command, context);
}

/// <summary>Refuses commands that their sender may not give.</summary>
public sealed class AuthorizationMiddleware(CommandPolicyRegistry policies) : PolicyMiddleware(policies)
{
    private protected override CommandResult Judge(CommandPolicyRegistry policies, ICommand command, CommandContext context) =>
        policies.Authorize(command, context);
}
