namespace Domain.Match.Session;

public enum MatchSessionPhase
{
    WaitingForPlayers = 0,
    Running = 1,
    Paused = 2,
    Ended = 3,
}
