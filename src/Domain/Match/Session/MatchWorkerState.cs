namespace Domain.Match.Session;

/// <summary>What a match worker is busy with.</summary>
public enum MatchWorkerState
{
    Idle = 0,
    OpenChallenge = 1,
    MatchInProgress = 2,
    Resetting = 3,
}
