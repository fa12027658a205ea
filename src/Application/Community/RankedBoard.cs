namespace Application.Community;

/// <summary>A ranked board. The fields are named as in the backend's answers.</summary>
public sealed class RankedBoard
{
    public RankedEntry[] entries = [];
    public RankedEntry? own_entry;
    public long participant_count;
    public string period_start = "";
}
