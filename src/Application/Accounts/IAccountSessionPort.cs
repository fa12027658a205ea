using Application.Commands;

namespace Application.Accounts;

/// <summary>Signs players up, in and out, and keeps them signed in.</summary>
public interface IAccountSessionPort
{
    AccountSessionReadModel Read();

    ValueTask<CommandResult> SignUpAsync(string email, string password, CancellationToken cancellationToken);

    ValueTask<CommandResult> SignInAsync(string email, string password, CancellationToken cancellationToken);

    /// <summary>Resumes the session that was stored when the program last ran.</summary>
    ValueTask<CommandResult> RestoreAsync(CancellationToken cancellationToken);

    /// <summary>Renews the tokens of the present session.</summary>
    ValueTask<CommandResult> RefreshAsync(CancellationToken cancellationToken);

    CommandResult SignOut();
}

public interface IAccountDeletionSessionPort
{
    ValueTask<CommandResult> DeleteAccountAsync(CancellationToken cancellationToken);
}
