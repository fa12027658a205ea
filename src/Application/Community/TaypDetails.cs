namespace Application.Community;

/// <summary>One Tayp. The fields are named as in the backend's answers.</summary>
public sealed class TaypDetails
{
    public string id = "";
    public string name = "";
    public string owner_id = "";
    public bool is_closed;
}
