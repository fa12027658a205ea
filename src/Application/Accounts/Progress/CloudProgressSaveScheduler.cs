using Application.Accounts.Ports;
using Application.Commands;
using Application.Scopes;

namespace Application.Accounts.Progress;

/// <summary>Stores progress a little after it changed, so that many changes in a row cost one request.</summary>
public sealed class CloudProgressSaveScheduler : ICloudProgressSaveScheduler, IDisposable
{
    public static readonly TimeSpan PushDelay = TimeSpan.FromSeconds(5);

    private readonly Lock gate = new();
    private readonly IAccountBackendPort backend;
    private readonly IAccountSessionAccessor sessions;
    private readonly ICloudProgressPort progression;
    private readonly IAsyncDelay delay;
    private readonly ScopeLifetime lifetime = new();
    private Task pending = Task.CompletedTask;

    public CloudProgressSaveScheduler(
        IAccountBackendPort backend, IAccountSessionAccessor sessions, ICloudProgressPort progression, IAsyncDelay delay)
    {
        this.backend = Arguments.Required(backend);
        this.sessions = Arguments.Required(sessions);
        this.progression = Arguments.Required(progression);
        this.delay = Arguments.Required(delay);
    }

    /// <summary>What came of the last attempt.</summary>
    public CommandResult LastResult { get; private set; } = CommandResult.Success();

    /// <summary>Does nothing while a save is on its way, which will carry this change too, or while nobody is signed in.</summary>
    public void Schedule()
    {
        lock (gate)
        {
            if (!lifetime.IsDisposed && pending.IsCompleted && sessions.TryGetSession(out _))
                pending = PushAfterDelayAsync();
        }
    }

    public void Dispose() => lifetime.Dispose();

    private async Task PushAfterDelayAsync()
    {
        try
        {
            await delay.DelayAsync(PushDelay, lifetime.Token);
            if (sessions.TryGetSession(out var session))
                LastResult = await backend.PushProgressAsync(session, progression.Capture(), lifetime.Token);
        }
        catch (OperationCanceledException)
        {
            LastResult = CommandResult.Cancelled();
        }
    }
}
