using System.Globalization;

namespace Harness.Match;

/// <summary>Saves the report of a run in its file, and again as "latest.json" beside it.</summary>
public sealed class JsonHarnessReportPort(MatchHarnessConfig config, MatchHarnessEvidence? evidence = null) : IHarnessReportPort
{
    public const string DefaultFolder = "HarnessRuns";

    /// <summary>Raised with the report and the path of its file.</summary>
    public event Action<MatchHarnessReport, string>? Written;

    public void Write(MatchHarnessReport report)
    {
        var path = Path.GetFullPath(config.ReportPath.Length > 0
            ? config.ReportPath.Replace("{seed}", config.Seed.ToString(CultureInfo.InvariantCulture))
            : Path.Combine(DefaultFolder, string.Create(CultureInfo.InvariantCulture, $"report_{DateTime.UtcNow:yyyyMMdd_HHmmss_fff}.json")));
        var folder = Directory.CreateDirectory(Path.GetDirectoryName(path)!).FullName;
        if (evidence != null) evidence.CloseAndVerify();
        var text = HarnessJson.ToReportJson(report, evidence);
        File.WriteAllText(path, text);
        File.WriteAllText(Path.Combine(folder, "latest.json"), text);
        Written?.Invoke(report, path);
    }
}
