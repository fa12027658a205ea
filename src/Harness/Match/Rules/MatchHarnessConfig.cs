using System.Text.Json.Serialization;

namespace Harness.Match;

/// <summary>Settings of a match that plays itself. What a file leaves out gets the defaults here. A limit of 0 is none.</summary>
public sealed record MatchHarnessConfig
{
    public string SceneName { get; init => field = value.Trim(); } = "";

    public int Seed { get; init; } = 1;

    /// <summary>Number of times that the match is played, each time with the next seed.</summary>
    public int Runs { get; init; } = 1;

    public double TimeScale { get; init; } = 3;

    /// <summary>Seconds of a physics step, or 0 for the usual ones.</summary>
    public double FixedDeltaTimeOverride { get; init; }

    public double MaxRealSeconds { get; init; }

    public double MaxSimSeconds { get; init; }

    /// <summary>Real seconds without any progress after which the run ends.</summary>
    public double StuckRealSeconds { get; init; }

    public string BotPolicy { get; init; } = "";

    /// <summary>Whether a run without any limit is allowed.</summary>
    public bool AllowUnbounded { get; init; }

    public string SourceStamp { get; init; } = "";

    /// <summary>Factor of all lasting upgrades, or 0 for those that the player has bought.</summary>
    public double MetaMultiplier { get; init; }

    /// <summary>Points that the player has earned by then, to be spent on lasting upgrades before the match.</summary>
    public int MetaPoints { get; init; }

    /// <summary>Game seconds between two pictures of the whole screen.</summary>
    [JsonPropertyName("captureInterval")]
    public double CaptureIntervalSeconds { get; init; }

    /// <summary>Names of the events that are photographed where they happen.</summary>
    public IReadOnlyList<string> ShootOn { get; init; } = [];

    /// <summary>Real seconds between two pictures of the same kind of event.</summary>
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
