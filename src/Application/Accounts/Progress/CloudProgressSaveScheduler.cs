using Application.Accounts.Ports;
using Application.Commands;
using Application.Scopes;

namespace Application.Accounts.Progress;

/// <summary>Stores progress a few seconds after it changed, so that many changes in a row cost one request.</summary>
internal sealed class CloudProgressSaveScheduler(CloudProgressSync sync, IAccountSessionAccessor sessions, IAsyncDelay delay)
    : ICloudProgressSaveScheduler, IDisposable
{
    public static readonly TimeSpan PushDelay = TimeSpan.FromSeconds(5);

    private readonly Lock gate = new();
    private readonly ScopeLifetime lifetime = new();
    private Task pending = Task.CompletedTask;
    private bool changed;

    /// <summary>Result of the last attempt to store progress.</summary>
    public CommandResult LastResult { get; private set; } = CommandResult.Success();

    /// <summary>While no player is signed in, the change is only noted. It is stored when its account is signed in again.</summary>
    public void Schedule()
    {
        sync.NoteChange();
        RetryUnsaved();
    }

    public void RetryUnsaved()
    {
        lock (gate)
        {
            changed = true;
            if (!lifetime.IsDisposed && pending.IsCompleted && sessions.TryGetSession(out _)) pending = RunAsync();
        }
    }

    public void Dispose() => lifetime.Dispose();

    /// <summary>Stores the progress, and does so again if it changed during the attempt.</summary>
    private async Task RunAsync()
    {
        while (changed)
        {
            try
            {
                await delay.DelayAsync(PushDelay, lifetime.Token);
                changed = false;
                if (!sessions.TryGetSession(out var session)) return;
                LastResult = await sync.SynchronizeAsync(
                    session, () => sessions.TryGetSession(out var now) && now.Subject == session.Subject, lifetime.Token);
            }
            catch (OperationCanceledException)
            {
                LastResult = CommandResult.Cancelled();
                return;
            }
        }
    }
}

public interface ICloudProgressSaveScheduler
{
    /// <summary>Has the changed progress of this device stored with the account soon.</summary>
    void Schedule();

    /// <summary>Tries again to store progress that couldn't be stored so far, if there is any.</summary>
    void RetryUnsaved();
}
