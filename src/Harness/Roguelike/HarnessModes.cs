using Harness.Capture;

namespace Harness.Roguelike;

/// <summary>The ways to use the harness besides watching a run. Each is switched on by a variable of its own.</summary>
internal static class HarnessModes
{
    /// <summary>Played once a run has begun; the first that is asked for wins.</summary>
    private static readonly (string Variable, Func<RunDriver, IEnumerator<Wait>> Play)[] All =
    [
        ("STRESS", StressRun.Play),
        ("AUDIT", BoonAudit.Play),
        ("CARDGALLERY", CardGallery.Play),
        ("ANIMSTRIP", AnimationStrips.Play),
        ("BOSSFIGHT", BossFight.Play),
        ("LEAPESCAPE", LeapEscape.Play),
        ("LOCKMOVE", static driver => new LockMove(driver).Play()),
        ("PERF", PerfRun.Play),
        ("ENVSHOTS", EnvironmentShots.Play),
        ("FXSHOTS", EffectTakes.Play),
        ("PASSAGETOUR", PassageTour.Play),
        ("MAPSHOTS", EnvironmentShots.PlayMaps),
        ("PASSAGESTRIP", static driver => HarnessVariable.Flag("PASSAGETIME") ? PassageTour.Time(driver) : PassageTour.Play(driver)),
    ];

    /// <summary>Not built yet.</summary>
    private static readonly string[] Unknown =
    [
        "STARTFRAMES", "PVP", "MODE", "LANDED", "ANIMVIDEO", "INTERACT", "CAMSWEEP", "CHESTSHOTS", "PROPSHOTS", "TREEAUDIT",
    ];

    public static Func<RunDriver, IEnumerator<Wait>>? Chosen => Array.Find(All, static mode => IsOn(mode.Variable)).Play;

    /// <summary>A mode that was asked for and that nobody has built yet, by its variable's name.</summary>
    public static string? Missing => Array.Find(Unknown, IsOn) is { } name ? $"{HarnessVariable.Master}_{name}" : null;

    private static bool IsOn(string variable) => HarnessVariable.Word(variable) is not ("" or "0");
}
