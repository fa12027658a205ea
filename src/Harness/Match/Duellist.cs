using System.Globalization;
using Application;
using Application.Abilities;
using Application.Commands;
using Application.Match.Bots;
using Application.Match.Forces;
using Battlefield.Forces;
using Battlefield.Match;
using Engine.Networking;
using Harness.Roguelike;

namespace Harness.Match;

/// <summary>
/// Leads this machine's village in a match between players, by the orders that its player could give. When the match is over he tells
/// how everything stands, in words that are the same on every machine, and ends a program that nobody sits before. "-duellist hard"
/// plays better than fair, and fair better than easy. A host who was started with "-pace 4" lets it run so many times faster for
/// everybody; "-pictures FOLDER" saves one every ten seconds.
/// </summary>
public sealed class Duellist : Component
{
    /// <summary>Real seconds between two decisions, between two words on how it goes, and until all have heard of the end.</summary>
    private const float Interval = .5f, Wordless = 10, News = 2;

    /// <summary>Real seconds that a host waits at most for guests who have yet to tell.</summary>
    private const float Patience = 30;

    private readonly LaunchOptions told = new(Platform.Current.Arguments);
    private BotDecisionPolicy policy = null!;
    private Commander hand = null!;
    private ArenaMatch match = null!;
    private float pace = 1;
    private double next, nextWord, lastWord;
    private TimeSpan worked;
    private long passed;
    private int frames;
    private string? pictures;
    private bool isThinking;

    /// <summary>Begins when the program was started with "-duellist" and an arena has opened.</summary>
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
        (hand, match) = (Owner.Scene.First<Commander>()!, Owner.Scene.First<ArenaMatch>()!);
        match.MatchEnded += () => Run(Report());
        policy = new(BotStrategySettings.Of(Enum.TryParse<BotLevel>(told.Next("-duellist"), ignoreCase: true, out var level) ? level : BotLevel.Fair));
        if (told.After("-pace") is { } wanted) pace = float.Parse(wanted, CultureInfo.InvariantCulture);
        // More frames a second, not longer steps.
        if (Platform.Current.IsBatch) Screen.FrameRate = (int)(60 * pace);
        if (told.After("-pictures") is { } folder) pictures = Directory.CreateDirectory(folder).FullName;
        (worked, lastWord) = (Environment.CpuUsage.TotalTime, Clock.RealNow);
        Connection.Passed += Count;
    }

    protected override void OnUpdate()
    {
        Tell();
        if (SceneSimulation.Find(this).OrNull() is { Follows: false, Scale: 1 } here) here.SetScale(pace);
        if (isThinking || !match.IsRunning || Clock.RealNow < next || hand.LocalVillage.OrNull() is not { } own) return;
        next = Clock.RealNow + Interval;
        Lead(own);
    }

    protected override void OnDestroy() => Connection.Passed -= Count;

    private void Count(PassingMessage message) => passed += message.Size;

    /// <summary>Says now and then how it goes, and what it takes: processor time, and the line to all others both ways.</summary>
    private void Tell()
    {
        frames++;
        if (Clock.RealNow < nextWord) return;
        var work = Environment.CpuUsage.TotalTime;
        var (cost, load) = ((work - worked).TotalMilliseconds / frames, passed / 1000f / MathF.Max((float)(Clock.RealNow - lastWord), 1));
        nextWord = Clock.RealNow + Wordless;
        var health = string.Join('/', match.Villages.Select(static village => village.Get<HealthComponent>()!.CurrentHealth));
        Log.Info(ArenaStock.Line(
            $"[Duel] {SceneSimulation.Time(this):0} s: villages {health}, {ArenaStock.All<Fighter>(match).Count} men, {cost:0.0} ms a frame, {load:0.0} kB a second"));
        (worked, passed, frames, lastWord) = (work, 0, 0, Clock.RealNow);
        if (pictures is not null) Screenshot.SaveNext(Path.Combine(pictures, ArenaStock.Line($"{SceneSimulation.Time(this):0}.png")));
    }

    private async void Lead(Village own)
    {
        isThinking = true;
        try
        {
            var cooldowns = await hand.Match!.Queries.QueryAsync(new GetAbilityCooldownsQuery());
            var plan = policy.Plan(new ArenaSurvey(match, own) { Cooldowns = cooldowns ?? [] }.Capture());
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

    /// <summary>The bus knows orders by the types under which they are given.</summary>
    private ValueTask<CommandResult> Give(ICommand order) => order switch
    {
        SelectDeploymentDestinationCommand select => hand.DispatchMatchCommand(select),
        SpawnWarriorsCommand recruit => hand.DispatchMatchCommand(recruit),
        RecallWarriorsCommand recall => hand.DispatchMatchCommand(recall),
        ActivateBuffCommand buff => hand.DispatchMatchCommand(buff),
        ActivateAbilityCommand ability => hand.DispatchMatchCommand(ability),
        _ => throw new ArgumentException($"Nobody taught him to give a {order.GetType().Name}.", nameof(order)),
    };

    private IEnumerator<Wait> Report()
    {
        yield return Wait.RealSeconds(News);
        Log.Info($"[Duel] winner: {match.WinnerIndex}");
        foreach (var line in ArenaStock.Take(match)) Log.Info($"[Duel] {line}");
        nextWord = float.PositiveInfinity;
        // What a restless player does then is no duellist's concern.
        if (!Platform.Current.IsBatch || Switches.Soak.IsSet) yield break;

        // Guests say goodbye, and the host goes last: with him the session ends, and nobody can tell any more which man is which.
        var session = Owner.Scene.First<NetworkManager>();
        for (var last = Clock.RealNow + Patience; HasGuests(session) && Clock.RealNow < last;) yield return Wait.Frame;
        if (session != null) session.Stop();
        Platform.Current.Quit();
    }

    private static bool HasGuests(NetworkManager? session) =>
        session.OrNull()?.Server is { } server && server.Connections.Any(static player => !player.IsLocal);
}
