using Battlefield.Match;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>Tells guests the state of a match: whether it runs and how fast, who has won it, and what time of day it is.</summary>
[OnlyOne]
public sealed class MatchWire : NetworkBehaviour
{
    /// <summary>Seconds between two messages about the time of day. In between, each guest's own clock goes on.</summary>
    private const double TimeInterval = 2;

    private readonly Synced<int> winner;
    private readonly Synced<bool> isRunning, hasEnded;
    private readonly Synced<float> pace;
    private readonly Synced<double> elapsedSeconds;
    private readonly RemoteTimeOfDay clock;
    private ArenaMatch match = null!;
    private double nextTimeUpdate;

    public MatchWire()
    {
        clock = new(this);
        winner = Share(-1);
        // When a match doesn't run, nothing is done: it may never have begun, and its host may be another one by now.
        isRunning = Share(false, (_, now) =>
        {
            if (now) match.BeginMatch();
        });
        hasEnded = Share(false, (_, now) =>
        {
            if (now) match.EndMatch(winner!.Value);
        });
        pace = Share(0f, (_, now) => Simulation.SetScale(now), within: static pace => MathF.Max(pace, 0));
        elapsedSeconds = Share(0.0, (_, now) => clock.Tell(now), within: static seconds => Math.Max(seconds, 0));
    }

    private SceneSimulation Simulation => SceneSimulation.Find(this)!;

    protected override void OnCreate() => match = Get<ArenaMatch>()!;

    protected override void OnClientStart()
    {
        if (IsReplica) match.DayNight.BindReadModel(clock);
    }

    protected override void OnLateUpdate()
    {
        if (!IsServer) return;
        (winner.Value, isRunning.Value, hasEnded.Value, pace.Value) = (match.WinnerIndex, match.IsRunning, match.HasEnded, Simulation.Scale);
        if (match.IsRunning && SceneSimulation.Time(this) < nextTimeUpdate) return;
        nextTimeUpdate = SceneSimulation.Time(this) + TimeInterval;
        elapsedSeconds.Value = match.DayNight.Cycle.Read().ElapsedSeconds;
    }
}
