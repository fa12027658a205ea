namespace Domain.Match.Rankings;

/// <summary>
/// Decides what becomes of the leaderboard row of a player without an account when he signs in. If his account already has a row, that
/// one stays.
/// </summary>
public static class LeaderboardAdoptionPolicy
{
    public static LeaderboardAdoptionDecision Decide(bool authenticatedRowExists, bool anonymousRowExists) =>
        !anonymousRowExists ? LeaderboardAdoptionDecision.None
        : authenticatedRowExists ? LeaderboardAdoptionDecision.KeepAuthenticatedRowAndDeleteAnonymous
        : LeaderboardAdoptionDecision.MoveAnonymousRow;
}

public enum LeaderboardAdoptionDecision
{
    None = 0,
    MoveAnonymousRow = 1,
    KeepAuthenticatedRowAndDeleteAnonymous = 2,
}
