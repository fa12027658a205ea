using Application.Commands;

namespace Application.Transactions;

/// <summary>Runs transactional commands one at a time.</summary>
public interface ICommandUnitOfWork
{
    ValueTask<CommandResult> ExecuteAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken);
}

/// <summary>Holds back what a command does to the world until it has succeeded.</summary>
public interface IStagedCommandTransaction
{
    /// <summary>Adds an action that runs only if the present command succeeds.</summary>
    void Stage(Action commit);

    void Commit();

    void Rollback();
}

/// <summary>
/// Runs one transactional command at a time; the others wait without blocking a thread. All that a command calls and awaits can stage
/// actions in its transaction, but nothing that runs beside it can.
/// </summary>
public sealed class CompatibilityCommandUnitOfWork : ICommandUnitOfWork, IStagedCommandTransaction
{
    private readonly AsyncLocal<TransactionState?> current = new();
    private readonly SemaphoreSlim executionGate = new(1, 1);

    // Work that a handler left running still refers to the transaction after its end, so the end must be checked.
    private TransactionState? Current => current.Value is { IsOver: false } transaction ? transaction : null;

    public async ValueTask<CommandResult> ExecuteAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken)
    {
        // A nested command would wait for ever, since the outer one gives up its turn only when it ends.
        if (Current is not null) throw new InvalidOperationException("Nested command transactions are not supported.");

        await executionGate.WaitAsync(cancellationToken);
        var transaction = new TransactionState();
        current.Value = transaction;
        try
        {
            var result = await next(command, context, cancellationToken);
            if (result.IsSuccess) transaction.Commit();
            return result;
        }
        finally
        {
            transaction.Rollback();
            transaction.IsOver = true;
            executionGate.Release();
        }
    }

    public void Stage(Action commit)
    {
        ArgumentNullException.ThrowIfNull(commit);
        Require().Stage(commit);
    }

    public void Commit() => Require().Commit();

    public void Rollback() => Require().Rollback();

    private TransactionState Require() =>
        Current ?? throw new InvalidOperationException("No command transaction is active.");

    private sealed class TransactionState
    {
        private readonly List<Action> staged = [];
        private bool completed;

        /// <summary>Whether the command has ended. It may have completed its transaction before.</summary>
        public volatile bool IsOver;

        public void Stage(Action commit)
        {
            if (completed) throw new InvalidOperationException("The command transaction has already completed.");
            staged.Add(commit);
        }

        public void Commit()
        {
            if (completed) return;
            completed = true;
            foreach (var commit in staged) commit();
            staged.Clear();
        }

        public void Rollback()
        {
            if (completed) return;
            completed = true;
            staged.Clear();
        }
    }
}

/// <summary>Passes transactional commands to the unit of work, and all others straight on.</summary>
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
