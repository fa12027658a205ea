using System.Globalization;
using Application;
using Application.Commands;
using Application.Match.Bots;
using Application.Match.Forces;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Network;
using Engine.Networking;
using Harness.Roguelike;

namespace Harness.Match;

/// <summary>
/// Plays this machine's village in a match between players, with the same orders that a player can give. After the match it logs how
/// everything stands, in lines that are the same on every machine, and ends the program if that runs without a window. "-pace 4" on the
/// host makes the match run four times as fast for all. "-pictures FOLDER" saves a picture every ten seconds.
/// </summary>
public sealed class Duellist : Component
{
    /// <summary>
    /// Real seconds between two decisions, between two lines about the match, and after its end until all machines know of it.
    /// </summary>
    private const float Interval = .5f, LogInterval = 10, ResultDelay = 2;

    /// <summary>Most real seconds that a host waits for guests who haven't logged the result yet.</summary>
    private const float GuestTimeout = 30;

    private readonly LaunchOptions options = new(Platform.Current.Arguments);
    private readonly BotDecisionPolicy policy = new();
    private ArenaSurvey? survey;
    private Commander commander = null!;
    private ArenaMatch match = null!;
    private float pace = 1;
    private double nextDecisionAt, nextLogAt, lastLogAt;
    private TimeSpan processorTimeBefore;
    private long passedBytes;
    private int frames;
    private string? pictures;
    private bool isThinking;

    /// <summary>Plays in every arena that opens, if the program was started with "-duellist".</summary>
    public static void TryLaunch()
    {
        if (!Platform.Current.Arguments.Contains("-duellist")) return;
        Game.SceneLoaded += Begin;
        Begin(Game.Scene);

        static void Begin(Scene scene)
        {
            if (scene.First<ArenaMatch>().OrNull() is { AwaitsPlayers: true }) scene.Add("Duellist").Add<Duellist>();
        }
    }

    protected override void OnStart()
    {
        (commander, match) = (Owner.Scene.First<Commander>()!, Owner.Scene.First<ArenaMatch>()!);
        match.MatchEnded += () => Run(Report());
        if (options.After("-pace") is { } paceText) pace = float.Parse(paceText, CultureInfo.InvariantCulture);
        // A higher pace needs more frames a second, not longer steps.
        if (Platform.Current.IsBatch) Screen.FrameRate = (int)(60 * pace);
        if (options.After("-pictures") is { } folder) pictures = Directory.CreateDirectory(folder).FullName;
        (processorTimeBefore, lastLogAt) = (Environment.CpuUsage.TotalTime, Clock.RealNow);
        Connection.MessagePassed += Count;
    }

    protected override void OnUpdate()
    {
        LogProgress();
        if (SceneSimulation.Find(this).OrNull() is { IsReplica: false, Scale: 1 } simulation) simulation.SetScale(pace);
        // With more than two players, a match begins when its host says so.
        if (!match.IsRunning && MatchLobby.Instance.ReadBotLobby() is { CanConfigure: true, CanStart: true } seats
            && seats.Slots.All(static seat => !seat.IsBot))
            MatchLobby.Instance.StartBotMatch();
        if (isThinking || !match.IsRunning || Clock.RealNow < nextDecisionAt || commander.LocalVillage.OrNull() is not { } village) return;
        nextDecisionAt = Clock.RealNow + Interval;
        PlayVillage(village);
    }

    protected override void OnDestroy() => Connection.MessagePassed -= Count;

    private void Count(PassingMessage message) => passedBytes += message.Size;

    /// <summary>
    /// Logs at intervals how the match goes and what it costs: processor time, and the traffic with all others in both directions.
    /// </summary>
    private void LogProgress()
    {
        frames++;
        if (Clock.RealNow < nextLogAt) return;
        var processorTime = Environment.CpuUsage.TotalTime;
        var frameMilliseconds = (processorTime - processorTimeBefore).TotalMilliseconds / frames;
        var kilobytesPerSecond = passedBytes / 1000f / MathF.Max((float)(Clock.RealNow - lastLogAt), 1);
        nextLogAt = Clock.RealNow + LogInterval;
        var health = string.Join('/', match.Villages.Select(static village => village.Get<HealthComponent>()!.CurrentHealth));
        var (time, fighters) = (SceneSimulation.Time(this), ArenaState.All<Fighter>(match).Count);
        Log.Info(ArenaState.Line(
            $"[Duel] {time:0} s: villages {health}, {fighters} men, {frameMilliseconds:0.0} ms a frame, {kilobytesPerSecond:0.0} kB a second"));
        (processorTimeBefore, passedBytes, frames, lastLogAt) = (processorTime, 0, 0, Clock.RealNow);
        if (pictures is not null) Screenshot.SaveNext(Path.Combine(pictures, ArenaState.Line($"{SceneSimulation.Time(this):0}.png")));
    }

    private async void PlayVillage(Village village)
    {
        isThinking = true;
        try
        {
            survey ??= new(match, village);
            var plan = policy.Plan(survey.Capture());
            foreach (var order in plan.Commands)
                if (!(await Give(order)).IsSuccess) return;
            policy.Commit(plan);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
        finally
        {
            isThinking = false;
        }
    }

    /// <summary>Dispatches an order by its own type, since the bus finds its handler by that.</summary>
    private ValueTask<CommandResult> Give(ICommand order) => order switch
    {
        SelectDeploymentDestinationCommand select => commander.DispatchMatchCommand(select),
        SpawnWarriorsCommand recruit => commander.DispatchMatchCommand(recruit),
        _ => throw new ArgumentException($"The duellist can't give the order {order.GetType().Name}.", nameof(order)),
    };

    private IEnumerator<Wait> Report()
    {
        yield return Wait.RealSeconds(ResultDelay);
        Log.Info($"[Duel] winner: {match.WinnerIndex}");
        foreach (var line in ArenaState.Take(match)) Log.Info($"[Duel] {line}");
        nextLogAt = float.PositiveInfinity;
        // The window's user decides what happens next, or in a soak run the simulated player.
        if (!Platform.Current.IsBatch || Switches.Soak.IsSet) yield break;

        // The session ends when the host leaves, and without it guests can't tell which warrior is which. So he leaves last.
        var session = Owner.Scene.First<NetworkManager>();
        for (var deadline = Clock.RealNow + GuestTimeout; HasGuests(session) && Clock.RealNow < deadline;) yield return Wait.Frame;
        if (session != null) session.Stop();
        Platform.Current.Quit();
    }

    private static bool HasGuests(NetworkManager? session) =>
        session.OrNull()?.Server is { } server && server.Connections.Any(static player => !player.IsLocal);
}
