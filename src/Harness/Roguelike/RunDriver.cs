using System.Globalization;
using Engine.Input;
using Stopwatch = System.Diagnostics.Stopwatch;

namespace Harness.Roguelike;

/// <summary>
/// Drives one unattended run: waits for the scene, makes the game repeatable, lets the bot play, watches until the run is over, and
/// writes the report.
/// </summary>
public sealed partial class RunDriver : RoguelikeHarness
{
    internal const float FrameSeconds = 1 / 60f;

    private const string TimeIsUp = "timeout";

    /// <summary>
    /// Seconds beyond its time limit after which a run is stopped. A run that the bot plays ends by itself at the limit, and then takes
    /// a last picture.
    /// </summary>
    private const float Grace = 5;

    private readonly List<string> loggedErrors = [], failedChecks = [];
    private readonly HashSet<Switch> unfinishedSwitches = [];
    private HarnessCamera pictures = null!;
    private LogSignals signals = null!;
    private RunTelemetry telemetry = null!;
    private LanguageChecks languages = null!;
    private PartyRun party = null!;
    private AbrekLook abrek = null!;
    private RoguelikeGameController? game;
    private string? thrown;
    private long startTimestamp = Stopwatch.GetTimestamp();
    private double startTime;
    private bool isFinished;

    /// <summary>Seconds of real time since the run was set up after which it ends, whatever it is doing.</summary>
    public float MaxDurationSeconds { get; set; } = 120;

    public int TargetWaves { get; set; } = 3;

    public float ScreenshotInterval { get; set; } = 2.5f;

    public float TimeScale { get; set; } = 1;

    public bool FixedStep { get; set; } = true;

    public string OutputDirectory { get; set; } = ".";

    public RoguelikeRunReport Report { get; } = new();

    public BotProfile Profile { get; private set; }

    public RoguelikeGameController? Controller => game;

    /// <summary>The hero whom the run is about. Modes are only played when there is one.</summary>
    internal PlayerController Hero => game!.Hero!;

    internal HarnessCamera Pictures => pictures;

    internal InterfaceChecks Interface { get; private set; } = null!;

    /// <summary>Seconds since the run was set up.</summary>
    public float RunTime => (float)(Clock.RealNow - startTime);

    /// <summary>Seconds of real time that the run may still take. The game's own clocks don't matter.</summary>
    internal float SecondsLeft => MaxDurationSeconds - (float)Stopwatch.GetElapsedTime(startTimestamp).TotalSeconds;

    /// <summary>Adds a line to the report's timeline and to the log.</summary>
    public void LogEvent(string message)
    {
        Report.Events.Add($"[{RunTime:F1}s] {message}");
        if (Verdicts.IsBad(message)) failedChecks.Add(message);
        Log.Info($"[RoguelikeHarness] {message}");
    }

    /// <summary>Logs the result of a check: OK, or FAIL with its problems.</summary>
    public void Judge(string check, IReadOnlyCollection<string> problems) =>
        LogEvent($"{check} -> {(problems.Count == 0 ? "OK" : $"FAIL: {string.Join("; ", problems)}")}");

    /// <summary>Notes which of these switches are on. The run fails if it ends before <see cref="MarkDone"/> was called for each of them.</summary>
    internal void Expect(params ReadOnlySpan<Switch> asked)
    {
        foreach (var option in asked)
            if (option.On) unfinishedSwitches.Add(option);
    }

    /// <summary>Notes that the run has done what a switch asked for.</summary>
    internal void MarkDone(Switch promise) => unfinishedSwitches.Remove(promise);

    /// <summary>Ends the run and writes its report. Only the first call counts.</summary>
    public void FinishRun(string? reason = null)
    {
        if (isFinished) return;
        isFinished = true;
        if (reason is not null) Report.EndReason = reason;
        Report.DurationSeconds = (float)Stopwatch.GetElapsedTime(startTimestamp).TotalSeconds;
        telemetry.CloseWave();
        if (game != null)
        {
            Report.StonesHaul = game.StonesHaul;
            Report.StonesKept = Math.Max(game.StonesKept, game.StonesBanked);
            Report.Meta = MetaSave.Current.Describe();
        }
        foreach (var unmet in unfinishedSwitches) Judge(unmet.Name, ["the run never came to it; let it last longer"]);
        languages.CheckTranslations();
        Log.Written -= HandleFault;
        if (loggedErrors.Count > 0) Judge($"errors in the log: {loggedErrors.Count}", [.. loggedErrors.Distinct().Take(6)]);
        LogEvent($"run finished: {Report.EndReason}");
        var isReported = false;
        try
        {
            var path = Path.Combine(Directory.CreateDirectory(OutputDirectory).FullName, "report.json");
            File.WriteAllText(path, Json.Write(Report, pretty: true));
            Log.Info($"[RoguelikeHarness] report written to {path}");
            isReported = true;
        }
        finally
        {
            // The process must end even if the report can't be written, but then not as if all were fine.
            Game.Quit(!HasEnded ? Verdicts.Unfinished : isReported && failedChecks.Count == 0 ? Verdicts.Fine : Verdicts.Failed);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // A run that plays itself continues while its window isn't in front.
        (Input.IgnoresDevices, Screen.HasFocus) = (true, true);
        pictures = new(this);
        telemetry = new(this, pictures);
        signals = new(Report, LogEvent);
        Log.Written += HandleFault;
        Shader.Compiled += form => LogEvent($"a shader was compiled in the middle of play: \"{form}\"");
        (Interface, languages, party, abrek) = (new(this), new(this), new(this), new(this));
        languages.Choose();
        HomeTour.ChooseVillage(this);
    }

    protected override void OnStart() => Run(RunRoutine());

    /// <summary>Ends a run in which an exception was thrown, since it may wait for ever, or one that is far beyond its time limit.</summary>
    protected override void OnUpdate()
    {
        if (thrown is not null) FinishRun(Verdicts.TooSoon + thrown);
        else if (SecondsLeft < -Grace) FinishRun($"{Verdicts.TooSoon}not done after {MaxDurationSeconds:0} s");
    }

    protected override void OnDestroy()
    {
        Log.Written -= HandleLogSignal;
        RewardChest.OnChoicesOffered -= HandleChoicesOffered;
    }

    private static BotProfile ReadProfile() => Switches.Profile.Word switch
    {
        "spammer" => BotProfile.Spammer,
        "facetank" => BotProfile.Facetank,
        _ => BotProfile.Skilled,
    };

    /// <summary>
    /// Whether the run came to a proper end. For a run without WAVES, that can be its time limit or the hero's death. Long runs by the knob
    /// <see cref="DeveloperSettings.Coop"/> end in these ways as well, since they ask for more waves than any player clears.
    /// </summary>
    private bool HasEnded => !Report.EndReason.StartsWith(Verdicts.TooSoon, StringComparison.Ordinal)
        && (Report.EndReason != TimeIsUp && !DiedTooSoon || !Switches.Waves.IsValid || DeveloperSettings.Coop.IsValid);

    /// <summary>Whether the hero died before the last wave. In a soak run that is as good an end as any, since the bot is disturbed.</summary>
    private bool DiedTooSoon => Report.HeroDied && Report.WavesCleared < TargetWaves && !Switches.Soak.IsSet;

    /// <summary>Whether there is a scene with a run, a hero and waves. Finds the new run if another scene was loaded.</summary>
    internal bool IsReady()
    {
        if (game == null) game = Find.First<RoguelikeGameController>();
        return game != null && game.Hero != null && game.Waves != null;
    }

    private IEnumerator<Wait> RunRoutine()
    {
        startTime = Clock.RealNow;
        // With a fixed frame time the scene must be ready first. Otherwise results of other threads would arrive in another frame each
        // time, and the order in which bodies are made decides how they move.
        if (FixedStep) ValleyScene.Prepare();
        while (!IsReady())
        {
            if (SecondsLeft <= 0)
            {
                FinishRun($"{Verdicts.TooSoon}scene not ready");
                yield break;
            }
            yield return Wait.Frame;
        }
        Prepare(game!.Hero!);
        yield return Wait.For(ShowTitle(game));
        if (HarnessModes.ChosenAtTitle is { } tour) yield return Wait.For(tour(this));
        else
        {
            if (PartyRun.IsWanted)
            {
                yield return Wait.For(party.Start());
                party.StartTests();
            }
            else if (TrialScenario.IsWanted) yield return Wait.For(new TrialScenario(this).Start());
            else game.StartRun();
            // The host decides how strong a guest is.
            if (!RoguelikeNetworkManager.IsRemoteClient) TestGrants.Apply(this, game.Hero!);
            yield return Wait.For(HarnessModes.Chosen is { } play ? play(this) : LetBotPlay());
        }
        FinishRun();
    }

    /// <summary>Checks and photographs the title screen, in several languages if wanted.</summary>
    private IEnumerator<Wait> ShowTitle(RoguelikeGameController run)
    {
        new TouchSweep(this).ChooseScreen();
        yield return Wait.Frame;
        yield return Wait.For(InterfaceChecks.WaitForPanels());
        // This mode photographs the title itself.
        if (Switches.StartFrames.On) yield break;
        pictures.Shoot();
        // The picture is taken at the end of this frame, and must show the title.
        yield return Wait.Frame;
        Interface.CheckTexts("title");
        yield return Wait.For(languages.Cycle());
        yield return Wait.For(Interface.Layout(run.State));
        run.OnStateChanged += state => Run(Interface.Layout(state));
    }

    /// <summary>Sets up the run so that the same seed plays the same run.</summary>
    private void Prepare(PlayerController hero)
    {
        if (Switches.Seed.Whole is { } seed)
        {
            Chance.Seed(seed);
            ArenaMapDirector.ForcedRunSeed = Report.Seed = seed;
            Report.TreeFingerprint = Switches.TreeFingerprint.Text;
            LogEvent($"paired sampling: seed {seed}");
        }
        Tune();
        GameTime.Base = TimeScale;
        if (FixedStep)
        {
            Clock.FixedFrameSeconds = FrameSeconds;
            // Slow motion would make runs longer. Soak runs keep it, since players may pause in it.
            GameFeel.SuppressTimeEffects = !Switches.Soak.IsSet;
            LogEvent($"fixed simulation step: 1/60s per frame, time effects {(GameFeel.SuppressTimeEffects ? "suppressed" : "kept")}");
        }
        AudioListener.Mixer.Paused = true;
        (startTime, startTimestamp) = (Clock.RealNow, Stopwatch.GetTimestamp());
        Report.StartedAtUtc = DateTime.UtcNow.ToString("yyyy-MM-dd'T'HH:mm:ss.fffffff'Z'", CultureInfo.InvariantCulture);
        Profile = ReadProfile();
        Report.Profile = Profile.ToString().ToLowerInvariant();
        hero.CommandSource = NewBot(hero);
    }

    private void HandleFault(LogLine line)
    {
        if (line.Kind is LogKind.Error or LogKind.Exception) loggedErrors.Add(line.Message);
        // The text of a timeout says enough by itself.
        if (line.Kind is LogKind.Exception) thrown ??= line.Message.Replace($"{nameof(TimeoutException)}: ", "");
    }
}
