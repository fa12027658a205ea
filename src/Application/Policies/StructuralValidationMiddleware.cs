using Application.Commands;

namespace Application.Policies;

/// <summary>Turns away commands whose values make no sense.</summary>
public sealed class StructuralValidationMiddleware(CommandPolicyRegistry policies) : PolicyMiddleware(policies)
{
    private protected override CommandResult Judge(CommandPolicyRegistry policies, ICommand command, CommandContext context) =>
        policies.Validate(command, context);
}
