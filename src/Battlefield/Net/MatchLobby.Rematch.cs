namespace Battlefield.Net;

// Whoever has played to the end may want to meet the same rivals again.
public sealed partial class MatchLobby
{
    /// <summary>Asks the rivals for another match. When nobody is left to ask, the arena opens for others: false.</summary>
    public static bool TryPlayAgain()
    {
        if (MatchRole.Current is null) return false;
        if (Host.OrNull()?.PlayAgain() ?? Guest.OrNull()?.PlayAgain() ?? false) return true;
        MatchRole.Current = null;
        return false;
    }
}
