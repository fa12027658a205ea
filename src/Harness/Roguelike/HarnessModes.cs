using Harness.Capture;

namespace Harness.Roguelike;

/// <summary>What the harness can do besides a run that the bot plays. Each mode has a switch of its own.</summary>
internal static class HarnessModes
{
    /// <summary>Modes that are played once a run has begun. If several are asked for, the first is played.</summary>
    private static readonly (Switch Switch, Func<RunDriver, IEnumerator<Wait>> Play)[] All =
    [
        (Switches.Stress, StressRun.Play),
        (Switches.Audit, BoonAudit.Play),
        (Switches.CardGallery, CardGallery.Play),
        (Switches.Landed, static driver => new LandedStage(driver).Play()),
        (Switches.AnimStrip, AnimationStrips.Play),
        (Switches.AnimVideo, AnimationVideo.Play),
        (Switches.BossFight, BossFight.Play),
        (Switches.LeapEscape, LeapEscape.Play),
        (Switches.LockMove, static driver => new LockMove(driver).Play()),
        (Switches.Interact, static driver => new InteractionTakes(driver).Play()),
        (Switches.CamSweep, static driver => new CameraSweep(driver).Play()),
        (Switches.Perf, PerfRun.Play),
        (Switches.EnvShots, EnvironmentShots.Play),
        (Switches.FxShots, EffectTakes.Play),
        (Switches.PassageTour, PassageTour.Play),
        (Switches.MapShots, EnvironmentShots.PlayMaps),
        (Switches.ChestShots, static driver => new ChestShots(driver).Play()),
        (Switches.PropShots, static driver => new PropShots(driver).Play()),
        (Switches.PassageStrip, static driver => Switches.PassageTime.On ? PassageTour.Time(driver) : PassageTour.Strip(driver)),
        (Switches.TreeAudit, static driver => new TreeAudit(driver).Play()),
    ];

    /// <summary>Modes that are played from the title screen, before any run.</summary>
    private static readonly (Switch Switch, Func<RunDriver, IEnumerator<Wait>> Play)[] AtTitle =
    [
        (Switches.StartFrames, static driver => new StartFrames(driver).Play()),
        (Switches.HomeTour, static driver => new HomeTour(driver).Play()),
        (Switches.Match, static driver => new PartyMatch(driver).Play()),
    ];

    public static Func<RunDriver, IEnumerator<Wait>>? ChosenAtTitle => Array.Find(AtTitle, static mode => mode.Switch.On).Play;

    public static Func<RunDriver, IEnumerator<Wait>>? Chosen =>
        Array.Find(All, static mode => mode.Switch.On && Has(mode.Switch, mode.Switch.Word)).Play;

    /// <summary>
    /// Whether a switch decides how a run begins, so that no other such switch can be used with it. Any other mode can follow a shared
    /// run or a trial.
    /// </summary>
    public static bool IsBeginning(Switch asked) =>
        asked == Switches.Party || asked == Switches.Trial || Array.Exists(AtTitle, mode => mode.Switch == asked);

    public static bool IsAny => (ChosenAtTitle ?? Chosen) is not null;

    /// <summary>Whether a switch with this value asks for a mode. LANDED=live doesn't, since it watches a run that the bot plays.</summary>
    public static bool Has(Switch asked, string value = "1") =>
        value is not ("" or "0") && !(asked == Switches.Landed && value == LandedProbe.Live)
        && AtTitle.Concat(All).Any(mode => mode.Switch == asked);
}
