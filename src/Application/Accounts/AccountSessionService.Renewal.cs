using Application.Commands;

namespace Application.Accounts;

public sealed partial class AccountSessionService
{
    private async ValueTask<CommandResult> RestoreCoreAsync(long startRevision, CancellationToken cancellationToken)
    {
        if (!backend.IsConfigured || !sessions.TryLoad(out var stored)) return CommandResult.Success();

        var renewed = await RenewAsync(stored, "Session restore failed.", startRevision, cancellationToken);
        return renewed.IsSuccess && Sync is not null && TryGetSession(out var session)
            ? await Sync.SynchronizeAsync(session, () => !IsSuperseded(startRevision), cancellationToken)
            : renewed;
    }

    private ValueTask<CommandResult> RefreshCoreAsync(long startRevision, CancellationToken cancellationToken) =>
        TryGetSession(out var session)
            ? RenewAsync(RenewedElsewhere(session) ?? session, "Session refresh failed.", startRevision, cancellationToken)
            : new(CommandResult.Failure(CommandResultCode.Forbidden, ""));

    /// <summary>
    /// Returns the stored session if another window of the game has renewed it. Tokens work only once, so this window's old ones would
    /// be refused.
    /// </summary>
    private AccountSession? RenewedElsewhere(AccountSession session) =>
        sessions.TryLoad(out var stored) && stored.Subject == session.Subject && stored.RefreshToken != session.RefreshToken ? stored : null;

    /// <summary>Fetches new tokens. If the backend can't be reached, the old ones are kept; if it refuses, the session ends.</summary>
    private async ValueTask<CommandResult> RenewAsync(
        AccountSession session, string fallbackMessage, long startRevision, CancellationToken cancellationToken)
    {
        var answer = await backend.RefreshAsync(session, cancellationToken);
        if (IsSuperseded(startRevision)) return CommandResult.Cancelled();
        switch (answer?.Status)
        {
            case AccountAuthenticationStatus.SignedIn:
                return TrySetSession(answer.Session!, "", save: true, startRevision)
                    ? CommandResult.Success()
                    : CommandResult.Cancelled();
            case AccountAuthenticationStatus.TemporarilyUnavailable:
                return TrySetSession(session, answer.Message, save: false, startRevision)
                    ? Unavailable(answer.Message)
                    : CommandResult.Cancelled();
            default:
                if (RenewedElsewhere(session) is { } renewed) return await RenewAsync(renewed, fallbackMessage, startRevision, cancellationToken);
                var message = answer?.Message ?? fallbackMessage;
                EndSession(message);
                return CommandResult.Failure(CommandResultCode.Forbidden, message);
        }
    }
}
