using Domain.Match.Session;
using SharedKernel.Time;

namespace Application.Match.Worker;

/// <summary>Decides when an unused worker process should end.</summary>
/// <param name="limit">Time for which it may be idle; null if it stays for ever.</param>
public sealed class WorkerRetirement(TimeSpan? limit, IClock clock)
{
    private readonly PvPWorkerIdleRetirementPolicy policy = new(limit);
    private double idleSince = clock.NowSeconds;

    /// <summary>
    /// Whether the process should end now. Must be called in each frame, with all its matches and the number of connections to it.
    /// </summary>
    public bool IsDue(IEnumerable<MatchReport> matches, int connections)
    {
        var now = clock.NowSeconds;
        if (connections == 0 && matches.All(static match => match.State == MatchWorkerState.Idle))
            return policy.ShouldRetire(MatchWorkerState.Idle, connections, TimeSpan.FromSeconds(now - idleSince));
        idleSince = now;
        return false;
    }
}
