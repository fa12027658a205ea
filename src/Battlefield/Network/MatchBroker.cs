using System.Net;
using System.Net.Sockets;
using Application.Match.Worker;
using Domain.Match.Session;

namespace Battlefield.Network;

/// <summary>
/// Answers whoever looks for challenges in the name of all servers of this machine, and has another one started when somebody wants to open
/// a challenge and none has room. Players then go to the servers themselves.
/// </summary>
public sealed class MatchBroker : Component
{
    private PvPBrokerCoordinator workers = null!;
    private ChallengeDiscovery scout = null!;

    /// <summary>Whoever adds it says how it is to work, and on what.</summary>
    public BrokerOptions Options { get; set; } = null!;

    public IWorkerProcesses Machine { get; set; } = null!;

    /// <summary>Whoever looks around has to know that there are servers here, or he would never ask for room on one.</summary>
    private WorkerAnswer CanMakeRoom => new(
        new(new(1), "", "", MatchWorkerState.Resetting, MatchSessionPhase.WaitingForPlayers, 0, 0, 0, -1), "", null, Options.GameBasePort, Options.Port, "",
        0, 1, MatchWorkerState.Resetting);

    private static DateTimeOffset Now => DateTimeOffset.UnixEpoch.AddSeconds(Clock.RealNow);

    protected override void OnStart()
    {
        workers = new(Options, Machine);
        Game.Quitting += workers.Dispose;
        scout = new SceneObject("Scout", Transform).Add<Scout>();
        scout.Found += (answer, at) => workers.Observe(answer, at, Now);
        var inn = new SceneObject("Inn", Transform).Add<ChallengeDiscovery>();
        (inn.Port, inn.Matches) = ((ushort)Options.Port, Answer);
        try
        {
            scout.Search();
            inn.Advertise();
            Log.Info($"PvP broker ready in lightweight bootstrap (10 Hz). Port {Options.Port}.", this);
        }
        catch (SocketException)
        {
            Log.Error($"Another program uses port {Options.Port}.", this);
            Platform.Current.Quit(1);
        }
    }

    protected override void OnUpdate()
    {
        foreach (var port in workers.Update(Now)) scout.Ask(new IPEndPoint(IPAddress.Loopback, port));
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
            // The servers hear of it with the next question.
            (scout.WantsToHost, scout.Arena) = (asked.WantsToHost, asked.Arena);
            if (asked.WantsToHost) workers.RequestWorker(Now);
        }
        catch (Exception error)
        {
            Log.Error($"PvP broker could not start a worker: {error.Message}", this);
        }
        var answers = workers.TakeAnswers();
        return answers.Count > 0 ? answers : [CanMakeRoom];
    }

    /// <summary>Speaks only to whom it is sent.</summary>
    private sealed class Scout : ChallengeDiscovery
    {
        protected override void AskAround() { }
    }
}
