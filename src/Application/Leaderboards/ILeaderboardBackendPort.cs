using Application.Accounts;
using Application.Commands;
using Domain.Match.Rankings;
using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>The hosted service that keeps the leaderboards. Players without an account have no session.</summary>
public interface ILeaderboardBackendPort
{
    bool IsConfigured { get; }

    ValueTask<CommandResult> SubmitAuthoritativeAsync(LeaderboardSubmission submission, CancellationToken cancellationToken);

    ValueTask<LeaderboardFetchResult> FetchAsync(
        LeaderboardMode mode, PlayerId identity, AccountSession? session, CancellationToken cancellationToken);

    ValueTask<CommandResult> SetNameAsync(
        PlayerId identity, string playerName, AccountSession? session, CancellationToken cancellationToken);

    /// <summary>Moves the rows that a player earned without an account to the account he signed in to.</summary>
    ValueTask<CommandResult> AdoptAnonymousAsync(
        AccountSession session, PlayerId anonymousId, CancellationToken cancellationToken);
}

/// <summary>A match result as it is reported to the backend.</summary>
public sealed class LeaderboardSubmission
{
    public LeaderboardSubmission(
        MatchSessionId resultId, PlayerId identity, string playerName, AccountSession? authenticatedSession)
    {
        if (resultId.IsEmpty) throw new ArgumentException("Result identity cannot be empty.", nameof(resultId));
        if (identity.IsEmpty) throw new ArgumentException("Leaderboard identity cannot be empty.", nameof(identity));
        (ResultId, Identity, AuthenticatedSession) = (resultId, identity, authenticatedSession);
        PlayerName = LeaderboardNamePolicy.Normalize(playerName);
    }

    public MatchSessionId ResultId { get; }

    public PlayerId Identity { get; }

    public string PlayerName { get; }

    /// <summary>Null for a player who isn't signed in.</summary>
    public AccountSession? AuthenticatedSession { get; }
}

/// <summary>The backend's answer to a request for a leaderboard.</summary>
public sealed class LeaderboardFetchResult
{
    private LeaderboardFetchResult(
        bool available, IEnumerable<LeaderboardEntry>? entries, LeaderboardEntry? ownEntry, string? message) =>
        (Available, Entries, OwnEntry, Message) = (available, Arguments.Copy(entries), ownEntry, message ?? "");

    public bool Available { get; }

    public IReadOnlyList<LeaderboardEntry> Entries { get; }

    /// <summary>The player's own row, wherever on the board it stands.</summary>
    public LeaderboardEntry? OwnEntry { get; }

    public string Message { get; }

    public static LeaderboardFetchResult Found(IEnumerable<LeaderboardEntry>? entries, LeaderboardEntry? ownEntry) =>
        new(true, entries, ownEntry, "");

    public static LeaderboardFetchResult Unavailable(string? message) => new(false, null, null, message);
}
