namespace Battlefield.Net;

// Whoever has played to the end may want to meet the same rivals again.
public sealed partial class MatchLobby
{
    /// <summary>Asks the rivals for another match. False when nobody is left to ask.</summary>
    public static bool TryPlayAgain() => Host.OrNull()?.PlayAgain() ?? Guest.OrNull()?.PlayAgain() ?? false;
}
