using System.Globalization;
using System.Numerics;
using Stopwatch = System.Diagnostics.Stopwatch;

namespace Harness.Roguelike;

/// <summary>
/// Measures a full arena: a late wave against a war-band, in which no fighter can die. Logs how long frames took, and how much of that
/// each stage and each component needed.
/// </summary>
internal static partial class StressRun
{
    /// <summary>
    /// Most real seconds until the late wave begins, seconds for which its crowd then settles, seconds that are measured part by part, and the
    /// health of fighters who can't die.
    /// </summary>
    private const float ReachSeconds = 40, SettleSeconds = 11, ProfiledSeconds = 10, Undying = 1_000_000;

    private static int StressWave => Either(DeveloperSettings.StressWave, Switches.StressWave, 7);

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        var seconds = Switches.Stress.Number ?? 0;
        var hero = driver.Hero;
        hero.CommandSource = DeveloperSettings.StressBot.Text switch
        {
            "off" => new ScriptedCommands(),
            "hold" => new ScriptedCommands { AttackDown = true },
            _ => new BotCommandSource(hero, seekChests: false, BotProfile.Skilled),
        };
        if (DeveloperSettings.StressRealTime.IsSet || Switches.StressRealTime.On) Clock.FixedFrameSeconds = 0;
        // Sounds are part of the load, but nobody has to hear them.
        (AudioListener.Mixer.Paused, AudioListener.Mixer.Volume) = (false, 0);
        var (thralls, kinsmen, fromStart) = (
            Either(DeveloperSettings.StressThralls, Switches.StressThralls, 0), Either(DeveloperSettings.StressKin, Switches.StressKin, 6),
            DeveloperSettings.StressFromStart.IsSet);
        driver.LogEvent(
            $"stress: {(TrialScenario.IsWanted ? "a trial" : $"wave {StressWave}")}, {kinsmen} kinsmen, {seconds:0}s measured, "
            + $"{(Platform.Current.HasGraphics ? Screen.Device : "undrawn")}, {Screen.Width}x{Screen.Height}, "
            + $"render level L{RenderBudget.Level}, targetFrameRate {Screen.FrameRate}, vsync {Screen.VerticalSync}");
        GameTime.Hold("warmup", true);
        while (ShaderWarmup.Busy) yield return Wait.Frame;
        GameTime.Hold("warmup", false);
        // Until there is something to measure, no time is spent on drawing.
        driver.Pictures.DrawsAll = false;
        // A guest fights the host's crowd.
        var isGuest = RoguelikeNetworkManager.IsRemoteClient;
        if (!isGuest)
        {
            yield return Wait.For(Reach(driver, thralls, kinsmen));
            driver.Run(KeepCrowdAlive(thralls * .2f + 8));
        }
        if (!fromStart)
        {
            yield return Wait.Seconds(SettleSeconds);
            ApplyCuts(driver);
            driver.LogEvent($"stress census: {Census()}");
        }
        driver.Pictures.DrawsAll = true;
        yield return Wait.Seconds(1);
        if (!fromStart) yield return Wait.For(ListMarkers(driver));
        if (Either(DeveloperSettings.StressKill, Switches.StressKill, 0) is > 0 and var killsPerSecond && !isGuest)
            driver.Run(Kill(hero, killsPerSecond));
        List<string> lines = [];
        yield return Wait.For(Measure(driver, seconds, lines));
        yield return Wait.For(Profile(lines));
        File.WriteAllLines(Path.Combine(driver.OutputDirectory, "stress.txt"), lines);
        driver.Pictures.Shoot();
        yield return Wait.Frame;
        driver.Report.EndReason = "stress measured";
    }

    /// <summary>Makes the run begin with the late wave.</summary>
    private static IEnumerator<Wait> Reach(RunDriver driver, int thralls, int kinsmen)
    {
        var waves = driver.Controller!.Waves!;
        if (thralls > 0) WaveManager.Tune[BalanceNumbers.ThrallCount.Name] = thralls;
        var waveBefore = DeveloperSettings.Wave.Text;
        // A trial begins at its boss.
        if (!TrialScenario.IsWanted) DeveloperSettings.Wave.Set(StressWave.ToString(CultureInfo.InvariantCulture));
        waves.MusterKinsmen(kinsmen);
        for (var until = Clock.RealNow + ReachSeconds; waves.WaveNumber < StressWave && Clock.RealNow < until;) yield return Wait.Frame;
        DeveloperSettings.Wave.Set(waveBefore);
        if (waves.WaveNumber < StressWave) driver.LogEvent($"stress: wave {StressWave} not reached, measuring wave {waves.WaveNumber} -> FAIL");
    }

    /// <summary>Saves the names of everything that can be timed here, also of what takes too little time for the results.</summary>
    private static IEnumerator<Wait> ListMarkers(RunDriver driver)
    {
        _ = Profiler.Take();
        (Profiler.TimesStages, Profiler.TimesComponents) = (true, true);
        yield return Wait.Frames(5);
        (Profiler.TimesStages, Profiler.TimesComponents) = (false, false);
        File.WriteAllLines(
            Path.Combine(driver.OutputDirectory, "markers.txt"),
            Profiler.Take().Select(static timed => $"{(timed.Name.EndsWith(')') ? "script" : "marker")}\tms\t{timed.Name}"));
    }

    /// <summary>Drops earlier times, also that of the step which has switched the profiler off: it only counts once the step ends.</summary>
    private static IEnumerator<Wait> ForgetTimes()
    {
        yield return Wait.Frame;
        _ = Profiler.Take();
    }

    private static IEnumerator<Wait> Measure(RunDriver driver, float seconds, List<string> lines)
    {
        yield return Wait.For(ForgetTimes());
        Profiler.TimesStages = true;
        // The game's own clocks only count frames while its step is fixed.
        FrameMeter meter = new();
        var nextLogSeconds = 10;
        while (meter.Seconds < seconds)
        {
            yield return Wait.Frame;
            meter.Take();
            if (meter.Seconds <= nextLogSeconds) continue;
            nextLogSeconds += 10;
            driver.LogEvent($"stress running {meter.Seconds:0}s: wall {FrameMeter.Full(meter.Wall)}");
        }
        Profiler.TimesStages = false;
        string[] summary =
        [
            $"stress frames {meter.Frames} in {meter.Seconds:0.0}s ({meter.Frames / meter.Seconds:0.0} fps)",
            $"stress wall ms avg/p50/p95/p99/max {FrameMeter.Full(meter.Wall)}",
            $"stress cpu main {FrameMeter.Full(meter.MainThreadTimes)} | drawing {FrameMeter.Full(meter.Drawing)}",
            $"stress gc KB/frame {FrameMeter.Full(meter.Garbage)}",
            $"stress render {meter.Picture}",
        ];
        foreach (var line in summary) driver.LogEvent(line);
        lines.Add($"stress census: {Census()}");
        lines.AddRange(summary);
        Tell("marker", meter.Frames, least: .01, most: 40, lines);
    }

    /// <summary>Measures once more with every component timed, which slows the frames down.</summary>
    private static IEnumerator<Wait> Profile(List<string> lines)
    {
        yield return Wait.For(ForgetTimes());
        Profiler.TimesComponents = true;
        var (frames, started) = (0, Stopwatch.GetTimestamp());
        for (; Stopwatch.GetElapsedTime(started).TotalSeconds < ProfiledSeconds; frames++) yield return Wait.Frame;
        Profiler.TimesComponents = false;
        lines.Add($"stress profiled pass: {frames} frames in {ProfiledSeconds:0} s (profiler on)");
        Tell("script", frames, least: .005, most: 25, lines);
    }

    private static void Tell(string kind, int frames, double least, int most, List<string> lines)
    {
        var entries = Profiler.Take().Select(entry => (entry.Name, Mean: entry.Milliseconds / Math.Max(frames, 1)))
            .Where(entry => entry.Mean >= least).Select(entry => $"stress {kind} {entry.Mean,8:0.000} ms  {entry.Name}").ToList();
        foreach (var line in entries.Take(most)) Log.Info($"[RoguelikeHarness] {line}");
        lines.AddRange(entries);
    }

    /// <summary>Gives all fighters enough health to survive everything, also those who come later.</summary>
    private static IEnumerator<Wait> KeepCrowdAlive(float seconds)
    {
        for (var until = Clock.RealNow + seconds; Clock.RealNow < until;)
        {
            foreach (var health in Find.All<HealthComponent>())
                if (health.MaxHealth < Undying) health.SetCurrentAndMaxHealth(Undying, Undying);
            yield return Wait.Seconds(.25f);
        }
    }

    /// <summary>Kills thralls at a steady pace, two of three by a heavy blow, to measure the effects as well.</summary>
    private static IEnumerator<Wait> Kill(PlayerController hero, int perSecond)
    {
        for (var count = 0; hero.Targetable != null;)
        {
            yield return Wait.Seconds(1f / perSecond);
            var heroPosition = hero.Transform.Position;
            var thrall = Find.All<ThrallWarrior>().Where(static thrall => thrall.Get<HealthComponent>() is { IsDead: false })
                .MinBy(thrall => Vector3.DistanceSquared(thrall.Transform.Position, heroPosition));
            if (thrall == null) continue;
            thrall.Get<HealthComponent>()!.SetCurrentAndMaxHealth(1, 1);
            var toThrall = Ground.Flat(thrall.Transform.Position - heroPosition);
            toThrall = toThrall.Length() > .1f ? toThrall.Unit() : Vector3.UnitZ;
            MeleeStrike.ArcDamage(
                hero.Targetable, thrall.Transform.Position - toThrall, toThrall, range: 1.3f, arcAngle: 20,
                new(50, CanEvade: false, IsHeavy: count % 3 != 2));
            count++;
        }
    }

    private static int Either(DeveloperSetting knob, Switch variable, int fallback) => knob.Whole ?? variable.Whole ?? fallback;
}
