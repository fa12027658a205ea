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
        (Switches.BossFight, BossFight.Play),
        (Switches.LeapEscape, LeapEscape.Play),
        (Switches.LockMove, static driver => new LockMove(driver).Play()),
        (Switches.Perf, PerfRun.Play),
        (Switches.EnvShots, EnvironmentShots.Play),
        (Switches.FxShots, EffectTakes.Play),
        (Switches.PassageTour, PassageTour.Play),
        (Switches.MapShots, EnvironmentShots.PlayMaps),
        (Switches.PassageStrip, static driver => Switches.PassageTime.On ? PassageTour.Time(driver) : PassageTour.Play(driver)),
    ];

    public static Func<RunDriver, IEnumerator<Wait>>? Chosen => Array.Find(All, static mode => mode.Switch.On).Play;

    public static bool IsAny => Switches.HomeTour.On || Chosen is not null;

    public static bool Has(Switch asked) => asked == Switches.HomeTour || Array.Exists(All, mode => mode.Switch == asked);
}
