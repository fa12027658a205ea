using Domain.Match.Session;
using SharedKernel.Identifiers;

namespace Application.Match.Worker;

// A player who loses his connection has some time to come back, as long as another player waits for him. After that he counts as having
// given up.
public sealed partial class MatchRunner
{
    /// <summary>Seconds for which a lost player's village waits for him.</summary>
    public const double ReconnectSeconds = 60;

    /// <summary>Lost players, and the time at which each counts as having given up.</summary>
    private readonly Dictionary<PlayerId, double> awaitedUntil = [];

    /// <summary>Seconds for which the others still wait for a lost player; 0 when they don't.</summary>
    public int SecondsLeft(PlayerId player) =>
        awaitedUntil.TryGetValue(player, out var until) ? (int)Math.Ceiling(Math.Max(until - clock.NowSeconds, 0)) : 0;

    private void UpdateLostPlayers(double now)
    {
        var isAwaited = session is { Phase: MatchSessionPhase.Paused, IsAbandoned: false };
        if (!isAwaited && awaitedUntil.Count == 0) return;
        for (var place = 0; place < session.Roster.Capacity; place++)
        {
            if (!session.Roster.TryGetPlayerAt(place, out var player)) continue;
            if (!isAwaited || session.Roster.IsConnected(player) || session.Roster.IsDefeated(player)) awaitedUntil.Remove(player);
            else if (!awaitedUntil.TryAdd(player, now + ReconnectSeconds) && awaitedUntil[player] <= now) GiveUp(player);
        }
    }

    /// <summary>A match that never began has no loser.</summary>
    private void GiveUp(PlayerId player)
    {
        awaitedUntil.Remove(player);
        if (hasBegun)
        {
            Surrender(player, isLost: true);
            return;
        }
        Apply(session.Complete());
        TurnAllAway(RivalDidNotReturn);
    }
}
