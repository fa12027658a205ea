namespace Battlefield.Network;

/// <summary>How far a player has come with a match between several machines.</summary>
public enum Standing
{
    /// <summary>He is in none, or it is over.</summary>
    Free,

    /// <summary>He asks to be let in.</summary>
    Asking,

    /// <summary>He has a village, even if the match waits for others.</summary>
    Playing,

    /// <summary>His village waits for him, but the line to it is gone.</summary>
    Lost,
}
