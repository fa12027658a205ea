using System.Text.Json.Serialization;

namespace Harness.Match;

/// <summary>What a match that plays itself is told to do. A file that leaves something out gets what stands here. Limits of 0 are none.</summary>
public sealed record MatchHarnessConfig
{
    public string SceneName { get; init => field = value.Trim(); } = "";

    public int Seed { get; init; } = 1;

    /// <summary>How many times it is played in one go, each time with the next seed.</summary>
    public int Runs { get; init; } = 1;

    public double TimeScale { get; init; } = 3;

    /// <summary>Seconds of a step of physics; 0 leaves them as they are.</summary>
    public double FixedDeltaTimeOverride { get; init; }

    public double MaxRealSeconds { get; init; }

    public double MaxSimSeconds { get; init; }

    /// <summary>Real seconds in which nothing happened, after which the run ends.</summary>
    public double StuckRealSeconds { get; init; }

    public string BotPolicy { get; init; } = "";

    /// <summary>Allows a run that no limit ends.</summary>
    public bool AllowUnbounded { get; init; }

    public string SourceStamp { get; init; } = "";

    /// <summary>Above 0, all lasting upgrades multiply by this; otherwise the player's own hold.</summary>
    public double MetaMultiplier { get; init; }

    /// <summary>Points that the player has earned by then; he spends them on lasting upgrades before the match.</summary>
    public int MetaPoints { get; init; }

    /// <summary>Game seconds between two pictures of the whole screen.</summary>
    [JsonPropertyName("captureInterval")]
    public double CaptureIntervalSeconds { get; init; }

    /// <summary>The kinds of events that are photographed where they happen.</summary>
    public IReadOnlyList<string> ShootOn { get; init; } = [];

    /// <summary>Real seconds between two such pictures of the same kind.</summary>
    [JsonPropertyName("aimedCooldownSeconds")]
    public double AimedCaptureCooldownSeconds { get; init; } = 4;

    [JsonPropertyName("maxShots")]
    public int MaximumCaptures { get; init; }

    [JsonPropertyName("captureDir")]
    public string CaptureDirectory { get; init => field = value.Trim(); } = "";

    public bool VerifyComposition { get; init; } = true;

    public string ReportPath { get; init => field = value.Trim(); } = "";

    public HarnessBotKind Bot =>
        Enum.TryParse<HarnessBotKind>(BotPolicy, ignoreCase: true, out var bot) && Enum.IsDefined(bot) && !char.IsDigit(BotPolicy[0])
            ? bot
            : HarnessBotKind.Idle;

    public bool HasLimit => MaxRealSeconds > 0 || MaxSimSeconds > 0 || StuckRealSeconds > 0;
}
