using Application.Accounts.Progress;
using Application.Commands;

namespace Application.Accounts;

public sealed partial class AccountSessionService
{
    private delegate ValueTask<AccountAuthenticationResult> Authentication(
        string email, string password, CancellationToken cancellationToken);

    private async ValueTask<CommandResult> AuthenticateAsync(
        Authentication authenticate, string email, string password, long start, CancellationToken cancellationToken)
    {
        if (!backend.IsConfigured) return Unavailable("Account services are not configured.");
        if (string.IsNullOrWhiteSpace(email) || string.IsNullOrWhiteSpace(password))
            return CommandResult.Failure(CommandResultCode.Invalid, "Email and password are required.");

        var answer = await authenticate(email.Trim(), password, cancellationToken);
        if (IsSuperseded(start)) return CommandResult.Cancelled();
        if (answer is null) throw new InvalidOperationException("Account backend returned no authentication result.");
        if (answer.Status == AccountAuthenticationStatus.SignedIn)
            return await BeginFreshSessionAsync(answer.Session!, start, cancellationToken);

        SetStatus(answer.Message);
        return answer.Status == AccountAuthenticationStatus.ConfirmationRequired
            ? CommandResult.Success(answer.Message)
            : Unavailable(answer.Message);
    }

    /// <summary>Brings the progress of the account and of this device together: what the account has stored wins.</summary>
    private async ValueTask<CommandResult> BeginFreshSessionAsync(
        AccountSession session, long start, CancellationToken cancellationToken)
    {
        if (!TrySetSession(session, "", save: true, start)) return CommandResult.Cancelled();
        if (progression is null) return CommandResult.Success();

        try
        {
            await adoption.TryAdoptAsync(session, cancellationToken);
        }
        catch (Exception) when (!cancellationToken.IsCancellationRequested)
        {
            // Signing in doesn't depend on it, and the next sign-in tries again.
        }
        if (IsSuperseded(start)) return CommandResult.Cancelled();

        var stored = await backend.PullProgressAsync(session, cancellationToken);
        if (IsSuperseded(start)) return CommandResult.Cancelled();
        switch (stored?.Status)
        {
            case null:
                throw new InvalidOperationException("Account backend returned no cloud progress result.");
            case CloudProgressReadStatus.Missing:
                return await PushProgressAsync(progression, session, start, cancellationToken);
            case CloudProgressReadStatus.Failed:
                SetStatus(stored.Message);
                return Unavailable(stored.Message);
            case CloudProgressReadStatus.Found when matches.HasActiveMatch:
                const string refusal = "Cloud progress cannot replace a live match.";
                SetStatus(refusal);
                return CommandResult.Failure(CommandResultCode.Conflict, refusal);
            default:
                progression.Apply(stored.Snapshot!);
                SetStatus("");
                return CommandResult.Success();
        }
    }

    private async ValueTask<CommandResult> PushProgressAsync(
        ICloudProgressPort local, AccountSession session, long start, CancellationToken cancellationToken)
    {
        var pushed = await backend.PushProgressAsync(session, local.Capture(), cancellationToken);
        return TrySetSession(session, pushed.Message, save: false, start) ? pushed : CommandResult.Cancelled();
    }
}
