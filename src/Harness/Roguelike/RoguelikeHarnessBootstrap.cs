namespace Harness.Roguelike;

/// <summary>Starts an unattended run, if one was asked for, once the first scene stands.</summary>
public static class RoguelikeHarnessBootstrap
{
    /// <summary>Seconds of real time after which a run of the bot ends, and after which any other mode counts as stuck.</summary>
    private const float RunSeconds = 150, ModeSeconds = 3600;

    /// <summary>Whether every frame counts as equally long. Games that play together need real time, which is the same for all.</summary>
    private static bool UsesFixedStep => !Switches.FixedStep.Is("0") && !PartySeat.IsWanted;

    /// <summary>
    /// Must be called before anything is loaded. A game that plays itself gets preferences of its own, so that nothing it tries stays
    /// with the player, and nothing of his changes what it finds. Without graphics, time runs as fast as the processor allows.
    /// </summary>
    public static void Prepare()
    {
        if (!Switch.IsHarnessOn) return;
        // Games on one machine share their preferences, which remember the player's id, so each game needs an id of its own.
        if (!GameSwitches.PlayerId.IsSet) GameSwitches.PlayerId.Set($"bot{Environment.ProcessId}");
        Preferences.File = Path.Combine(Platform.Current.DataFolder, "unattended.json");
        Preferences.Delete(UiLocalization.PreferenceKey);
        // The seed is needed already here, since bodies get their looks while the scene is built, long before the run begins.
        if (Switches.Seed.Whole is { } seed) Chance.Seed(seed);
        if (!Platform.Current.HasGraphics && UsesFixedStep) Clock.FixedFrameSeconds = RunDriver.FrameSeconds;
    }

    public static void TryLaunch()
    {
        var scene = Game.Scene;
        if (PerfKnobs.All.Count > 0) Lasting<PerfProbe>("PerfKnobs");
        // The online tour presses its buttons without a driver.
        if (!Switch.IsHarnessOn || Switches.Online.IsSet || !scene.Name.Contains("Roguelike", StringComparison.Ordinal)) return;
        SceneObject host = new("RoguelikeHarness");
        Game.KeepAcrossScenes(host);
        var driver = host.Add<RunDriver>();
        driver.TargetWaves = Switches.Waves.Whole ?? 3;
        driver.MaxDurationSeconds = Switches.Timeout.Number ?? (HarnessModes.IsAny ? ModeSeconds : RunSeconds);
        driver.TimeScale = Switches.TimeScale.Number ?? 1;
        driver.FixedStep = UsesFixedStep;
        // Kinsmen already move on the title, before the driver starts.
        if (driver.FixedStep) Clock.FixedFrameSeconds = RunDriver.FrameSeconds;
        if (DeveloperSettings.Coop.IsValid || Switches.Soak.IsSet) driver.ScreenshotInterval = float.MaxValue;
        driver.OutputDirectory = Directory.CreateDirectory(Switches.Out.IsSet
            ? Switches.Out.Text
            : Path.Combine("HarnessRuns", $"roguelike_{DateTime.Now:yyyyMMdd_HHmmss}")).FullName;
        Log.Info($"[RoguelikeHarnessBootstrap] launched, output: {driver.OutputDirectory}");
        if (!Switches.Bot.Is("1")) return;
        AudioListener.Mixer.Volume = 0;
        Lasting<HarnessStallProbe>("HarnessStallProbe");
        Lasting<HarnessFrameTimer>("HarnessFrameTimer");
    }

    /// <summary>Returns in one line why the game can't do what its environment asks for, or null if it can.</summary>
    public static string? FindError()
    {
        var variables = Environment.GetEnvironmentVariables();
        return Switches.FindError(
            variables.Keys.Cast<string>().Select(name => KeyValuePair.Create(name, (string)variables[name]!)), Platform.Current.HasGraphics);
    }

    private static void Lasting<T>(string name)
        where T : Component, new()
    {
        SceneObject host = new(name);
        Game.KeepAcrossScenes(host);
        host.Add<T>();
    }

    /// <summary>Turns knobs into switches, for devices on which environment variables can't be set.</summary>
    public static void TakeKnobs()
    {
        if (DeveloperSettings.Stress.IsSet)
        {
            Begin(Switches.Stress, DeveloperSettings.Stress.Text);
            if (!Switches.Seed.IsSet) Switches.Seed.Set("7");
            if (!Switches.Out.IsSet) SetOutputFolder("stress");
        }
        if (DeveloperSettings.Passage.IsSet)
        {
            Begin(Switches.PassageStrip, "1");
            Switches.PassageTime.Set("1");
            Switches.Seed.Set("7");
            SetOutputFolder("passage");
        }
        if (DeveloperSettings.Boss.IsSet)
        {
            Begin(Switches.BossFight, DeveloperSettings.Boss.Text.Replace(':', ','));
            SetOutputFolder("boss");
        }
        if (!DeveloperSettings.Coop.IsValid) return;
        Begin(Switches.Waves, "999");
        Switches.Timeout.Set(DeveloperSettings.CoopSec.IsSet ? DeveloperSettings.CoopSec.Text : "1500");
        Switches.Grant.Set("mighty");
        Switches.MightyHealth.Set(DeveloperSettings.CoopHp.IsSet ? DeveloperSettings.CoopHp.Text : "5000");
        Switches.FixedStep.Set("0");
        var hosts = DeveloperSettings.Coop.Is("host");
        Switches.Party.Set(hosts ? "host" : "");
        Switches.PartyGrant.Set(hosts ? "1" : "");
        SetOutputFolder("coop");
    }

    private static void Begin(Switch run, string value)
    {
        Switches.Bot.Set("1");
        run.Set(value);
    }

    private static void SetOutputFolder(string folder) => Switches.Out.Set(Path.Combine(Platform.Current.DataFolder, folder));
}
