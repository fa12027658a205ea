using Application.Commands;

namespace Application.Accounts;

public sealed partial class AccountSessionService
{
    private async ValueTask<CommandResult> RestoreCoreAsync(long start, CancellationToken cancellationToken)
    {
        if (!backend.IsConfigured || !sessions.TryLoad(out var stored)) return CommandResult.Success();

        var renewed = await RenewAsync(stored, "Session restore failed.", start, cancellationToken);
        return renewed.IsSuccess && Sync is not null && TryGetSession(out var session)
            ? await Sync.SynchronizeAsync(session, () => !IsSuperseded(start), cancellationToken)
            : renewed;
    }

    private ValueTask<CommandResult> RefreshCoreAsync(long start, CancellationToken cancellationToken) =>
        TryGetSession(out var session)
            ? RenewAsync(RenewedElsewhere(session) ?? session, "Session refresh failed.", start, cancellationToken)
            : new(CommandResult.Failure(CommandResultCode.Forbidden, ""));

    /// <summary>
    /// Returns the stored session if another window of the game has renewed it. Tokens work only once, so this window's old ones would
    /// be refused.
    /// </summary>
    private AccountSession? RenewedElsewhere(AccountSession session) =>
        sessions.TryLoad(out var stored) && stored.Subject == session.Subject && stored.RefreshToken != session.RefreshToken ? stored : null;

    /// <summary>Fetches new tokens. If the backend can't be reached, the old ones are kept; if it refuses, the session ends.</summary>
    private async ValueTask<CommandResult> RenewAsync(
        AccountSession session, string refusal, long start, CancellationToken cancellationToken)
    {
        var answer = await backend.RefreshAsync(session, cancellationToken);
        if (IsSuperseded(start)) return CommandResult.Cancelled();
        switch (answer?.Status)
        {
            case AccountAuthenticationStatus.SignedIn:
                return TrySetSession(answer.Session!, "", save: true, start)
                    ? CommandResult.Success()
                    : CommandResult.Cancelled();
            case AccountAuthenticationStatus.TemporarilyUnavailable:
                return TrySetSession(session, answer.Message, save: false, start)
                    ? Unavailable(answer.Message)
                    : CommandResult.Cancelled();
            default:
                if (RenewedElsewhere(session) is { } renewed) return await RenewAsync(renewed, refusal, start, cancellationToken);
                var message = answer?.Message ?? refusal;
                EndSession(message);
                return CommandResult.Failure(CommandResultCode.Forbidden, message);
        }
    }
}
