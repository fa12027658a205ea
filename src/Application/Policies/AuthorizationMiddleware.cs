using Application.Commands;

namespace Application.Policies;

/// <summary>Turns away whoever may not give this command.</summary>
public sealed class AuthorizationMiddleware(CommandPolicyRegistry policies) : PolicyMiddleware(policies)
{
    private protected override CommandResult Judge(CommandPolicyRegistry policies, ICommand command, CommandContext context) =>
        policies.Authorize(command, context);
}
