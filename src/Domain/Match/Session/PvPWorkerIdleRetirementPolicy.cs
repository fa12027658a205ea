namespace Domain.Match.Session;

/// <summary>Decides when an unused worker process ends itself. Without a maximum duration it never does.</summary>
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
