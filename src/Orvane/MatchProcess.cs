using System.Runtime.InteropServices;
using Application;
using Application.Game.Lobby;
using Application.Match.Worker;
using Battlefield.Network;
using Battlefield.Scenes;
using Engine;
using Engine.Graphics;
using Harness.Match.Proofs;

namespace Orvane;

/// <summary>
/// Runs the program as a server for other players' matches, or as the broker that starts such servers. Neither has a window or a player
/// of its own.
/// </summary>
internal static class MatchProcess
{
    /// <summary>Option that writes the log to a file instead of the console.</summary>
    public const string LogFile = "-logFile";

    private const int Misused = 1, BrokerFrameRate = 10;

    /// <summary>Bytes above which a log isn't continued.</summary>
    private const int MaxLogBytes = 1 << 20;

    /// <summary>
    /// Whether the arguments ask for a server or a broker. A player's arguments begin with the name of a game, or there are none.
    /// </summary>
    public static bool IsAsked(string[] arguments)
    {
        LaunchOptions told = new(arguments);
        return arguments is [['-', ..], ..] && (WorkerOptions.AreIn(told) || ServerProofs.AreRequested(told));
    }

    public static int Run(string[] arguments)
    {
        LaunchOptions told = new(arguments);
        try
        {
            // All options are read before anything starts, so that a wrong one is reported at once.
            ServerProofs.Validate(told);
            var start = BrokerOptions.AreIn(told) ? Broker(told, BrokerOptions.Parse(told)) : Server(told, WorkerOptions.Parse(told));
            if (Platform.Current.HasGraphics) throw new ArgumentException("A server runs without a window: add -batchmode -nographics.");
            if (told.After(LogFile) is { } file) WriteTo(file);
            start();
        }
        catch (Exception fault) when (fault is ArgumentException or IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(fault.Message);
            return Misused;
        }
        // A signal to end lets the game quit in the regular way. The last one comes when the terminal is closed.
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        return HeadlessLoop.Run();
    }

    private static Action Server(LaunchOptions told, WorkerOptions options) => () =>
    {
        BattleScenes.Register();
        BattleScenes.Prepare(PvPArenaCatalog.Duel);
        var server = Game.Lasting.Add("Matches").Add<MatchServer>();
        server.Options = options;
        ServerProofs.Begin(told, server);
    };

    private static Action Broker(LaunchOptions told, BrokerOptions options) => () =>
    {
        Screen.FrameRate = BrokerFrameRate;
        var broker = Game.Lasting.Add("Broker").Add<MatchBroker>();
        (broker.Options, broker.Machine) = (options, new WorkerProcesses(options));
        ServerProofs.Begin(told, null);
    };

    /// <summary>Continues the log of earlier servers. Once it is long, it is renamed, and replaces the one renamed before.</summary>
    private static void WriteTo(string file)
    {
        if (File.Exists(file) && new FileInfo(file).Length > MaxLogBytes) File.Move(file, file + ".old", overwrite: true);
        StreamWriter log = new(file, append: true) { AutoFlush = true };
        Console.SetOut(log);
        Console.SetError(log);
    }

    private static void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        Game.Post(static () => Platform.Current.Quit());
    }
}
