namespace Domain.Match.Session;

public enum MatchTransitionCode
{
    Uninitialized = 0,
    Accepted = 1,
    NoChange = 2,
    InvalidState = 3,
    InvalidPlayer = 4,
    DuplicatePlayer = 5,
    RosterFull = 6,
    PlayerNotFound = 7,
    SpawnFailed = 8,
}
