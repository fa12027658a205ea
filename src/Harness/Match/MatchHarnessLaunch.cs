using Battlefield.Economy;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Harness.Roguelike;

namespace Harness.Match;

/// <summary>Lets battles play themselves if the program was started with a configuration for that.</summary>
public static class MatchHarnessLaunch
{
    /// <summary>Seconds of game time for each frame of a run without a window, at normal speed.</summary>
    private const float Frame = 1 / 30f;

    private static MatchHarnessConfig? config;

    private static string File => Platform.Current.GetVariable(MatchHarnessEnvironment.ConfigVariable) ?? "";

    public static bool IsAsked => !string.IsNullOrWhiteSpace(File);

    /// <summary>
    /// Returns the battle that the configuration names. If there is a fault, returns its description and writes a report with it.
    /// </summary>
    public static (string? Scene, string? Answer) Open()
    {
        var (configuration, fault) = Read();
        if (fault.Length == 0)
        {
            config = configuration;
            return (configuration.SceneName, null);
        }
        try
        {
            new JsonHarnessReportPort(configuration).Write(new(HarnessOutcome.Error, fault, configuration) { Notes = ["configuration error"] });
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            fault += $" Nor can its report be written: {error.Message}";
        }
        return (null, fault);
    }

    /// <summary>
    /// Must be called before the first scene is built, since from here on the seed decides everything. The battle uses a copy of the
    /// player's saved data, which stay as they are.
    /// </summary>
    public static void Prepare()
    {
        if (config is null) return;
        TemporarySave.Use(copied: true);
        if (Platform.Current.IsBatch) Clock.FixedFrameSeconds = Frame / (float)config.TimeScale;
        var record = PlayerRecord.Instance;
        record.AddMetaPoints(config.MetaPoints);
        if (config.MetaPoints > 0) UpgradeShopper.Spend(record);
        Game.SceneLoaded += Join;
        Chance.Seed(config.Seed);
    }

    /// <summary>Plays another battle with the next seed, or returns false after the last one.</summary>
    internal static bool TryPlayNext()
    {
        if (config is not { Runs: > 1 }) return false;
        config = config with { Runs = config.Runs - 1, Seed = config.Seed + 1 };
        Chance.Seed(config.Seed);
        // In a soak run the simulated player leaves a finished battle himself, and chooses another on the map.
        if (!Switches.Soak.IsSet || Find.First<BattleWaves>() is { HasEnded: false }) Game.Load(config.SceneName);
        return true;
    }

    /// <summary>Lets every battle that opens play itself.</summary>
    private static void Join(Scene scene)
    {
        if (scene.First<CampaignMatch>() is not null || scene.Name == config!.SceneName)
            scene.Add("Match harness").Add<MatchHarnessBootstrap>().Config = config!;
    }

    private static (MatchHarnessConfig Config, string Fault) Read()
    {
        MatchHarnessConfig configuration = new();
        try
        {
            configuration = HarnessJson.FromConfigJson(
                System.IO.File.ReadAllText(File), Platform.Current.GetVariable(MatchHarnessEnvironment.SourceVariable));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException or System.Text.Json.JsonException)
        {
            return (configuration, $"The configuration can't be read: {error.Message}");
        }
        if (MatchHarnessConfigPolicy.Validate(configuration, true) is { IsValid: false } invalid) return (configuration, invalid.Message);
        return BattleScenes.Match(configuration.SceneName) is { } battle
            ? (configuration with { SceneName = battle }, "")
            : (configuration, $"There is no battle called \"{configuration.SceneName}\". Choose from {string.Join(", ", BattleScenes.Names)}.");
    }
}
