using Engine.Input;
using Harness.Roguelike;

namespace Harness.Soak;

/// <summary>Begins another run when one has ended, by the keys that players press on the title screen and in the village.</summary>
internal static class NextRun
{
    /// <summary>Number of further runs in one soak run.</summary>
    private const int MaxNextRuns = 2;

    private const float Patience = 20;

    private static int begunRuns;

    /// <summary>Whether another run can begin. Parties and trials begin in ways of their own.</summary>
    public static bool CanBegin =>
        Switches.Soak.IsSet && begunRuns < MaxNextRuns && !PartySeat.IsWanted && !TrialScenario.IsWanted && !HarnessModes.IsAny;

    /// <summary>
    /// Whether the key that begins a run is being pressed. Another key at the same moment would pause the run before it is checked.
    /// </summary>
    public static bool IsPressing { get; private set; }

    public static IEnumerator<Wait> Begin(RunDriver driver)
    {
        Dice dice = new((Switches.Soak.Whole ?? 0) + 1000 * ++begunRuns);
        if (Find.First<RoguelikeGameController>() is { IsGameOver: true } lostRun)
        {
            // At first, keys still count for the fight.
            yield return Wait.RealSeconds(dice.Between(2.1f, 4));
            yield return Wait.For(SoakInput.Press(dice.Pick(Key.R, Key.Tab, GamepadMap.Start)));
            yield return Wait.For(Polling.Until(() => lostRun == null, Patience, static () => "the page of a lost run can't be left"));
        }
        yield return Wait.For(Polling.Until(driver.IsReady, Patience, static () => "no scene for the next run"));
        yield return Wait.RealSeconds(dice.Between(.1f, 2));
        yield return Wait.For(SoakInput.SeePage());
        var run = Find.First<RoguelikeGameController>()!;
        if (run.State == RunState.Title && dice.Chance(.5f)) yield return Wait.For(SoakInput.Press(Key.Tab));
        if (run.State == RunState.Home) yield return Wait.For(VisitVillage(run, dice));
        yield return Wait.For(SoakInput.SeePage());
        IsPressing = true;
        yield return Wait.For(SoakInput.Press(dice.Pick(Key.Space, Key.W, GamepadMap.Start, GamepadMap.X)));
        IsPressing = false;
        if (run.State != RunState.Playing) Log.Error($"[Soak] pages: no run begins from the title, but {run.State}");
        driver.LogEvent($"soak: the next run has begun ({run.State})");
    }

    /// <summary>Looks at the village, buys a little, and leaves.</summary>
    private static IEnumerator<Wait> VisitVillage(RoguelikeGameController run, Dice dice)
    {
        yield return Wait.For(SoakInput.SeePage());
        for (var i = dice.Below(8); i > 0; i--)
            yield return Wait.For(SoakInput.Press(
                dice.Pick(Key.Digit1, Key.Digit2, Key.Digit3, Key.Digit4, Key.Down, Key.Up, Key.Right, Key.Return, GamepadMap.A)));
        // One of these keys may already have left the village.
        if (run.State != RunState.Home) yield break;
        var backButton = SoakInput.Usable("Back");
        if (backButton != null && dice.Chance(.5f)) yield return Wait.For(SoakInput.Press(backButton, dice));
        else yield return Wait.For(SoakInput.Press(dice.Pick(Key.Escape, GamepadMap.B)));
        if (run.State != RunState.Title) Log.Error("[Soak] pages: the village can't be left");
    }
}
