namespace Application.Community;

/// <summary>
/// The signed-in player's clan (Tayp), with its members, requests and invitations. The fields are named as in the backend's answers.
/// </summary>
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

/// <summary>A clan. The fields are named as in the backend's answers.</summary>
public sealed class TaypDetails
{
    public string id = "";
    public string name = "";
    public string owner_id = "";
    public bool is_closed;
}

/// <summary>An action on a clan (Tayp), the player's own or another.</summary>
public enum TaypAction
{
    Create = 0,
    Join = 1,
    Invite = 2,
    Accept = 3,
    Decline = 4,
    Approve = 5,
    Reject = 6,
    Cancel = 7,
    Leave = 8,
    Kick = 9,
    Transfer = 10,
    SetClosed = 11,
}
