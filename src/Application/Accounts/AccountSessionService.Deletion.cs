using Application.Accounts.Ports;
using Application.Accounts.Progress;
using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Accounts;

public sealed partial class AccountSessionService
{
    private async ValueTask<CommandResult> DeleteAccountCoreAsync(CancellationToken cancellationToken)
    {
        if (matches.HasActiveMatch)
        {
            return CommandResult.Failure(
                CommandResultCode.Conflict, "Return to the campaign map before deleting your account.");
        }
        if (!TryGetSession(out var session)) return CommandResult.Failure(CommandResultCode.Forbidden, "Sign in first.");
        if (backend is not IAccountDeletionBackend deletion) return Unavailable("Account deletion is unavailable.");

        SetDeleting(true);
        try
        {
            var deleted = await deletion.DeleteOwnAccountAsync(session, cancellationToken);
            if (!deleted.IsSuccess)
            {
                SetStatus(deleted.Message);
                return deleted;
            }

            var deletedProgress = progression?.Capture();
            EndSession("");
            if (deletedProgress is not null)
            {
                progression!.Apply(EmptyProgressLike(deletedProgress));
                progression.Known = null;
            }
            deletionCleanup?.ClearLocalIdentity();
            return CommandResult.Success("Shared Zevrin account and Kelmar cloud progress deleted.");
        }
        finally
        {
            SetDeleting(false);
        }
    }

    /// <summary>Returns empty progress that still lists every known upgrade, at level 0.</summary>
    private static CloudProgressSnapshot EmptyProgressLike(CloudProgressSnapshot deletedProgress) =>
        new(0, 0, deletedProgress.Upgrades.Keys.Select(id => new KeyValuePair<CatalogId, int>(id, 0)), campRewardClaims: []);

    private void SetDeleting(bool value)
    {
        lock (stateGate) deleting = value;
    }
}
