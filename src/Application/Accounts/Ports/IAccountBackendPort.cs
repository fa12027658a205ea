using Application.Accounts.Progress;
using Application.Commands;

namespace Application.Accounts.Ports;

/// <summary>The hosted service that knows the accounts. How long it may take is its own business.</summary>
public interface IAccountBackendPort
{
    /// <summary>Whether there is an address and a key to reach it.</summary>
    bool IsConfigured { get; }

    ValueTask<AccountAuthenticationResult> SignUpAsync(string email, string password, CancellationToken cancellationToken);

    ValueTask<AccountAuthenticationResult> SignInAsync(string email, string password, CancellationToken cancellationToken);

    /// <summary>A session with fresh tokens. It fails only when the old ones are refused.</summary>
    ValueTask<AccountAuthenticationResult> RefreshAsync(AccountSession session, CancellationToken cancellationToken);

    ValueTask<CloudProgressReadResult> PullProgressAsync(AccountSession session, CancellationToken cancellationToken);

    /// <summary>Replaces what the account had stored.</summary>
    ValueTask<CommandResult> PushProgressAsync(
        AccountSession session, CloudProgressSnapshot snapshot, CancellationToken cancellationToken);
}

/// <summary>A backend that can delete accounts implements this as well.</summary>
public interface IAccountDeletionBackend
{
    ValueTask<CommandResult> DeleteOwnAccountAsync(AccountSession session, CancellationToken cancellationToken);
}

/// <summary>Removes what on this device still names the owner of a deleted account.</summary>
public interface IAccountDeletionCleanup
{
    void ClearLocalIdentity();
}
