using Application.Commands;

namespace Application.Accounts;

public interface IAccountDeletionSessionPort
{
    ValueTask<CommandResult> DeleteAccountAsync(CancellationToken cancellationToken);
}
