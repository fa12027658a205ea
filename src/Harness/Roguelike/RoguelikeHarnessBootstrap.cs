namespace Harness.Roguelike;

/// <summary>Decides once, when the first scene stands, whether the game plays itself.</summary>
public static class RoguelikeHarnessBootstrap
{
    private const float RunSeconds = 150, PatientSeconds = 3600;

    /// <summary>Games that play together need the same time.</summary>
    private static bool WantsMadeUpTime => !Switches.FixedStep.Is("0") && !PartySeat.IsWanted;

    /// <summary>Where pictures take long, a wave does as well.</summary>
    private static bool HasGoal => HarnessModes.IsAny || Switches.Waves.IsSet || Switches.MenuGate.On || Switches.UiTour.On;

    /// <summary>
    /// Before anything is loaded. Where the game plays itself, it keeps preferences of its own, so that nothing it tries stays with the
    /// player and nothing of his changes what it finds; and where nobody looks on, time runs as fast as the processor.
    /// </summary>
    public static void Prepare()
    {
        if (!Switch.AnyRun) return;
        // Several games on one machine share their preferences, and with them the remembered player.
        if (!GameSwitches.PlayerId.IsSet) GameSwitches.PlayerId.Set($"bot{Environment.ProcessId}");
        Preferences.File = Path.Combine(Platform.Current.DataFolder, "unattended.json");
        Preferences.Delete(UiLocalization.PreferenceKey);
        // Bodies get their looks while the scene is built, long before the run begins.
        if (Switches.Seed.Whole is { } seed) Chance.Seed(seed);
        if (!Platform.Current.HasGraphics && WantsMadeUpTime) Clock.FixedFrame = RunDriver.FrameSeconds;
    }

    public static void TryLaunch()
    {
        var scene = Game.Scene;
        if (PerfKnobs.All.Count > 0) Lasting<PerfProbe>("PerfKnobs");
        // That tour presses what it needs itself.
        if (!Switch.AnyRun || Switches.Online.IsSet || !scene.Name.Contains("Roguelike", StringComparison.Ordinal)) return;
        SceneObject host = new("RoguelikeHarness");
        Game.Keep(host);
        var driver = host.Add<RunDriver>();
        driver.TargetWaves = Switches.Waves.Whole ?? (Switches.MenuGate.On ? 1 : 3);
        driver.MaxDurationSeconds = Switches.Timeout.Number ?? (HasGoal ? PatientSeconds : RunSeconds);
        driver.TimeScale = Switches.TimeScale.Number ?? 1;
        driver.FixedStep = WantsMadeUpTime;
        if (Knobs.Coop.IsSet || Switches.Soak.IsSet) driver.ScreenshotInterval = float.MaxValue;
        driver.OutputDirectory = Directory.CreateDirectory(Switches.Out.IsSet
            ? Switches.Out.Text
            : Path.Combine("HarnessRuns", $"roguelike_{DateTime.Now:yyyyMMdd_HHmmss}")).FullName;
        Log.Info($"[RoguelikeHarnessBootstrap] launched, output: {driver.OutputDirectory}");
        if (!Switches.Bot.Is("1")) return;
        AudioListener.Mixer.Volume = 0;
        Lasting<HarnessStallProbe>("HarnessStallProbe");
        Lasting<HarnessFrameTimer>("HarnessFrameTimer");
    }

    /// <summary>Why the game can't do what its environment asks for, in one line; null when it can.</summary>
    public static string? Refusal()
    {
        TakeKnobs();
        var variables = Environment.GetEnvironmentVariables();
        return Switches.Refusal(
            variables.Keys.Cast<string>().Select(name => KeyValuePair.Create(name, (string)variables[name]!)), Platform.Current.HasGraphics);
    }

    private static void Lasting<T>(string name)
        where T : Component, new()
    {
        SceneObject host = new(name);
        Game.Keep(host);
        host.Add<T>();
    }

    /// <summary>Knobs switch a device into an unattended run where nobody can set variables.</summary>
    private static void TakeKnobs()
    {
        if (Knobs.Stress.IsSet)
        {
            Begin(Switches.Stress, Knobs.Stress.Text);
            if (!Switches.Seed.IsSet) Switches.Seed.Set("7");
            if (!Switches.Out.IsSet) SendTo("stress");
        }
        if (Knobs.Passage.IsSet)
        {
            Begin(Switches.PassageStrip, "1");
            Switches.PassageTime.Set("1");
            Switches.Seed.Set("7");
            SendTo("passage");
        }
        if (Knobs.Boss.IsSet)
        {
            Begin(Switches.BossFight, Knobs.Boss.Text.Replace(':', ','));
            SendTo("boss");
        }
        if (!Knobs.Coop.IsSet) return;
        Begin(Switches.Waves, "999");
        Switches.Timeout.Set(Knobs.CoopSec.IsSet ? Knobs.CoopSec.Text : "1500");
        Switches.Grant.Set("mighty");
        Switches.MightyHealth.Set(Knobs.CoopHp.IsSet ? Knobs.CoopHp.Text : "5000");
        Switches.FixedStep.Set("0");
        var hosts = Knobs.Coop.Is("host");
        Switches.Party.Set(hosts ? "host" : "");
        Switches.PartyGrant.Set(hosts ? "1" : "");
        SendTo("coop");
    }

    private static void Begin(Switch run, string value)
    {
        Switches.Bot.Set("1");
        run.Set(value);
    }

    private static void SendTo(string folder) => Switches.Out.Set(Path.Combine(Platform.Current.DataFolder, folder));
}
