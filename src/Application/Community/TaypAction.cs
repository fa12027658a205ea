namespace Application.Community;

/// <summary>What a player may do about a Tayp, his own or another.</summary>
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
