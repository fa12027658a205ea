using Battlefield.Match;

namespace Battlefield.Network;

// Whoever has played to the end may want to meet the same rivals again.
public sealed partial class MatchLobby
{
    /// <summary>Asks the rivals for another match. False when one of them has gone.</summary>
    public static bool TryPlayAgain() =>
        Game.Scene.First<ArenaMatch>().OrNull() is { IsComplete: true } && (Host.OrNull()?.PlayAgain() ?? Guest.OrNull()?.PlayAgain() ?? false);
}
