using System.Net;
using System.Net.Sockets;
using Application.Match.Worker;
using Domain.Match.Session;

namespace Battlefield.Network;

/// <summary>
/// Answers searches for challenges for all servers on this machine, and starts another server when a player wants to open a challenge
/// and none has room. Players then connect to the servers themselves.
/// </summary>
public sealed class MatchBroker : Component
{
    private PvPBrokerCoordinator workers = null!;
    private ChallengeDiscovery serverSearch = null!;

    /// <summary>The clock by which servers count as silent. With any other, all would be ended after this program stood still.</summary>
    private readonly WaitingClock clock = new();

    /// <summary>Settings of the broker. Like <see cref="Machine"/>, they are set by the code that adds this component.</summary>
    public BrokerOptions Options { get; set; } = null!;

    public IWorkerProcesses Machine { get; set; } = null!;

    /// <summary>
    /// Answer for searches while there are no servers. Players have to know that there can be some here, or they would never ask for
    /// room on one.
    /// </summary>
    private WorkerAnswer CanMakeRoom => new(
        new(
            new(1), Title: "", HostName: "", MatchWorkerState.Resetting, MatchSessionPhase.WaitingForPlayers,
            Players: 0, ConnectedPlayers: 0, Places: 0, Winner: -1),
        Arena: "", Offer: null, Options.GameBasePort, Options.Port, Generation: "", Slot: 0, Slots: 1, MatchWorkerState.Resetting);

    private DateTimeOffset Now => DateTimeOffset.UnixEpoch.AddSeconds(clock.NowSeconds);

    protected override void OnStart()
    {
        workers = new(Options, Machine);
        Game.Quitting += workers.Dispose;
        serverSearch = new SceneObject("Scout", Transform).Add<Scout>();
        serverSearch.Found += (answer, at) => workers.Observe(answer, at, Now);
        var responder = new SceneObject("Inn", Transform).Add<ChallengeDiscovery>();
        (responder.Port, responder.Matches) = ((ushort)Options.Port, Answer);
        try
        {
            serverSearch.Search();
            responder.Advertise();
            Log.Info("PvP broker ready in lightweight bootstrap (10 Hz).", this);
        }
        catch (SocketException)
        {
            Log.Error($"Another program uses port {Options.Port}.", this);
            Platform.Current.Quit(1);
        }
    }

    protected override void OnUpdate()
    {
        clock.Advance();
        foreach (var port in workers.Update(Now)) serverSearch.Ask(new IPEndPoint(IPAddress.Loopback, port));
    }

    protected override void OnDestroy()
    {
        Game.Quitting -= workers.Dispose;
        workers.Dispose();
    }

    private IEnumerable<WorkerAnswer> Answer(ChallengeQuestion asked)
    {
        try
        {
            // The servers are told with the next question to them.
            (serverSearch.WantsToHost, serverSearch.Arena) = (asked.WantsToHost, asked.Arena);
            if (asked.WantsToHost) workers.RequestWorker(Now);
        }
        catch (Exception error)
        {
            Log.Error($"PvP broker could not start a worker: {error.Message}", this);
        }
        var answers = workers.TakeAnswers();
        return answers.Count > 0 ? answers : [CanMakeRoom];
    }

    /// <summary>Sends no broadcasts, but asks only the servers that it is given.</summary>
    private sealed class Scout : ChallengeDiscovery
    {
        protected override void BroadcastRequest() { }
    }
}
