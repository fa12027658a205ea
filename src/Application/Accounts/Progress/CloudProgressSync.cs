using Application.Accounts.Ports;
using Application.Commands;

namespace Application.Accounts.Progress;

/// <summary>
/// Brings the progress on this device and the account's record together, one attempt at a time. The record is read before it is
/// replaced. If another device has written to it since, what was won and spent here is added to what was won and spent there.
/// </summary>
internal sealed class CloudProgressSync(IAccountBackendPort backend, ICloudProgressPort local, IActiveMatchState matches)
{
    private readonly SemaphoreSlim gate = new(1, 1);

    /// <summary>Message of the last attempt; empty when all went well.</summary>
    public string Status { get; private set; } = "";

    /// <summary>Notes that the progress on this device has changed since it was last sent.</summary>
    public void NoteChange()
    {
        if (local.Known is { HasUnsent: false } known) local.Known = known with { HasUnsent = true };
    }

    /// <param name="isWanted">Asked after every answer of the backend; once it returns false, nothing changes any more.</param>
    public async ValueTask<CommandResult> SynchronizeAsync(
        AccountSession session, Func<bool> isWanted, CancellationToken cancellationToken)
    {
        await gate.WaitAsync(cancellationToken);
        try
        {
            if (!isWanted()) return CommandResult.Cancelled();
            var result = await ReadAsync(session, isWanted, cancellationToken);
            if (result.IsSuccess && local.Known is { IsAhead: true } known)
                result = await StoreAsync(session, known, isWanted, cancellationToken);
            if (result.Code != CommandResultCode.Cancelled) Status = result.Message;
            return result;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Status = AccountSessionService.RequestFailed;
            return AccountSessionService.Failed(error);
        }
        finally
        {
            gate.Release();
        }
    }

    private async ValueTask<CommandResult> ReadAsync(
        AccountSession session, Func<bool> isWanted, CancellationToken cancellationToken)
    {
        var answer = await backend.PullProgressAsync(session, cancellationToken);
        if (!isWanted()) return CommandResult.Cancelled();
        var known = local.Known?.Account == session.Subject ? local.Known : null;
        switch (answer?.Status)
        {
            case null:
                throw new InvalidOperationException("Account backend returned no cloud progress result.");
            case CloudProgressReadStatus.Failed:
                return CommandResult.Failure(CommandResultCode.Unavailable, answer.Message);
            case CloudProgressReadStatus.Missing:
                local.Known = new(session.Subject, null, HasUnsent: true);
                break;
            case CloudProgressReadStatus.Found when known is not null && known.IsOwnWork(answer.Snapshot!):
                local.Known = new(session.Subject, answer.Snapshot, HasUnsent: known.IsAhead);
                break;
            case CloudProgressReadStatus.Found when matches.HasActiveMatch:
                return CommandResult.Failure(CommandResultCode.Conflict, "Cloud progress cannot replace a live match.");
            default:
                var record = answer.Snapshot!;
                var joined = Join(record, known);
                local.Apply(joined);
                local.Known = new(session.Subject, record, HasUnsent: !joined.Equals(record));
                break;
        }
        return CommandResult.Success();
    }

    /// <summary>Returns an account's record with all that was won on this device and is in no account yet.</summary>
    /// <param name="known">Null if this device last had another account or none.</param>
    private CloudProgressSnapshot Join(CloudProgressSnapshot record, KnownCloudProgress? known)
    {
        // Another account keeps its own progress. What was won here since it was signed out counts for neither: that account's points may
        // have paid for it, and are still there.
        if (local.Known is not null && known is not { HasUnsent: true }) return record;
        return (known?.Sent ?? known?.Stored) is { } common
            ? record.WithChanges(common, local.Capture(), local.FartherVillage)
            // Without a common state to start from, adding up might count the same progress twice.
            : record.WithBestOf(local.Capture(), local.FartherVillage);
    }

    private async ValueTask<CommandResult> StoreAsync(
        AccountSession session, KnownCloudProgress known, Func<bool> isWanted, CancellationToken cancellationToken)
    {
        var snapshot = local.Capture().WithRestOf(known.Stored);
        local.Known = known with { Sent = snapshot, HasUnsent = false };
        var answer = await backend.PushProgressAsync(session, snapshot, cancellationToken);
        if (answer.IsSuccess && local.Known is { } latest && latest.Account == session.Subject)
            local.Known = latest with { Stored = snapshot, Sent = null };
        return isWanted() ? answer : CommandResult.Cancelled();
    }
}
