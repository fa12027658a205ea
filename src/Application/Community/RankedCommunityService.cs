using Application.Accounts;

namespace Application.Community;

/// <summary>Ranked boards and clans (Tayps). Boards and searches are open to all players, the rest only to those who are signed in.</summary>
public sealed class RankedCommunityService(IRankedCommunityBackend backend, IAccountSessionAccessor accounts)
{
    private readonly IRankedCommunityBackend backend = Arguments.Required(backend);
    private readonly IAccountSessionAccessor accounts = Arguments.Required(accounts);

    public bool SignedIn => accounts.TryGetSession(out _);

    /// <summary>Returns the board of one mode, "pve" or "pvp".</summary>
    public ValueTask<RankedBoard> BoardAsync(
        string mode, RankingPeriod period, RankingSubject subject, CancellationToken cancellationToken = default)
    {
        if (mode is not ("pve" or "pvp")) throw new ArgumentOutOfRangeException(nameof(mode), mode, "Unknown ranked mode.");
        RequireDefined(period, nameof(period));
        RequireDefined(subject, nameof(subject));
        return backend.BoardAsync(mode, period, subject, Session, cancellationToken);
    }

    public ValueTask<CommunitySearch> SearchAsync(
        string? search, bool players, CancellationToken cancellationToken = default) =>
        backend.SearchAsync(search ?? "", players, Session, cancellationToken);

    public ValueTask<TaypState> StateAsync(CancellationToken cancellationToken = default) =>
        backend.StateAsync(RequireSession(), cancellationToken);

    public ValueTask SetNameAsync(string name, CancellationToken cancellationToken = default) =>
        backend.SetNameAsync(name, RequireSession(), cancellationToken);

    /// <summary>Has the backend carry out an action. The backend knows which of the values the action needs.</summary>
    public ValueTask ActAsync(
        TaypAction action, string taypId, string playerId, string name, bool closed,
        CancellationToken cancellationToken = default)
    {
        RequireDefined(action, nameof(action));
        return backend.ActAsync(action, taypId, playerId, name, closed, RequireSession(), cancellationToken);
    }

    private AccountSession? Session => accounts.TryGetSession(out var session) ? session : null;

    private AccountSession RequireSession() =>
        Session ?? throw new InvalidOperationException("Sign in to manage Tayps and see your placement.");

    private static void RequireDefined<T>(T value, string name)
        where T : struct, Enum
    {
        if (!Enum.IsDefined(value)) throw new ArgumentOutOfRangeException(name, value, $"Unknown {typeof(T).Name}.");
    }
}

public interface IRankedCommunityScope
{
    RankedCommunityService Community { get; }
}
