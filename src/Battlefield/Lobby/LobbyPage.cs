namespace Battlefield.Lobby;

/// <summary>The pages of the lobby.</summary>
public enum LobbyPage
{
    /// <summary>Open challenges, and the way to issue one.</summary>
    Challenges,

    /// <summary>A match from which the player was disconnected, and to which he may return.</summary>
    Recovery,

    /// <summary>The seats of a match, which bots may take.</summary>
    Practice,

    /// <summary>The match itself, which leaves the lobby little room.</summary>
    Match,
}
