using Battlefield.Casting;
using Battlefield.Economy;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Harness.Roguelike;

namespace Harness.Match;

/// <summary>Lets a battle play itself when the program was started with a configuration for that.</summary>
public static class MatchHarnessLaunch
{
    /// <summary>Seconds of game time in a frame when nobody looks on and time is made up.</summary>
    private const float Frame = 1 / 30f;

    private static MatchHarnessConfig? config;

    private static string File => Platform.Current.Variable(MatchHarnessEnvironment.ConfigVariable) ?? "";

    public static bool IsAsked => !string.IsNullOrWhiteSpace(File);

    /// <summary>The battle that the configuration names; or, after a report that says so too, what is wrong with it.</summary>
    public static (string? Scene, string? Answer) Open()
    {
        var (read, fault) = Read();
        if (fault.Length == 0)
        {
            config = read;
            return (read.SceneName, null);
        }
        try
        {
            new JsonHarnessReportPort(read).Write(new(HarnessOutcome.Error, fault, read) { Notes = ["configuration error"] });
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            fault += $" Nor can its report be written: {error.Message}";
        }
        return (null, fault);
    }

    /// <summary>
    /// To be called before the first scene is built: from here on the seed decides everything. The player's own record is played
    /// with and stays as it is.
    /// </summary>
    public static void Prepare()
    {
        if (config is null) return;
        BorrowedData.Use(copied: true);
        if (Platform.Current.IsBatch) Clock.FixedFrame = Frame / (float)config.TimeScale;
        var record = PlayerRecord.Instance;
        record.AddMetaPoints(config.MetaPoints);
        if (config.MetaPoints > 0) Shopping.Spend(record);
        Game.SceneLoaded += Join;
        Chance.Seed(config.Seed);
    }

    /// <summary>Plays another battle with the next seed; false when that was the last one.</summary>
    internal static bool PlayAgain()
    {
        if (config is not { Runs: > 1 }) return false;
        config = config with { Runs = config.Runs - 1, Seed = config.Seed + 1 };
        Chance.Seed(config.Seed);
        // The restless player of a soak run leaves a battle that is over by himself, and chooses the next one on the map.
        if (!Switches.Soak.IsSet || Find.First<BattleWaves>() is { HasEnded: false }) Game.Load(config.SceneName);
        return true;
    }

    /// <summary>Plays in every battle, whoever opened it.</summary>
    private static void Join(Scene scene)
    {
        if (scene.First<CampaignMatch>() is not null || scene.Name == config!.SceneName) scene.Add("Match harness").Add<MatchHarnessBootstrap>().Config = config!;
    }

    private static (MatchHarnessConfig Config, string Fault) Read()
    {
        MatchHarnessConfig read = new();
        try
        {
            read = HarnessJson.FromConfigJson(
                System.IO.File.ReadAllText(File), Platform.Current.Variable(MatchHarnessEnvironment.SourceVariable));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException or System.Text.Json.JsonException)
        {
            return (read, $"The configuration can't be read: {error.Message}");
        }
        if (MatchHarnessConfigPolicy.Validate(read, true) is { IsValid: false } invalid) return (read, invalid.Message);
        return BattleScenes.Match(read.SceneName) is { } battle
            ? (read with { SceneName = battle }, "")
            : (read, $"There is no battle called \"{read.SceneName}\". Choose from {string.Join(", ", BattleScenes.Names)}.");
    }
}
