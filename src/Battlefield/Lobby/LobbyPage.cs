namespace Battlefield.Lobby;

/// <summary>Which of its pages the lobby shows.</summary>
public enum LobbyPage
{
    /// <summary>Open challenges, and the way to issue one.</summary>
    Challenges,

    /// <summary>A match that the player dropped out of and may come back to.</summary>
    Recovery,

    /// <summary>Seats that bots may take.</summary>
    Practice,

    /// <summary>The match itself, which leaves the lobby little room.</summary>
    Match,
}
