using Application.Accounts;
using Application.Commands;
using Domain.Match.Rankings;
using Domain.Match.Session;
using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>
/// Reports match results, and fetches and keeps leaderboards. Results are sent one at a time, so that none is counted twice; boards and
/// names don't wait for them.
/// </summary>
public sealed class LeaderboardService(
    ILeaderboardBackendPort backend, ILeaderboardIdentityStore identity, IAccountSessionAccessor accounts)
    : IDisposable
{
    public const int TopEntryCount = 10;

    private readonly Lock stateGate = new();
    private readonly SemaphoreSlim operationGate = new(1, 1);
    private readonly ILeaderboardBackendPort backend = Arguments.Required(backend);
    private readonly ILeaderboardIdentityStore identity = Arguments.Required(identity);
    private readonly IAccountSessionAccessor accounts = Arguments.Required(accounts);
    private readonly HashSet<MatchSessionId> submitted = [];
    private readonly Dictionary<LeaderboardMode, LeaderboardReadModel> boards = [];
    private volatile bool disposed;

    /// <summary>The owner of the signed-in account, or else the anonymous player of this device.</summary>
    public PlayerId CurrentIdentity => Resolve().Identity;

    public async ValueTask<CommandResult> SubmitAsync(
        AuthoritativeMatchResult result, PlayerId authorizedActor, CancellationToken cancellationToken)
    {
        ArgumentNullException.ThrowIfNull(result);
        ThrowIfDisposed();
        if (result.Classification == PvPMatchClassification.UnrankedPractice)
        {
            return CommandResult.Failure(
                CommandResultCode.Forbidden, "Practice matches with bots cannot submit ranked results.");
        }

        await operationGate.WaitAsync(cancellationToken);
        try
        {
            return await BackendCalls.AttemptAsync(
                () => SubmitOnceAsync(result, authorizedActor, cancellationToken),
                "Leaderboard unavailable; gameplay progress is unaffected.");
        }
        finally
        {
            operationGate.Release();
        }
    }

    public async ValueTask<CommandResult> RefreshAsync(LeaderboardMode mode, CancellationToken cancellationToken)
    {
        const string unavailable = "Leaderboard unavailable.";
        ThrowIfDisposed();
        LeaderboardFetchResult? fetched;
        try
        {
            var (player, session) = Resolve();
            fetched = await backend.FetchAsync(mode, player, session, cancellationToken);
        }
        catch (OperationCanceledException)
        {
            return CommandResult.Cancelled();
        }
        catch (Exception)
        {
            fetched = null;
        }

        if (fetched is not { Available: true })
        {
            var message = fetched?.Message ?? unavailable;
            Store(new(mode, false, null, null, message));
            return CommandResult.Failure(CommandResultCode.Unavailable, message);
        }
        var best = fetched.Entries.OrderByDescending(entry => entry.Score).ThenBy(entry => entry.UpdatedAt).Take(TopEntryCount);
        Store(new(mode, true, best, fetched.OwnEntry, ""));
        return CommandResult.Success();
    }

    /// <summary>Changes the player's name. It stays changed on this device even if the backend refuses it.</summary>
    public async ValueTask<CommandResult> SetNameAsync(string playerName, CancellationToken cancellationToken)
    {
        ThrowIfDisposed();
        var name = LeaderboardNamePolicy.Normalize(playerName);
        identity.PlayerName = name;
        return await BackendCalls.AttemptAsync(
            () =>
            {
                var (player, session) = Resolve();
                return backend.SetNameAsync(player, name, session, cancellationToken);
            },
            "Name saved locally; leaderboard update is unavailable.");
    }

    public LeaderboardReadModel Read(LeaderboardMode mode)
    {
        lock (stateGate)
        {
            return boards.TryGetValue(mode, out var board)
                ? board
                : new(mode, false, null, null, "Leaderboard not loaded.");
        }
    }

    public void Dispose() => disposed = true;

    private async ValueTask<CommandResult> SubmitOnceAsync(
        AuthoritativeMatchResult result, PlayerId authorizedActor, CancellationToken cancellationToken)
    {
        var (player, session) = Resolve();
        if (authorizedActor != result.Actor || result.Actor != player)
        {
            return CommandResult.Failure(
                CommandResultCode.Forbidden, "The authoritative result does not belong to this player.");
        }
        if (submitted.Contains(result.ResultId))
            return CommandResult.Failure(CommandResultCode.Conflict, "This match result was already submitted.");

        var answer = await backend.SubmitAuthoritativeAsync(
            new(result.ResultId, player, identity.PlayerName, session), cancellationToken);
        if (answer.IsSuccess) submitted.Add(result.ResultId);
        return answer;
    }

    private (PlayerId Identity, AccountSession? Session) Resolve() =>
        accounts.TryGetSession(out var session) ? (session.Subject, session) : (identity.AnonymousId, null);

    private void Store(LeaderboardReadModel board)
    {
        lock (stateGate) boards[board.Mode] = board;
    }

    private void ThrowIfDisposed()
    {
        if (disposed) throw new ObjectDisposedException(nameof(LeaderboardService));
    }
}
