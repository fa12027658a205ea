namespace Domain.Match.Session;

/// <summary>When a worker that nobody uses ends itself. One that no broker started never does.</summary>
public sealed class PvPWorkerIdleRetirementPolicy
{
    public PvPWorkerIdleRetirementPolicy(TimeSpan? maximumIdleDuration)
    {
        if (maximumIdleDuration < TimeSpan.Zero) throw new ArgumentOutOfRangeException(nameof(maximumIdleDuration));
        MaximumIdleDuration = maximumIdleDuration;
    }

    public TimeSpan? MaximumIdleDuration { get; }

    public bool ShouldRetire(MatchWorkerState state, int connectedPlayers, TimeSpan idleElapsed)
    {
        if (connectedPlayers < 0 || idleElapsed < TimeSpan.Zero) throw new ArgumentOutOfRangeException(nameof(connectedPlayers));
        return state == MatchWorkerState.Idle && connectedPlayers == 0 && idleElapsed >= MaximumIdleDuration;
    }
}
