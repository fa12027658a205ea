using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Harness.Match;

/// <summary>Reads configurations and writes reports.</summary>
public static class HarnessJson
{
    /// <summary>People and scripts search reports for "-> OK", so that isn't written with escapes.</summary>
    private static readonly JsonSerializerOptions Pretty = new(JsonSerializerDefaults.Web)
    {
        WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <exception cref="FormatException">The text holds no configuration.</exception>
    /// <exception cref="JsonException">The text is malformed.</exception>
    public static MatchHarnessConfig FromConfigJson(string json, string? sourceStamp) =>
        (Json.Read<MatchHarnessConfig>(json) ?? throw new FormatException("Harness config JSON is invalid."))
        with { SourceStamp = sourceStamp ?? "" };

    public static string ToReportJson(MatchHarnessReport report, MatchHarnessEvidence? evidence)
    {
        var config = report.Config;
        return new JsonObject
        {
            ["outcome"] = report.Outcome.ToString(),
            ["reason"] = report.Reason,
            ["startedUtc"] = DateTime.UtcNow.ToString("O", CultureInfo.InvariantCulture),
            ["sourceStamp"] = config.SourceStamp,
            ["sceneName"] = config.SceneName,
            ["seed"] = config.Seed,
            ["timeScale"] = Number(config.TimeScale),
            ["fixedDeltaTimeOverride"] = Number(config.FixedDeltaTimeOverride),
            ["maxRealSeconds"] = Number(config.MaxRealSeconds),
            ["maxSimSeconds"] = Number(config.MaxSimSeconds),
            ["stuckRealSeconds"] = Number(config.StuckRealSeconds),
            ["botPolicy"] = config.Bot.ToString().ToLowerInvariant(),
            ["unbounded"] = config.AllowUnbounded,
            ["metaMultiplier"] = Number(config.MetaMultiplier),
            ["metaPoints"] = config.MetaPoints,
            ["captureInterval"] = Number(config.CaptureIntervalSeconds),
            ["shootOn"] = Node(config.ShootOn),
            ["aimedCooldownSeconds"] = Number(config.AimedCaptureCooldownSeconds),
            ["maxShots"] = config.MaximumCaptures,
            ["captureDir"] = config.CaptureDirectory,
            ["verifyComposition"] = config.VerifyComposition,
            ["reportPath"] = config.ReportPath,
            ["realSeconds"] = report.RealSeconds,
            ["simSeconds"] = report.SimSeconds,
            ["issuedActions"] = report.IssuedActions,
            ["actions"] = Node(report.Actions),
            ["telemetry"] = Node(report.Telemetry),
            ["notes"] = Node(report.Notes.Concat(evidence.OrNull()?.Notes ?? [])),
            ["screenshotDirectory"] = evidence.OrNull()?.ScreenshotDirectory ?? "",
            ["screenshots"] = Node(evidence.OrNull()?.Screenshots ?? []),
            ["compositionChecks"] = Node(evidence.OrNull()?.CompositionChecks ?? []),
        }.ToJsonString(Pretty);
    }

    /// <summary>Returns a number, or text in place of one that JSON can't express. Refused configurations may hold such numbers.</summary>
    private static JsonNode Number(double value) =>
        double.IsFinite(value) ? value : value.ToString(CultureInfo.InvariantCulture);

    private static JsonNode? Node<T>(T record) => JsonSerializer.SerializeToNode(record, Pretty);
}
