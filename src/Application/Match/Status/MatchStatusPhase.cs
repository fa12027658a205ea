namespace Application.Match.Status;

public enum MatchStatusPhase
{
    WaitingForPlayers = 0,
    Running = 1,
    Paused = 2,
    Ended = 3,
}
