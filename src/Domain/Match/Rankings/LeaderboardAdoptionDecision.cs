namespace Domain.Match.Rankings;

public enum LeaderboardAdoptionDecision
{
    None = 0,
    MoveAnonymousRow = 1,
    KeepAuthenticatedRowAndDeleteAnonymous = 2,
}
