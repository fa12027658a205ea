using Battlefield.Match;

namespace Battlefield.Network;

// Offers a rematch after a match that was played to its end.
public sealed partial class MatchLobby
{
    /// <summary>Asks the rivals for a rematch. Returns false if one of them has gone.</summary>
    public static bool TryPlayAgain() =>
        Game.Scene.First<ArenaMatch>().OrNull() is { IsComplete: true } && (Host.OrNull()?.PlayAgain() ?? Guest.OrNull()?.PlayAgain() ?? false);
}
