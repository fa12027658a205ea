namespace Application.Community;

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
    public bool is_own;
}
