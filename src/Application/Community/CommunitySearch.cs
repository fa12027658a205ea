namespace Application.Community;

/// <summary>What a search found. The field is named as in the backend's answers.</summary>
public sealed class CommunitySearch
{
    public CommunityEntry[] items = [];
}
