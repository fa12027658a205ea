using Application.Commands;

namespace Application.Transactions;

/// <summary>Hands transactional commands to the unit of work and lets the others pass.</summary>
public sealed class TransactionMiddleware : ICommandMiddleware
{
    private readonly ICommandUnitOfWork unitOfWork;

    public TransactionMiddleware(ICommandUnitOfWork unitOfWork)
    {
        ArgumentNullException.ThrowIfNull(unitOfWork);
        this.unitOfWork = unitOfWork;
    }

    public ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken)
    {
        if (cancellationToken.IsCancellationRequested) return new(CommandResult.Cancelled());
        return command is ITransactionalCommand
            ? unitOfWork.ExecuteAsync(command, context, next, cancellationToken)
            : next(command, context, cancellationToken);
    }
}
