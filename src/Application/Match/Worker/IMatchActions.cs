using Application.Match.Remote;
using Domain.Match.Challenge;
using Domain.Match.Session;

namespace Application.Match.Worker;

/// <summary>
/// The actions that a <see cref="MatchRunner"/> asks of its arena and of the connections to it. The arena reports back what happens in
/// it.
/// </summary>
public interface IMatchActions
{
    /// <summary>Gives a connection its village to play. Returns false if that isn't possible.</summary>
    bool TrySeat(int connection, RosterAssignment place);

    /// <summary>Begins the match, for all players alike.</summary>
    void Begin();

    /// <summary>Sets the pace of this arena alone: 1 while the match runs, 0 while it waits.</summary>
    void SetPace(float pace);

    /// <summary>Has a village fall without an attack, even while the match waits. It is reported like any other that falls.</summary>
    /// <param name="isLost">Whether its player lost his connection and didn't come back, rather than giving up.</param>
    void Surrender(RosterAssignment place, bool isLost);

    /// <summary>Shows all players the state of the match.</summary>
    void Publish(MatchReport report);

    /// <summary>Lets a player in, and tells him how he can return if he loses his connection. The last offer counts.</summary>
    void Tell(int connection, ChallengeOffer wayBack);

    /// <summary>Ends a connection, once the last words to the player have arrived.</summary>
    void Close(int connection, string words);

    /// <summary>Loads the arena anew; <see cref="MatchRunner.OpenArena"/> is called when it is ready.</summary>
    void Reload();
}

/// <summary>The state of a hosted match.</summary>
/// <param name="Winner">Place of the village that has won, from 0; negative when there is none.</param>
public sealed record MatchReport(
    ChallengeId Challenge, string Title, string HostName, MatchWorkerState State, MatchSessionPhase Phase,
    int Players, int ConnectedPlayers, int Places, int Winner);
