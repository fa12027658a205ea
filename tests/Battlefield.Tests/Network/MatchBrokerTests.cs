using Application.Match.Worker;
using Battlefield.Network;
using Battlefield.Scenes;
using Domain.Match.Session;
using Engine;
using static Battlefield.Tests.Frames;

namespace Battlefield.Tests.Network;

/// <summary>A broker whose match servers run in this process.</summary>
public sealed class MatchBrokerTests : IWorkerProcesses, IDisposable
{
    private readonly Undrawn platform = new();
    private readonly BrokerOptions options = new(FreePort.Next(), FreePort.Next(), FreePort.Next(), MaximumWorkers: 1);
    private readonly List<Server> started = [];
    private MatchBroker broker;

    public MatchBrokerTests()
    {
        _ = new Field();
        BattleScenes.Register();
        broker = Open();
    }

    public void Dispose()
    {
        broker.Owner.DestroyNow();
        Assert.All(started, static server => Assert.True(server.HasExited));
        MatchRole.Current = null;
        Game.Step();
        platform.Dispose();
    }

    [Fact]
    public void The_broker_starts_a_server_only_for_players_who_want_to_host()
    {
        var (guest, heard) = Seek(wantsToHost: false);
        for (var i = 0; i < 400; i++) Step();
        Assert.Empty(started);
        // The player learns that there can be room, but there is no server for him yet.
        Assert.All(heard, static room => Assert.Equal((MatchWorkerState.Resetting, null), (room.Process, room.Offer)));
        Assert.NotEmpty(heard);

        var (host, rooms) = Seek(wantsToHost: true);
        Until(() => heard.Any(IsOpen) && rooms.Count(IsOpen) >= 2);
        Assert.Single(started);
        Assert.Equal([0, 1], rooms.Where(IsOpen).Select(static room => room.Slot).Distinct().Order());
        Assert.All(rooms, room => Assert.Equal(options.GameBasePort, room.GamePort));
        // No two players get the same ticket.
        var tickets = heard.Concat(rooms).Select(static room => room.Offer?.Ticket).OfType<string>().ToArray();
        Assert.NotEmpty(tickets);
        Assert.Distinct(tickets);
        guest.Owner.Destroy();
        host.Owner.Destroy();
    }

    [Fact]
    public void A_new_broker_knows_the_servers_that_still_run()
    {
        var (host, rooms) = Seek(wantsToHost: true);
        Until(() => rooms.Count(IsOpen) >= 2);
        // A broker that is killed can't end its servers.
        started[0].IsOutOfReach = true;
        broker.Owner.DestroyNow();
        started[0].IsOutOfReach = false;
        rooms.Clear();
        broker = Open();
        Until(() => rooms.Count(IsOpen) >= 2);
        Assert.Single(started);
        Assert.All(rooms, room => Assert.Equal(options.GameBasePort, room.GamePort));
        host.Owner.Destroy();
        started[0].Terminate();
    }

    /// <summary>The machine slept, or the broker's process was stopped.</summary>
    [Fact]
    public void A_broker_that_stood_still_doesnt_end_its_servers()
    {
        var (host, rooms) = Seek(wantsToHost: true);
        Until(() => rooms.Any(IsOpen));
        Clock.FixedFrameSeconds = 300;
        Game.Step();
        Clock.FixedFrameSeconds = 0;
        rooms.Clear();
        Until(() => rooms.Any(IsOpen));
        Assert.False(Assert.Single(started).HasExited);
        host.Owner.Destroy();
    }

    public IWorkerProcess Start(WorkerOptions worker)
    {
        started.Add(new(worker));
        return started[^1];
    }

    public bool AreFree(int gamePort, int discoveryPort) => true;

    private static bool IsOpen(WorkerAnswer room) => room.Process == MatchWorkerState.Idle;

    private MatchBroker Open()
    {
        var made = Game.Lasting.Add("Broker").Add<MatchBroker>();
        (made.Options, made.Machine) = (options, this);
        return made;
    }

    private (ChallengeDiscovery Seeker, List<WorkerAnswer> Heard) Seek(bool wantsToHost)
    {
        var seeker = new SceneObject("Seeker").Add<ChallengeDiscovery>();
        List<WorkerAnswer> heard = [];
        (seeker.Port, seeker.WantsToHost) = ((ushort)options.Port, wantsToHost);
        seeker.Found += (match, _) => heard.Add(match);
        seeker.Search();
        return (seeker, heard);
    }

    private sealed class Server : IWorkerProcess
    {
        private readonly MatchServer server = Game.Lasting.Add("Matches").Add<MatchServer>();

        public Server(WorkerOptions told) => server.Options = told;

        public bool HasExited => server == null;

        public bool IsOutOfReach { get; set; }

        public void Terminate()
        {
            if (IsOutOfReach) return;
            foreach (var match in server.Matches) Game.Unload(match.Owner.Scene);
            server.Owner.DestroyNow();
        }

        public void Dispose() { }
    }
}
