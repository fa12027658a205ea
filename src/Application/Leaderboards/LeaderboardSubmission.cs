using Application.Accounts;
using Domain.Match.Rankings;
using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>What the backend is told about a result.</summary>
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

    /// <summary>Nothing for a player who isn't signed in.</summary>
    public AccountSession? AuthenticatedSession { get; }
}
