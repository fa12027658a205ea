namespace Domain.Match.Rankings;

/// <summary>What becomes of a nameless player's row when he signs in. A row that his account has goes first.</summary>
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
