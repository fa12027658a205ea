using Application.Commands;

namespace Application.Policies;

/// <summary>Turns away commands whose values make no sense.</summary>
public sealed class StructuralValidationMiddleware : ICommandMiddleware
{
    private readonly CommandPolicyRegistry policies;

    public StructuralValidationMiddleware(CommandPolicyRegistry policies)
    {
        ArgumentNullException.ThrowIfNull(policies);
        policies.RequireBuilt();
        this.policies = policies;
    }

    public ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken)
    {
        if (cancellationToken.IsCancellationRequested) return new(CommandResult.Cancelled());
        var verdict = policies.Validate(command, context);
        return verdict.IsSuccess ? next(command, context, cancellationToken) : new(verdict);
    }
}
