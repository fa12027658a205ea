using Application.Commands;

namespace Application.Policies;

/// <summary>Lets only those commands through with which a policy agrees.</summary>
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
