namespace Harness.Accounts;

/// <summary>Data of the stand-in, as its file has them. Passwords and tokens are stored only as hashes.</summary>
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

    /// <summary>Hashes of the tokens that renew a session. Each token works once.</summary>
    public List<string> RefreshTokens = [];
}

/// <summary>A row of the plain leaderboards, which also list players without an account.</summary>
internal sealed class BoardRow
{
    public string Mode = "", Player = "", Name = "";
    public int Score, Wins, Losses;
    public DateTimeOffset Updated;
}

/// <summary>A battle that counts for the ranked leaderboards, from its beginning.</summary>
internal sealed class RankedRun
{
    public string Id = "", Mode = "", Player = "";
    public int Waves;
    public bool Won, IsFinished;

    /// <summary>Whether the result has already been added to the plain leaderboards.</summary>
    public bool IsCredited;

    public DateTimeOffset Ended;
}

internal sealed class Tayp
{
    public string Id = "", Name = "", Owner = "";
    public bool IsClosed;
    public List<string> Members = [], Requests = [], Invited = [];
}
