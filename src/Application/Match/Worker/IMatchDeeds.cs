using Application.Match.Remote;
using Domain.Match.Challenge;
using Domain.Match.Session;

namespace Application.Match.Worker;

/// <summary>What the life of a match asks of its arena and of the connections to it. The arena answers with what happens in it.</summary>
public interface IMatchDeeds
{
    /// <summary>Gives a connection its village to play. False when that can't be.</summary>
    bool TrySeat(int connection, RosterAssignment place);

    /// <summary>The match begins, alike for everyone.</summary>
    void Begin();

    /// <summary>1 while the match runs, 0 while it waits. No other arena is meant.</summary>
    void SetPace(float pace);

    /// <summary>A village falls without its foes, even while the match waits. It is reported like any other that falls.</summary>
    /// <param name="isLost">Whoever led it didn't come back; else he has given up.</param>
    void Surrender(RosterAssignment place, bool isLost);

    /// <summary>Shows everybody how the match stands.</summary>
    void Publish(MatchReport report);

    /// <summary>Tells a player how he gets back if he is lost. The last offer counts.</summary>
    void Tell(int connection, ChallengeOffer wayBack);

    /// <summary>Tells a player how he gets into the next match against the same rivals. His connection ends after that.</summary>
    void Invite(int connection, ChallengeOffer rematch);

    /// <summary>Ends a connection. What there is to say must arrive before that.</summary>
    void Close(int connection, string words);

    /// <summary>Loads the arena anew; <see cref="MatchLife.OpenArena"/> is called when it stands.</summary>
    /// <param name="rematch">For whom, if the same players meet again.</param>
    void Reload(Rematch? rematch);
}

/// <summary>How a hosted match stands.</summary>
/// <param name="Winner">The place whose village has won, from 0; below that when none has.</param>
public sealed record MatchReport(
    ChallengeId Challenge, string Title, string HostName, MatchWorkerState State, MatchSessionPhase Phase,
    int Players, int ConnectedPlayers, int Places, int Winner);
