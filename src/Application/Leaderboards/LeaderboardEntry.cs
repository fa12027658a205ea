using Domain.Match.Rankings;
using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>One row of a leaderboard.</summary>
public sealed class LeaderboardEntry
{
    public LeaderboardEntry(PlayerId playerId, string playerName, int score, int wins, int losses, DateTimeOffset updatedAt)
    {
        if (playerId.IsEmpty) throw new ArgumentException("Player identity cannot be empty.", nameof(playerId));
        PlayerId = playerId;
        PlayerName = LeaderboardNamePolicy.Normalize(playerName);
        (Score, Wins, Losses) = (Math.Max(0, score), Math.Max(0, wins), Math.Max(0, losses));
        UpdatedAt = updatedAt;
    }

    public PlayerId PlayerId { get; }

    public string PlayerName { get; }

    public int Score { get; }

    public int Wins { get; }

    public int Losses { get; }

    public DateTimeOffset UpdatedAt { get; }
}
