namespace Harness.Match;

/// <summary>Finds what is wrong with a configuration.</summary>
public static class MatchHarnessConfigPolicy
{
    /// <param name="batchMode">Whether the configuration came from a file, which has to name its battle.</param>
    public static HarnessValidationResult Validate(MatchHarnessConfig? config, bool batchMode) => new(
        config is null ? "Config is required."
        : batchMode && config.SceneName.Length == 0 ? "Batch runs require a named scene."
        : !(double.IsFinite(config.TimeScale) && config.TimeScale > 0) ? "Time scale must be finite and positive."
        : config.TimeScale is < .01 or > 100 ? "Time scale must lie between 0.01 and 100."
        : !Amounts(config).All(FiniteNonNegative) ? "Harness numeric options must be finite and non-negative."
        : config.FixedDeltaTimeOverride is (> 0 and < .001) or > 1 ? "A step of physics must last between 0.001 and 1 s."
        : !config.HasLimit && !config.AllowUnbounded ? "At least one termination guard is required unless unbounded mode is explicit."
        : "");

    public static bool FiniteNonNegative(double value) => double.IsFinite(value) && value >= 0;

    private static IEnumerable<double> Amounts(MatchHarnessConfig config) =>
    [
        config.FixedDeltaTimeOverride, config.MaxRealSeconds, config.MaxSimSeconds, config.StuckRealSeconds, config.MetaMultiplier,
        config.CaptureIntervalSeconds, config.AimedCaptureCooldownSeconds, config.MaximumCaptures,
    ];
}
