using Application.Accounts.Progress;
using Application.Commands;

namespace Application.Accounts.Ports;

/// <summary>The hosted service that knows the accounts. It decides itself how long a request may take.</summary>
public interface IAccountBackendPort
{
    /// <summary>Whether the service's address and key are configured.</summary>
    bool IsConfigured { get; }

    ValueTask<AccountAuthenticationResult> SignUpAsync(string email, string password, CancellationToken cancellationToken);

    ValueTask<AccountAuthenticationResult> SignInAsync(string email, string password, CancellationToken cancellationToken);

    /// <summary>Returns the session with new tokens. Fails only when the old ones are refused.</summary>
    ValueTask<AccountAuthenticationResult> RefreshAsync(AccountSession session, CancellationToken cancellationToken);

    ValueTask<CloudProgressReadResult> PullProgressAsync(AccountSession session, CancellationToken cancellationToken);

    /// <summary>Replaces the progress that is stored with the account.</summary>
    ValueTask<CommandResult> PushProgressAsync(
        AccountSession session, CloudProgressSnapshot snapshot, CancellationToken cancellationToken);
}

/// <summary>Implemented by backends that can also delete accounts.</summary>
public interface IAccountDeletionBackend
{
    ValueTask<CommandResult> DeleteOwnAccountAsync(AccountSession session, CancellationToken cancellationToken);
}

/// <summary>Removes the data on this device that still names the owner of a deleted account.</summary>
public interface IAccountDeletionCleanup
{
    void ClearLocalIdentity();
}
