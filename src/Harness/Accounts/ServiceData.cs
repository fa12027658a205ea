namespace Harness.Accounts;

/// <summary>All that the stand-in remembers, as it stands in its file. Secrets are there as hashes only.</summary>
internal sealed class ServiceData
{
    public List<Account> Accounts = [];
    public List<BoardRow> Boards = [];
    public List<RankedRun> Runs = [];
    public List<Tayp> Tayps = [];
}

internal sealed class Account
{
    public string Id = "", Email = "", Salt = "", Password = "", Name = "", Progress = "";

    /// <summary>Hashes of the tokens that renew a session, each good for one time.</summary>
    public List<string> RefreshTokens = [];
}

/// <summary>A line of the plain leaderboards. Whoever has no account is there as well.</summary>
internal sealed class BoardRow
{
    public string Mode = "", Player = "", Name = "";
    public int Score, Wins, Losses;
    public DateTimeOffset Updated;
}

/// <summary>A battle that counts, from its beginning.</summary>
internal sealed class RankedRun
{
    public string Id = "", Mode = "", Player = "";
    public int Waves;
    public bool Won, IsFinished;

    /// <summary>Whether somebody has claimed it for the plain leaderboards.</summary>
    public bool IsCredited;

    public DateTimeOffset Ended;
}

internal sealed class Tayp
{
    public string Id = "", Name = "", Owner = "";
    public bool IsClosed;
    public List<string> Members = [], Requests = [], Invited = [];
}
