using Application.Accounts.Ports;
using Application.Commands;
using Application.Scopes;

namespace Application.Accounts.Progress;

/// <summary>Stores progress a little after it changed, so that many changes in a row cost one request.</summary>
internal sealed class CloudProgressSaveScheduler(CloudProgressSync sync, IAccountSessionAccessor sessions, IAsyncDelay delay)
    : ICloudProgressSaveScheduler, IDisposable
{
    public static readonly TimeSpan PushDelay = TimeSpan.FromSeconds(5);

    private readonly Lock gate = new();
    private readonly ScopeLifetime lifetime = new();
    private Task pending = Task.CompletedTask;
    private bool changed;

    /// <summary>What came of the last attempt.</summary>
    public CommandResult LastResult { get; private set; } = CommandResult.Success();

    /// <summary>While nobody is signed in the change is only noted, for the next time that its account is.</summary>
    public void Schedule()
    {
        sync.NoteChange();
        CatchUp();
    }

    public void CatchUp()
    {
        lock (gate)
        {
            changed = true;
            if (!lifetime.IsDisposed && pending.IsCompleted && sessions.TryGetSession(out _)) pending = RunAsync();
        }
    }

    public void Dispose() => lifetime.Dispose();

    /// <summary>What changes while an attempt is under way is stored by one more.</summary>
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
    /// <summary>The progress on this device has changed and should be stored with the account soon.</summary>
    void Schedule();

    /// <summary>Tries again what didn't succeed so far, if anything.</summary>
    void CatchUp();
}
