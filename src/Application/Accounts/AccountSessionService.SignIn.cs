using Application.Commands;

namespace Application.Accounts;

public sealed partial class AccountSessionService
{
    private delegate ValueTask<AccountAuthenticationResult> Authentication(
        string email, string password, CancellationToken cancellationToken);

    private async ValueTask<CommandResult> AuthenticateAsync(
        Authentication authenticate, string email, string password, long startRevision, CancellationToken cancellationToken)
    {
        if (!backend.IsConfigured) return Unavailable("Account services are not configured.");
        if (string.IsNullOrWhiteSpace(email) || string.IsNullOrWhiteSpace(password))
            return CommandResult.Failure(CommandResultCode.Invalid, "Email and password are required.");

        var answer = await authenticate(email.Trim(), password, cancellationToken);
        if (IsSuperseded(startRevision)) return CommandResult.Cancelled();
        if (answer is null) throw new InvalidOperationException("Account backend returned no authentication result.");
        if (answer.Status == AccountAuthenticationStatus.SignedIn)
            return await BeginFreshSessionAsync(answer.Session!, startRevision, cancellationToken);

        SetStatus(answer.Message);
        return answer.Status == AccountAuthenticationStatus.ConfirmationRequired
            ? CommandResult.Success(answer.Message)
            : Unavailable(answer.Message);
    }

    private async ValueTask<CommandResult> BeginFreshSessionAsync(
        AccountSession session, long startRevision, CancellationToken cancellationToken)
    {
        if (!TrySetSession(session, "", save: true, startRevision)) return CommandResult.Cancelled();
        if (Sync is null) return CommandResult.Success();

        try
        {
            await adoption.TryAdoptAsync(session, cancellationToken);
        }
        catch (Exception) when (!cancellationToken.IsCancellationRequested)
        {
            // Signing in doesn't depend on this, and the next sign-in tries it again.
        }
        return await Sync.SynchronizeAsync(session, () => !IsSuperseded(startRevision), cancellationToken);
    }
}
