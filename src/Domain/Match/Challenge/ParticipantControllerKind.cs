namespace Domain.Match.Challenge;

public enum ParticipantControllerKind
{
    Human = 0,
    Bot = 1,
}
