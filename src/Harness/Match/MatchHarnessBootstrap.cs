using System.Diagnostics;
using Battlefield.Match;
using Engine.Input;

namespace Harness.Match;

/// <summary>
/// Lets a battle play itself to its end: hands the state of each frame to the runner, and quits with its verdict. It starts after the
/// interface, which sets a game speed of its own, and reads the state after all others have moved.
/// </summary>
[OnlyOne]
[Order(10000)]
public sealed class MatchHarnessBootstrap : Component
{
    private const int FailedExitCode = 2;

    /// <summary>Frames until the last pictures are saved.</summary>
    private const int FramesForPictures = 4;

    private readonly CancellationTokenSource lifetime = new();
    private MatchHarnessGameplaySnapshotSource snapshots = null!;
    private MatchHarnessEvidence evidence = null!;
    private MatchHarnessRunner? runner;
    private Task? tick;
    private (float Pace, float Step, float Volume)? before;
    private (string Verdict, int FramesLeft)? end;
    private long began;
    private double simSeconds;

    /// <summary>Settings of the battle. They must be set before this component starts.</summary>
    public MatchHarnessConfig Config { get; set; } = new();

    protected override void OnStart()
    {
        var controller = Find.First<Commander>()
            ?? throw new InvalidOperationException("A match can only play itself in a battle.");
        before = (Clock.Scale, Clock.FixedDelta, AudioListener.Mixer.Volume);
        Clock.Scale = (float)Config.TimeScale;
        if (Config.FixedDeltaTimeOverride > 0) Clock.FixedDelta = (float)Config.FixedDeltaTimeOverride;
        AudioListener.Mixer.Volume = 0;
        // A battle waits while its player is at another window, unless devices are ignored.
        Input.IgnoresDevices = true;
        began = Stopwatch.GetTimestamp();
        snapshots = new(controller);
        evidence = MatchHarnessEvidence.Attach(Owner, Config);
        JsonHarnessReportPort reports = new(Config, evidence);
        reports.Written += (report, path) =>
            end ??= ($"{report.Outcome}: {report.Reason}. Report: {path}", evidence.WantsCaptures ? FramesForPictures : 0);
        runner = new(Config, new MatchHarnessCommandAdapter(controller, snapshots), Bot(controller), reports);
    }

    protected override void OnUpdate()
    {
        if (end is var (verdict, framesLeft))
        {
            if (framesLeft > 0) end = (verdict, framesLeft - 1);
            else Quit(verdict);
        }
        else if (runner is not null && tick is null or { IsCompleted: true }) Play(runner!);
    }

    protected override void OnDestroy()
    {
        lifetime.Cancel();
        snapshots?.Dispose();
        Restore();
    }

    private IHarnessBotPolicy Bot(Commander controller) => Config.Bot switch
    {
        HarnessBotKind.Smart => new CoverageHarnessBot(Config.MetaMultiplier),
        HarnessBotKind.Commander or HarnessBotKind.Conqueror => new CommanderHarnessBot(Config.MetaMultiplier, new CommanderSurvey(controller))
        {
            IsConqueror = Config.Bot == HarnessBotKind.Conqueror,
        },
        HarnessBotKind.Newcomer => new NewcomerHarnessBot(new CommanderSurvey(controller)),
        _ => new IdleHarnessBot(),
    };

    private void Play(MatchHarnessRunner playing)
    {
        try
        {
            // A failed tick throws here, in the next frame.
            tick?.GetAwaiter().GetResult();
            if (playing.IsFinished) return;
            simSeconds += Clock.Delta;
            var frame = snapshots.CaptureFrame(Stopwatch.GetElapsedTime(began).TotalSeconds, simSeconds);
            tick = playing.TickAsync(frame, snapshots.CaptureBotSnapshot, lifetime.Token).AsTask();
        }
        catch (Exception error)
        {
            Log.Error($"[MatchHarness] Tick failed: {error.GetBaseException().Message}", this);
            (runner, tick) = (null, null);
            Restore();
            if (Platform.Current.IsBatch) Platform.Current.Quit(FailedExitCode);
        }
    }

    private void Quit(string verdict)
    {
        Restore();
        Log.Info($"[MatchHarness] {verdict}");
        Enabled = false;
        if (!MatchHarnessLaunch.TryPlayNext()) Platform.Current.Quit();
    }

    private void Restore()
    {
        if (before is not var (pace, step, volume)) return;
        before = null;
        // After its last page a battle stands still, and must stay so.
        if (Clock.Scale > 0) Clock.Scale = pace;
        (Clock.FixedDelta, AudioListener.Mixer.Volume) = (step, volume);
        Input.IgnoresDevices = false;
    }
}
