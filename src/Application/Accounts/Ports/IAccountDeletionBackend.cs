using Application.Commands;

namespace Application.Accounts.Ports;

/// <summary>A backend that can delete accounts implements this as well.</summary>
public interface IAccountDeletionBackend
{
    ValueTask<CommandResult> DeleteOwnAccountAsync(AccountSession session, CancellationToken cancellationToken);
}
