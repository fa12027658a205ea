namespace Application.Community;

public enum RankingSubject
{
    Players = 0,

    /// <summary>The clans of players.</summary>
    Tayps = 1,
}
