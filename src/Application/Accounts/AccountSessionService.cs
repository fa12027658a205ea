using System.Diagnostics.CodeAnalysis;
using Application.Accounts.Ports;
using Application.Accounts.Progress;
using Application.Commands;

namespace Application.Accounts;

/// <summary>
/// Owns the player's session. Requests to the backend run one at a time; reading and signing out never wait for them. An answer counts
/// only if the revision hasn't changed since the request, so a player who signed out meanwhile stays signed out.
/// </summary>
public sealed partial class AccountSessionService
    : IAccountSessionPort, IAccountSessionAccessor, IAccountDeletionSessionPort, IDisposable
{
    internal const string RequestFailed = "Request failed; check your connection and try again.";

    /// <summary>Time after which the host should have the tokens renewed.</summary>
    public static readonly TimeSpan RefreshInterval = TimeSpan.FromSeconds(1500);

    private readonly Lock stateGate = new();
    private readonly SemaphoreSlim operationGate = new(1, 1);
    private readonly IAccountBackendPort backend;
    private readonly IAccountSessionStore sessions;
    private readonly ICloudProgressPort? progression;
    private readonly IPostSignInAdoptionHook adoption;
    private readonly IActiveMatchState matches;
    private readonly IAccountDeletionCleanup? deletionCleanup;

    private AccountSession? current;
    private string status = "";
    private bool disposed;
    private bool deleting;
    private long revision;

    /// <summary>Without <paramref name="synchronizeProgress"/>, the account's progress is never read or changed.</summary>
    public AccountSessionService(
        IAccountBackendPort backend,
        IAccountSessionStore sessions,
        ICloudProgressPort? progression,
        IPostSignInAdoptionHook adoption,
        IActiveMatchState matches,
        IAccountDeletionCleanup? deletionCleanup,
        bool synchronizeProgress)
    {
        this.backend = Arguments.Required(backend);
        this.sessions = Arguments.Required(sessions);
        this.progression = synchronizeProgress ? Arguments.Required(progression) : null;
        this.adoption = Arguments.Required(adoption);
        this.matches = Arguments.Required(matches);
        if (this.progression is not null) Sync = new(backend, this.progression, matches);
        this.deletionCleanup = deletionCleanup;
    }

    /// <summary>Keeps the progress of the account and of this device in step; null where progress stays on the device.</summary>
    internal CloudProgressSync? Sync { get; }

    public AccountSessionReadModel Read()
    {
        lock (stateGate)
        {
            var shown = status.Length > 0 || current is null ? status : Sync?.Status ?? "";
            return new(backend.IsConfigured, current is not null, current?.Subject ?? default, current?.Email ?? "", shown);
        }
    }

    /// <summary>Returns the current session. There is none while its account is being deleted.</summary>
    public bool TryGetSession([NotNullWhen(true)] out AccountSession? session)
    {
        lock (stateGate)
        {
            session = deleting ? null : current;
            return session is not null;
        }
    }

    public ValueTask<CommandResult> SignUpAsync(string email, string password, CancellationToken cancellationToken) =>
        ExecuteExclusiveAsync(
            startRevision => AuthenticateAsync(backend.SignUpAsync, email, password, startRevision, cancellationToken), cancellationToken);

    public ValueTask<CommandResult> SignInAsync(string email, string password, CancellationToken cancellationToken) =>
        ExecuteExclusiveAsync(
            startRevision => AuthenticateAsync(backend.SignInAsync, email, password, startRevision, cancellationToken), cancellationToken);

    public ValueTask<CommandResult> RestoreAsync(CancellationToken cancellationToken) =>
        ExecuteExclusiveAsync(startRevision => RestoreCoreAsync(startRevision, cancellationToken), cancellationToken);

    public ValueTask<CommandResult> RefreshAsync(CancellationToken cancellationToken) =>
        ExecuteExclusiveAsync(startRevision => RefreshCoreAsync(startRevision, cancellationToken), cancellationToken);

    public ValueTask<CommandResult> DeleteAccountAsync(CancellationToken cancellationToken) =>
        ExecuteExclusiveAsync(_ => DeleteAccountCoreAsync(cancellationToken), cancellationToken);

    public CommandResult SignOut()
    {
        ThrowIfDisposed();
        lock (stateGate)
        {
            if (deleting) return CommandResult.Failure(CommandResultCode.Conflict, "Account deletion is in progress.");
            EndSession("");
        }
        return CommandResult.Success();
    }

    /// <summary>Requests that still wait for the backend change nothing after this.</summary>
    public void Dispose()
    {
        lock (stateGate)
        {
            disposed = true;
            revision++;
        }
    }

    internal static CommandResult Failed(Exception error) => Unavailable($"{RequestFailed} {error.GetType().Name}");

    private static CommandResult Unavailable(string message) =>
        CommandResult.Failure(CommandResultCode.Unavailable, message);

    private async ValueTask<CommandResult> ExecuteExclusiveAsync(
        Func<long, ValueTask<CommandResult>> operation, CancellationToken cancellationToken)
    {
        ThrowIfDisposed();
        await operationGate.WaitAsync(cancellationToken);
        try
        {
            return await operation(ReadRevision());
        }
        catch (OperationCanceledException)
        {
            return CommandResult.Cancelled();
        }
        catch (Exception error)
        {
            SetStatus(RequestFailed);
            return Failed(error);
        }
        finally
        {
            operationGate.Release();
        }
    }

    private long ReadRevision()
    {
        lock (stateGate) return revision;
    }

    /// <summary>Whether the player has signed out, or the service was disposed, since the request began.</summary>
    private bool IsSuperseded(long startRevision)
    {
        lock (stateGate) return disposed || revision != startRevision;
    }

    private void SetStatus(string newStatus)
    {
        lock (stateGate) status = newStatus;
    }

    /// <summary>Makes a session the current one, and stores it for the next start of the program if <paramref name="save"/> is set.</summary>
    private bool TrySetSession(AccountSession session, string newStatus, bool save, long startRevision)
    {
        lock (stateGate)
        {
            if (IsSuperseded(startRevision)) return false;
            (current, status) = (session, newStatus);
            if (save) sessions.Save(session);
            return true;
        }
    }

    private void EndSession(string newStatus)
    {
        lock (stateGate)
        {
            revision++;
            // Another window of the game may have signed another player in, whose session must stay.
            if (current is null || !sessions.TryLoad(out var stored) || stored.Subject == current.Subject) sessions.Clear();
            (current, status) = (null, newStatus);
        }
    }

    private void ThrowIfDisposed()
    {
        lock (stateGate)
        {
            if (disposed) throw new ObjectDisposedException(nameof(AccountSessionService));
        }
    }
}
