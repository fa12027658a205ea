namespace Harness.Roguelike;

/// <summary>Decides once, when the first scene stands, whether the game plays itself.</summary>
public static class RoguelikeHarnessBootstrap
{
    private static bool IsAsked => !string.IsNullOrEmpty(Platform.Current.Variable(HarnessVariable.Master));

    private static bool WantsMadeUpTime => HarnessVariable.Text("FIXEDSTEP").Trim() != "0";

    /// <summary>Where the game plays itself and nobody looks on, time runs as fast as the processor.</summary>
    public static void ChooseClock()
    {
        if (IsAsked && !Platform.Current.HasGraphics && WantsMadeUpTime) Clock.FixedFrame = RunDriver.FrameSeconds;
    }

    public static void TryLaunch()
    {
        var scene = Game.Scene;
        if (PerfKnobs.All.Count > 0) Lasting<PerfProbe>("PerfKnobs");
        var quiet = ApplyKnobs();
        if (!IsAsked || !scene.Name.Contains("Roguelike", StringComparison.Ordinal)) return;
        SceneObject host = new("RoguelikeHarness");
        Game.Keep(host);
        var driver = host.Add<RunDriver>();
        driver.TargetWaves = HarnessVariable.Whole("WAVES", 3);
        driver.MaxDurationSeconds = HarnessVariable.Number("TIMEOUT", 150);
        driver.TimeScale = HarnessVariable.Number("TIMESCALE", 1);
        driver.FixedStep = WantsMadeUpTime;
        // Knobs may have asked for real time only now.
        if (!driver.FixedStep) Clock.FixedFrame = 0;
        if (quiet) driver.ScreenshotInterval = float.MaxValue;
        var chosen = HarnessVariable.Text("OUT");
        driver.OutputDirectory = Directory.CreateDirectory(chosen.Length > 0
            ? chosen
            : Path.Combine("HarnessRuns", $"roguelike_{DateTime.Now:yyyyMMdd_HHmmss}")).FullName;
        Log.Info($"[RoguelikeHarnessBootstrap] launched, output: {driver.OutputDirectory}");
        if (Platform.Current.Variable(HarnessVariable.Master) != "1") return;
        AudioListener.Mixer.Volume = 0;
        Lasting<HarnessStallProbe>("HarnessStallProbe");
        Lasting<HarnessFrameTimer>("HarnessFrameTimer");
    }

    private static void Lasting<T>(string name)
        where T : Component, new()
    {
        SceneObject host = new(name);
        Game.Keep(host);
        host.Add<T>();
    }

    /// <summary>Knobs switch a device into a harness run where nobody can set variables. Answers whether to take no periodic pictures.</summary>
    private static bool ApplyKnobs()
    {
        if (PerfKnobs.Get("stress") is { Length: > 0 } seconds)
        {
            HarnessVariable.Set("", "1");
            HarnessVariable.Set("STRESS", seconds);
            if (HarnessVariable.Text("SEED").Length == 0) HarnessVariable.Set("SEED", "7");
            if (HarnessVariable.Text("OUT").Length == 0) SendTo("stress");
        }
        if (PerfKnobs.Get("passage") is { Length: > 0 })
        {
            HarnessVariable.Set("", "1");
            HarnessVariable.Set("PASSAGESTRIP", "1");
            HarnessVariable.Set("PASSAGETIME", "1");
            HarnessVariable.Set("SEED", "7");
            SendTo("passage");
        }
        if (PerfKnobs.Get("boss") is { Length: > 0 } fight)
        {
            HarnessVariable.Set("", "1");
            HarnessVariable.Set("BOSSFIGHT", fight.Replace(':', ','));
            SendTo("boss");
        }
        if (PerfKnobs.Get("coop") is not ("host" or "solo")) return false;
        HarnessVariable.Set("", "1");
        HarnessVariable.Set("MODE", PerfKnobs.Get("coop") == "host" ? "host" : "");
        HarnessVariable.Set("WAVES", "999");
        HarnessVariable.Set("TIMEOUT", PerfKnobs.Get("coopsec") ?? "1500");
        HarnessVariable.Set("GRANT", "mighty");
        HarnessVariable.Set("PARTYGRANT", "1");
        HarnessVariable.Set("MIGHTYHP", PerfKnobs.Get("coophp") ?? "5000");
        HarnessVariable.Set("FIXEDSTEP", "0");
        SendTo("coop");
        return true;
    }

    private static void SendTo(string folder) => HarnessVariable.Set("OUT", Path.Combine(Platform.Current.DataFolder, folder));
}
