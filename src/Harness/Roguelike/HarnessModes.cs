using Harness.Capture;

namespace Harness.Roguelike;

/// <summary>The ways to use the harness besides watching a run. Each is switched on by a switch of its own.</summary>
internal static class HarnessModes
{
    /// <summary>Played once a run has begun.</summary>
    private static readonly (Switch Switch, Func<RunDriver, IEnumerator<Wait>> Play)[] All =
    [
        (Switches.Stress, StressRun.Play),
        (Switches.Audit, BoonAudit.Play),
        (Switches.CardGallery, CardGallery.Play),
        (Switches.AnimStrip, AnimationStrips.Play),
        (Switches.Landed, static driver => new LandedStage(driver).Play()),
        (Switches.BossFight, BossFight.Play),
        (Switches.LeapEscape, LeapEscape.Play),
        (Switches.LockMove, static driver => new LockMove(driver).Play()),
        (Switches.Perf, PerfRun.Play),
        (Switches.EnvShots, EnvironmentShots.Play),
        (Switches.FxShots, EffectTakes.Play),
        (Switches.TreeAudit, static driver => new TreeAudit(driver).Play()),
        (Switches.PassageTour, PassageTour.Play),
        (Switches.MapShots, EnvironmentShots.PlayMaps),
        (Switches.PassageStrip, static driver => Switches.PassageTime.On ? PassageTour.Time(driver) : PassageTour.Play(driver)),
    ];

    public static Func<RunDriver, IEnumerator<Wait>>? Chosen => Array.Find(All, static mode => Has(mode.Switch, mode.Switch.Text)).Play;

    public static bool IsAny => Switches.HomeTour.On || Chosen is not null;

    /// <summary>Whether a switch with this value asks for a mode. Feet can also be watched while the bot plays.</summary>
    public static bool Has(Switch asked, string value = "1") =>
        value is not ("" or "0") && !(asked == Switches.Landed && value == LandedProbe.Live)
        && (asked == Switches.HomeTour || Array.Exists(All, mode => mode.Switch == asked));
}
