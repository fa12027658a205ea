namespace Application.Match.Status;

public enum PvEMatchDecision
{
    None = 0,
    EndWithVictory = 1,
}
