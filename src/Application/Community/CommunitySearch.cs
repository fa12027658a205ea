namespace Application.Community;

/// <summary>The results of a search. The field is named as in the backend's answers.</summary>
public sealed class CommunitySearch
{
    public CommunityEntry[] items = [];
}

/// <summary>A player or a clan (Tayp). The fields are named as in the backend's answers.</summary>
public sealed class CommunityEntry
{
    public string id = "";
    public string name = "";
    public bool is_closed;
    public long member_count;
    public bool has_tayp;
}
