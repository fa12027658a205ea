using System.Net;
using Application.Match.Worker;
using Domain.Match.Session;

namespace Application.Tests.Match.Worker;

public sealed class PvPBrokerCoordinatorTests : IWorkerProcesses
{
    private static readonly BrokerOptions Options = new(MaximumWorkers: 3);

    private readonly List<Process> started = [];
    private readonly HashSet<int> taken = [];
    private readonly PvPBrokerCoordinator broker;
    private DateTimeOffset now = DateTimeOffset.UnixEpoch;

    public PvPBrokerCoordinatorTests() => broker = new(Options, this);

    [Fact]
    public void A_broker_takes_in_what_runs_and_starts_what_lacks()
    {
        // A worker that an earlier broker left answers before its place can be given away.
        broker.RequestWorker(now);
        Assert.Equal([47800, 47801, 47802], broker.Update(now));
        taken.Add(7801);
        broker.RequestWorker(now);
        Assert.True(Answers(47800, "orphan", MatchWorkerState.MatchInProgress));
        Assert.Empty(started);

        // Another program holds the second place. One free worker is enough, however many players ask.
        Pass(.5);
        for (var i = 0; i < 3; i++) broker.RequestWorker(now);
        var worker = Assert.Single(started);
        Assert.Equal((7802, 47802, TimeSpan.FromSeconds(600)), (worker.Told.GamePort, worker.Told.DiscoveryPort, worker.Told.IdleLimit));
        Assert.Equal(worker.Told, WorkerOptions.Parse(new(worker.Told.ToArguments())));

        // Only the worker itself is believed, and each offer is handed out once.
        Assert.False(Answers(47802, "another", MatchWorkerState.Idle));
        Assert.False(Answers(47802, worker.Told.Generation, MatchWorkerState.Idle, from: new(IPAddress.Parse("10.0.0.1"), 47802)));
        Assert.False(Answers(47802, worker.Told.Generation, MatchWorkerState.Idle, from: new(IPAddress.Loopback, 47801)));
        Assert.Empty(broker.TakeAnswers());
        Assert.True(Answers(47802, worker.Told.Generation, MatchWorkerState.Idle));
        // Nobody can join its second match, which has begun.
        Assert.True(Answers(47802, worker.Told.Generation, MatchWorkerState.Idle, second: MatchWorkerState.MatchInProgress));
        Assert.NotNull(Assert.Single(broker.TakeAnswers()).Offer);
        Assert.Null(Assert.Single(broker.TakeAnswers()).Offer);

        // The worker falls silent, and is ended before its place becomes free. The orphan's place becomes free when its ports do.
        taken.Add(7800);
        for (var i = 0; i < 40; i++) Pass(.5);
        Assert.True(worker.HasExited);
        Assert.Empty(broker.TakeAnswers());
        Assert.False(Answers(47800, "orphan", MatchWorkerState.Idle));
        taken.Clear();
        Pass(.5);
        broker.RequestWorker(now);
        Assert.Equal(7800, started[^1].Told.GamePort);
        broker.Dispose();
        Assert.True(started[^1].HasExited);
    }

    [Theory]
    [InlineData("Broker and worker port ranges must fit UDP/TCP ports.", "-brokerPort", "70000")]
    [InlineData("Broker and worker port ranges must fit UDP/TCP ports.", "-workerGameBasePort", "65530")]
    [InlineData("matchesPerWorker must be between 1 and 8.", "-matchesPerWorker", "9")]
    [InlineData("matchesPerWorker must be between 1 and 8.", "-matchesPerWorker")]
    public void A_broker_refuses_options_that_it_cannot_fulfil(string why, params string[] arguments) =>
        Assert.Equal(why, Assert.Throws<ArgumentException>(() => BrokerOptions.Parse(new(arguments))).Message);

    [Fact]
    public void Unusable_numbers_leave_the_usual_ones()
    {
        LaunchOptions options = new(
            ["-port", "70000", "-port", "7001", "-brokerPort", "many", "-brokerPort", "47001", "-maxWorkers", "0", "-maxIdleSeconds", "-5", "-discoveryPort"]);
        Assert.Equal(new WorkerOptions(7001, DefaultPorts.Discovery, 2, null, ""), WorkerOptions.Parse(options));
        Assert.Equal(new BrokerOptions(47001), BrokerOptions.Parse(options));
    }

    /// <summary>Players look for the broker at the port that it uses without options.</summary>
    [Fact]
    public void A_broker_started_without_options_uses_the_usual_ports() => Assert.Equal(new(), BrokerOptions.Parse(new([])));

    public IWorkerProcess Start(WorkerOptions worker)
    {
        started.Add(new(worker));
        return started[^1];
    }

    public bool AreFree(int gamePort, int discoveryPort) => discoveryPort == gamePort + 40000 && !taken.Contains(gamePort);

    private void Pass(double seconds) => broker.Update(now += TimeSpan.FromSeconds(seconds));

    /// <param name="second">State of the worker's second match, if the answer is about that.</param>
    private bool Answers(
        int port, string generation, MatchWorkerState state, IPEndPoint? from = null, MatchWorkerState? second = null) => broker.Observe(
        new(
            new(new(1), "", "", second ?? state, default, 0, 0, 2, -1), "PvPArena", new(new(1), default, default, "ticket"), 7800, port, generation,
            second is null ? 0 : 1, 2, state),
        from ?? new(IPAddress.Loopback, port), now);

    private sealed class Process(WorkerOptions told) : IWorkerProcess
    {
        public WorkerOptions Told => told;

        public bool HasExited { get; private set; }

        public void Terminate() => HasExited = true;

        public void Dispose() => Assert.True(HasExited);
    }
}
