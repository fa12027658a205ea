using Domain.Match.Session;
using SharedKernel.Time;

namespace Application.Match.Worker;

/// <summary>Knows when a worker process that nobody uses is to end.</summary>
/// <param name="limit">How long it may be idle. Without one it stays for ever.</param>
public sealed class WorkerRetirement(TimeSpan? limit, IClock clock)
{
    private readonly PvPWorkerIdleRetirementPolicy policy = new(limit);
    private double idleSince = clock.NowSeconds;

    /// <summary>To be asked in each frame, with all matches of the process and the number of connections to it.</summary>
    public bool IsDue(IEnumerable<MatchReport> matches, int connections)
    {
        var now = clock.NowSeconds;
        if (connections == 0 && matches.All(static match => match.State == MatchWorkerState.Idle))
            return policy.ShouldRetire(MatchWorkerState.Idle, connections, TimeSpan.FromSeconds(now - idleSince));
        idleSince = now;
        return false;
    }
}
