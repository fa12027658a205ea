using System.Numerics;
using Engine.Canvas;
using Engine.Input;

namespace Harness.Soak;

/// <summary>The pages that cover a run, and all ways to leave them.</summary>
internal static class RunPages
{
    /// <summary>Number of pages after which the fight must be back: the options may lie over the cards of a hoard.</summary>
    private const int MostPages = 4;

    private static readonly (string With, Func<IEnumerator<Wait>> Go)[]
        FromPause =
        [
            ("Escape", static () => SoakInput.Press(Key.Escape)),
            ("Enter", static () => SoakInput.Press(Key.Return)),
            ("a pad's Start", static () => SoakInput.Press(GamepadMap.Start)),
            ("a pad's cross and A", PressFirst),
            ("the mouse", static () => Click("Resume", withFinger: false)),
            ("a finger", static () => Click("Resume", withFinger: true)),
        ],
        FromBoons =
        [
            ("Escape", static () => SoakInput.Press(Key.Escape)),
            ("a pad's Start", static () => SoakInput.Press(GamepadMap.Start)),
            ("a pad's B", static () => SoakInput.Press(GamepadMap.B)),
            ("a pad's Back", static () => SoakInput.Press(GamepadMap.Back)),
            ("the mouse", static () => Click("Close", withFinger: false)),
            ("a finger", static () => Click("Close", withFinger: true)),
        ];

    /// <summary>State of the run on the screen, or null in the other game.</summary>
    public static RunState? State => Find.First<RoguelikeGameController>() is { } run ? run.State : null;

    /// <summary>The hero, while he lives and no page covers the fight.</summary>
    public static PlayerController? Fighter =>
        State == RunState.Playing && !BoonsView.IsOpen && !AreCardsOpen && Find.First<RoguelikeGameController>()!.Hero is var hero
        && hero != null && !hero.IsDead ? hero : null;

    public static bool IsFighting => Fighter != null && !NextRun.IsPressing;

    /// <summary>Whether the cards of a hoard are shown, possibly under another page.</summary>
    public static bool AreCardsOpen => Find.Named("RewardPanel") != null;

    private static string OpenPageName => State == RunState.Paused ? "pause" : BoonsView.IsOpen ? "map" : "";

    /// <summary>Leaves every page, each in a random way, and logs an error for each way that doesn't lead out.</summary>
    public static IEnumerator<Wait> Leave(Dice dice)
    {
        for (var i = 0; i < MostPages && OpenPageName is { Length: > 0 } page; i++)
        {
            // A key that has just closed a page still counts for that page.
            yield return Wait.Frames(2);
            yield return Wait.For(SoakInput.SeePage());
            var (meansName, leave) = dice.Pick<(string, Func<IEnumerator<Wait>>)>(page == "pause" ? FromPause : FromBoons);
            yield return Wait.For(leave());
            if (OpenPageName == page) Log.Error($"[Soak] pages: the {page} can't be left with {meansName}");
        }
    }

    /// <summary>Selects the first button with a gamepad's cross, and presses it.</summary>
    private static IEnumerator<Wait> PressFirst()
    {
        Focus.Selected = null;
        yield return Wait.For(SoakInput.PushCrossUp());
        yield return Wait.For(SoakInput.Press(GamepadMap.A));
    }

    private static IEnumerator<Wait> Click(string name, bool withFinger) =>
        SoakInput.Usable(name) is var button && button != null ? SoakInput.Click(button, withFinger) : Steps.Rest(Wait.Frame);
}
