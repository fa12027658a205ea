namespace Domain.Match.Rankings;

/// <summary>
/// Calculates a player's new score after a match. Against foes of the game the best result counts; against players a rating goes up and
/// down.
/// </summary>
public static class LeaderboardScorePolicy
{
    public const int InitialPvpRating = 1000;
    public const int PvpRatingStep = 25;

    /// <summary>The current score is null for a player who has none yet.</summary>
    public static int NextScore(LeaderboardMode mode, int? currentScore, bool victory, int reportedScore) => mode switch
    {
        LeaderboardMode.Pvp => Math.Max(0, (currentScore ?? InitialPvpRating) + (victory ? PvpRatingStep : -PvpRatingStep)),
        LeaderboardMode.Pve => Math.Max(0, Math.Max(currentScore ?? 0, reportedScore)),
        _ => throw new ArgumentOutOfRangeException(nameof(mode)),
    };
}

public enum LeaderboardMode
{
    Pve = 0,
    Pvp = 1,
}
