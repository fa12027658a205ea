using Application.Commands;

namespace Application.Transactions;

/// <summary>Runs transactional commands one at a time.</summary>
public interface ICommandUnitOfWork
{
    ValueTask<CommandResult> ExecuteAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken);
}
