namespace Application.Community;

/// <summary>A ranked board. The fields are named as in the backend's answers.</summary>
public sealed class RankedBoard
{
    public RankedEntry[] entries = [];
    public RankedEntry? own_entry;
    public long participant_count;
    public string period_start = "";
}

/// <summary>A row of a ranked board. The fields are named as in the backend's answers.</summary>
public sealed class RankedEntry
{
    public string id = "";
    public string name = "";
    public long score;
    public long wins;
    public long losses;
    public long matches;
    public long placement;

    /// <summary>May be null if the player isn't signed in, since a database then has nobody to compare this row's player with.</summary>
    public bool? is_own;
}

public enum RankingSubject
{
    Players = 0,

    /// <summary>The clans of players.</summary>
    Tayps = 1,
}

public enum RankingPeriod
{
    All = 0,
    Month = 1,
    Week = 2,
    Today = 3,
}
