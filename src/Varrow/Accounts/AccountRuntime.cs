using Application.Accounts;
using Application.Accounts.Ports;
using Application.Accounts.Progress;
using Application.Commands;
using Application.Queries;
using Application.Scopes;
using Application.Transactions;
using SharedKernel.Identifiers;

namespace Varrow.Accounts;

/// <summary>
/// Keeps a game's account while the program runs: it resumes the last session and renews it in time. Created only where the service is
/// configured.
/// </summary>
public abstract class AccountRuntime : Component, IActiveMatchState, IAccountSessionAccessor, IAccountPresentationScope
{
    /// <summary>Real seconds between two checks of whether the session must be renewed.</summary>
    private const float CheckInterval = 2;

    /// <summary>
    /// Wait for the next attempt after the service couldn't be reached. A machine that wakes up has its network only some seconds
    /// later.
    /// </summary>
    private static readonly TimeSpan RetryInterval = TimeSpan.FromSeconds(15);

    private readonly TaskCompletionSource ready = new();
    private AccountScope scope = null!;

    /// <summary>Completes when the last session was resumed, or could not be.</summary>
    public Task Ready => ready.Task;

    public abstract bool HasActiveMatch { get; }

    public bool IsConfigured => SupabaseConfig.IsConfigured;

    public ICommandBus Commands => scope.Commands;

    public IQueryBus Queries => scope.Queries;

    /// <summary>Id in whose name the account's commands are given. It doesn't belong to a player.</summary>
    protected abstract string Actor { get; }

    /// <summary>Null where progress stays on the device.</summary>
    protected virtual ICloudProgressPort? Progression => null;

    protected ICloudProgressSaveScheduler? ProgressSaves => scope.ProgressSaves;

    public bool TryGetSession([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out AccountSession? session)
    {
        session = null;
        return scope is not null && scope.Sessions.TryGetSession(out session);
    }

    protected virtual IPostSignInAdoptionHook MakeAdoption() => new NoOpPostSignInAdoptionHook();

    protected override void OnCreate() => scope = new(new(
        new SupabaseAccountBackend(SupabaseConfig.Url, SupabaseConfig.AnonKey),
        new PlayerPrefsAccountSessionStore(),
        Progression,
        MakeAdoption(),
        this,
        new SystemAsyncDelay(),
        new ScopeCommandContextFactory(PlayerId.Parse(Actor), CommandScope.Game, CommandAuthority.Player, new NewCorrelationIdSource()),
        new CompatibilityCommandUnitOfWork(),
        synchronizeProgress: Progression is not null));

    protected override void OnStart() => Run(KeepSessionFresh());

    protected override void OnDestroy() => scope.Dispose();

    /// <summary>Renews the session if a player is signed in. Returns false if it must still be renewed.</summary>
    public async Task<bool> RefreshAsync()
    {
        if (!TryGetSession(out _)) return true;
        var answer = await Commands.DispatchAsync(new RefreshAccountSessionCommand());
        ProgressSaves?.RetryUnsaved();
        return answer.IsSuccess;
    }

    /// <summary>Resumes the last session. Returns false if it may still have to be renewed.</summary>
    private async Task<bool> RestoreAsync()
    {
        try
        {
            return (await Commands.DispatchAsync(new RestoreAccountSessionCommand())).IsSuccess;
        }
        finally
        {
            ready.SetResult();
        }
    }

    private IEnumerator<Wait> KeepSessionFresh()
    {
        for (var renewal = RestoreAsync();; renewal = RefreshAsync())
        {
            while (!renewal.IsCompleted) yield return Wait.Frame;
            var interval = renewal is { IsCompletedSuccessfully: true, Result: true } ? AccountSessionService.RefreshInterval : RetryInterval;
            // The calendar counts as well: a machine that slept has counted no seconds, but its session has run out.
            var (dueOnGameClock, dueOnCalendar) = (Clock.RealNow + interval.TotalSeconds, DateTime.UtcNow + interval);
            while (Clock.RealNow < dueOnGameClock && DateTime.UtcNow < dueOnCalendar) yield return Wait.RealSeconds(CheckInterval);
        }
    }
}
