using Application.Commands;
using Application.Policies;
using Application.Transactions;

namespace Application.Scopes;

/// <summary>The stages that commands pass in every scope before they reach a handler.</summary>
internal static class StandardPipeline
{
    public static CommandBusBuilder Create(
        CommandPolicyRegistry policies, ICommandUnitOfWork unitOfWork, ICommandMiddleware? admission = null)
    {
        var pipeline = new CommandBusBuilder()
            .Use(new ScopeValidationMiddleware())
            .Use(new StructuralValidationMiddleware(policies))
            .Use(new AuthorizationMiddleware(policies));
        if (admission is not null) pipeline.Use(admission);
        return pipeline.Use(new TransactionMiddleware(unitOfWork));
    }
}
