using Application.Commands;

namespace Application.Policies;

/// <summary>Turns away whoever may not give this command.</summary>
public sealed class AuthorizationMiddleware : ICommandMiddleware
{
    private readonly CommandPolicyRegistry policies;

    public AuthorizationMiddleware(CommandPolicyRegistry policies)
    {
        ArgumentNullException.ThrowIfNull(policies);
        policies.RequireBuilt();
        this.policies = policies;
    }

    public ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken)
    {
        if (cancellationToken.IsCancellationRequested) return new(CommandResult.Cancelled());
        var verdict = policies.Authorize(command, context);
        return verdict.IsSuccess ? next(command, context, cancellationToken) : new(verdict);
    }
}
