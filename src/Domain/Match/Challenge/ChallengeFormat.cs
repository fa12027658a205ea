namespace Domain.Match.Challenge;

public enum ChallengeFormat
{
    /// <summary>Two players. The match starts as soon as both are there.</summary>
    OneVsOne = 1,

    /// <summary>As many players as the arena has villages. The host starts the match.</summary>
    AuthoredSlots = 2,
}
