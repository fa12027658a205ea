namespace Application.Community;

/// <summary>The signed-in player's Tayp and who wants in or out. The fields are named as in the backend's answers.</summary>
public sealed class TaypState
{
    public string player_id = "";
    public string display_name = "";
    public TaypDetails? tayp;
    public CommunityEntry[] members = [];
    public CommunityEntry[] requests = [];
    public CommunityEntry[] invitations = [];
    public CommunityEntry[] applications = [];

    public bool HasTayp => !string.IsNullOrEmpty(tayp?.id);

    public bool IsOwner => HasTayp && tayp!.owner_id == player_id;
}
