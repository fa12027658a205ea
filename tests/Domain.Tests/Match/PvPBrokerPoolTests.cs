using Domain.Match.Session;
using static Domain.Match.Session.MatchWorkerState;
using static Domain.Match.Session.PvPBrokerProbeIntent;

namespace Domain.Tests.Match;

public class PvPBrokerPoolTests
{
    private static readonly DateTimeOffset Start = new(2030, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly PvPBrokerPool pool = Pool();

    [Fact]
    public void A_worker_is_started_when_none_is_free_and_the_last_start_is_a_while_ago()
    {
        Assert.False(pool.Request(Refresh, Start).ShouldSpawn);
        var first = pool.Request(HostChallenge, Start).Worker;
        Assert.Equal((0, 7800, 47800), (first.Index, first.GamePort, first.DiscoveryPort));
        Assert.Equal("pool-2", first.Generation);
        Assert.False(pool.Request(HostChallenge, At(60)).ShouldSpawn);
        Assert.Empty(pool.ReadAdvertisable());

        Assert.True(pool.ObserveWorker(47800, "pool-2", Idle, At(1)));
        Assert.False(pool.Request(HostChallenge, At(60)).ShouldSpawn);
        pool.ObserveWorker(47800, "pool-2", MatchInProgress, At(2));
        Assert.False(pool.Request(HostChallenge, At(3)).ShouldSpawn);
        Assert.False(pool.RequestAt(HostChallenge, At(5), "own", 0).ShouldSpawn);
        var next = pool.Request(HostChallenge, At(5), "own").Worker;
        Assert.Equal((1, 7801, 47801), (next.Index, next.GamePort, next.DiscoveryPort));
        Assert.Equal([47802], pool.ReadUntrackedDiscoveryPorts());

        pool.ObserveWorker(47801, "own", OpenChallenge, At(6));
        Assert.True(pool.RequestAt(HostChallenge, At(20), "last", 2).ShouldSpawn);
        pool.ObserveWorker(47802, "last", MatchInProgress, At(21));
        Assert.False(pool.Request(HostChallenge, At(40)).ShouldSpawn);
        Assert.Equal([1], pool.ReadAdvertisable().Select(worker => worker.Index));
    }

    [Fact]
    public void Silent_and_ended_workers_leave_and_then_their_slots_are_free()
    {
        pool.RequestAt(HostChallenge, Start, "boots", 1);
        Assert.True(pool.ObserveWorker(47802, "found", MatchInProgress, Start));
        Assert.Empty(pool.BeginRelease(At(29), null));

        var leaving = Assert.Single(pool.BeginRelease(At(30), null));
        Assert.Equal((1, true), (leaving.Index, leaving.ReleasePending));
        Assert.False(pool.ObserveWorker(47801, "boots", OpenChallenge, At(31)));
        Assert.Equal([Idle, MatchInProgress], pool.Read().Select(worker => worker.State));
        Assert.Equal([false, false, true], [
            pool.CompleteRelease(1, "other"), pool.CompleteRelease(2, "found"), pool.CompleteRelease(1, "boots"),
        ]);

        Assert.Equal([2], pool.BeginRelease(At(59), [2, 7]).Select(worker => worker.Index));
        Assert.True(pool.CompleteRelease(2, "found"));
        Assert.Equal(0, pool.Count);
        pool.ObserveWorker(47800, "found", Idle, Start);
        Assert.Empty(pool.BeginRelease(At(59), null));
        Assert.Single(pool.BeginRelease(At(60), null));
        Assert.Empty(pool.ReadAdvertisable());
        Assert.True(pool.Request(HostChallenge, At(61)).ShouldSpawn);
    }

    [Fact]
    public void Only_a_worker_that_never_answered_can_be_taken_back()
    {
        pool.Request(HostChallenge, Start, "one");

        Assert.Equal([false, true, false], [
            pool.AbortReservation(0, "two"), pool.AbortReservation(0, "one"), pool.AbortReservation(0, "one"),
        ]);
        Assert.True(pool.ObserveWorker(47800, "one", Idle, Start));
        Assert.False(pool.AbortReservation(0, "one"));
    }

    [Theory]
    [InlineData(47799, "one")]
    [InlineData(47803, "one")]
    [InlineData(int.MinValue, "one")]
    [InlineData(47800, " ")]
    [InlineData(47800, null)]
    public void Reports_from_elsewhere_are_left_out(int port, string? generation)
    {
        Assert.False(pool.ObserveWorker(port, generation, Idle, Start));
        Assert.Equal(0, pool.Count);
    }

    [Fact]
    public void Impossible_pools_and_requests_are_refused()
    {
        Refused.For("gameBasePort", "Broker ports must be positive.", () => Pool(discovery: 0));
        Refused.For("maximumWorkers", () => Pool(workers: 0));
        Refused.For("maximumWorkers", () => Pool(discovery: 65534));
        Assert.Equal(0, Pool(discovery: 65533).Count);
        Refused.For("spawnThrottle", "Broker lifecycle delays must be non-negative", () => Pool(boot: 0));
        Refused.For("index", () => pool.RequestAt(HostChallenge, Start, "one", 3));
        Refused.For("generation", "A worker generation is required.", () => pool.Request(Refresh, Start, " "));
    }

    [Theory]
    [InlineData(600, Idle, 0, 600, true)]
    [InlineData(600, Idle, 0, 599, false)]
    [InlineData(600, Idle, 1, 600, false)]
    [InlineData(600, OpenChallenge, 0, 600, false)]
    [InlineData(null, Idle, 0, 9999, false)]
    public void An_idle_worker_process_is_retired(
        int? maximum, MatchWorkerState state, int players, int idle, bool retires)
    {
        var policy = new PvPWorkerIdleRetirementPolicy(maximum is { } seconds ? TimeSpan.FromSeconds(seconds) : null);

        Assert.Equal(retires, policy.ShouldRetire(state, players, TimeSpan.FromSeconds(idle)));
        Refused.For("connectedPlayers", () => policy.ShouldRetire(state, -1, default));
        Refused.For("maximumIdleDuration", () => new PvPWorkerIdleRetirementPolicy(TimeSpan.FromTicks(-1)));
    }

    private static DateTimeOffset At(double seconds) => Start.AddSeconds(seconds);

    private static PvPBrokerPool Pool(int discovery = 47800, int workers = 3, int boot = 30) =>
        new(7800, discovery, workers, TimeSpan.FromSeconds(5), TimeSpan.FromSeconds(boot), TimeSpan.FromSeconds(60));
}
