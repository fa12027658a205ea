using System.Numerics;
using Engine.Canvas;
using Engine.Input;

namespace Harness.Soak;

/// <summary>What restless players of a run do: open pages over one another, turn the screen, give up, press everything at once.</summary>
internal static class RunDisturbances
{
    private const float LongestLook = 3;

    private static readonly Key[] PageKeys = [Key.Escape, Key.M, Key.B, GamepadMap.Start, GamepadMap.Back];

    /// <summary>Keys that mean something in a fight. A mouse is captured there, and can't press buttons on the screen.</summary>
    private static readonly Key[] FightKeys =
    [
        Key.W, Key.A, Key.S, Key.D, Key.J, Key.K, Key.Space, Key.LeftShift, Key.LeftControl, Key.F, Key.G, Key.V, Key.R, Key.T, Key.C,
        Key.Q, Key.E, Key.Tab, GamepadMap.A, GamepadMap.B, GamepadMap.X, GamepadMap.Y, GamepadMap.LB, GamepadMap.RB, GamepadMap.R3,
    ];

    /// <summary>Sizes that a window may have, from a telephone held upright to a strip.</summary>
    private static readonly (int Width, int Height)[] Sizes = [(1080, 1920), (320, 200), (160, 120), (640, 1000), (2400, 500)];

    /// <summary>Disturbances that can also happen while a page is open.</summary>
    private static readonly Func<Dice, IEnumerator<Wait>>[] Anywhere = [ChangeLanguage, ChangeWindow, LeaveWindow, PressOtherPages, Rest];

    public static readonly Disturbance[] All =
    [
        new("opens a page", static () => RunPages.IsFighting, OpenPage),
        new("opens a page twice", static () => RunPages.IsFighting, OpenTwice),
        new("pauses in an attack", static () => RunPages.IsFighting && IsAnyoneStriking, OpenPage),
        new("changes the language", static () => RunPages.State != null, ChangeLanguage),
        new("changes the window", static () => RunPages.State != null, ChangeWindow),
        new("looks at another window", static () => RunPages.IsFighting, LeaveWindow),
        new("plays by hand", static () => RunPages.IsFighting, PlayByHand),
        new("presses everything over the cards", static () => RunPages.AreCardsOpen, PressEverything),
        new("opens a page over the cards", static () => RunPages.AreCardsOpen, OpenPage),
        new("takes the hoard at once", static () => RunPages.IsFighting && FreshHoard() != null, TakeHoard),
        new("gives up", static () => RunPages.IsFighting && NextRun.CanBegin, GiveUp),
    ];

    private static bool IsAnyoneStriking =>
        RunPages.Fighter!.IsAttacking || Array.Exists(SceneQuery.All<Foe>(), static foe => foe.IsWindingUp || foe.IsAttacking);

    private static IEnumerator<Wait> OpenPage(Dice dice)
    {
        yield return Wait.For(SoakInput.Press(dice.Pick(PageKeys)));
        for (var remaining = dice.Below(3); remaining > 0; remaining--)
            yield return Wait.For(dice.Pick<Func<Dice, IEnumerator<Wait>>>(Anywhere)(dice));
        yield return Wait.For(RunPages.Leave(dice));
    }

    private static IEnumerator<Wait> OpenTwice(Dice dice)
    {
        var key = dice.Pick(PageKeys);
        for (var i = 2 + dice.Below(3); i > 0; i--) yield return Wait.For(SoakInput.Press(key));
        yield return Wait.For(RunPages.Leave(dice));
    }

    /// <summary>Presses keys of other pages, which must do nothing, or turn to another side of the same page.</summary>
    private static IEnumerator<Wait> PressOtherPages(Dice dice) => SoakInput.Press(dice.Pick(Key.M, Key.B), dice.Pick(Key.Tab, Key.Digit1, Key.J));

    private static IEnumerator<Wait> Rest(Dice dice) => Steps.Rest(Wait.RealSeconds(dice.Between(.1f, LongestLook)));

    private static IEnumerator<Wait> ChangeLanguage(Dice dice)
    {
        UiLocalization.Select((UiLanguage)dice.Below(UiLanguages.All.Count));
        yield return Wait.Frame;
    }

    private static IEnumerator<Wait> ChangeWindow(Dice dice)
    {
        var usualSize = Screen.Size;
        var (width, height) = dice.Pick<(int, int)>(Sizes);
        Screen.Resize(width, height);
        yield return Wait.RealSeconds(dice.Between(.1f, LongestLook));
        Screen.Resize((int)usualSize.X, (int)usualSize.Y);
        yield return Wait.Frames(3);
    }

    /// <summary>Gives the keyboard to another window for a while. The run waits until its player says that he is back.</summary>
    private static IEnumerator<Wait> LeaveWindow(Dice dice)
    {
        Screen.HasFocus = false;
        Input.ReleaseAll();
        yield return Wait.RealSeconds(dice.Between(.1f, LongestLook));
        Screen.HasFocus = true;
        yield return Wait.For(RunPages.Leave(dice));
    }

    private static IEnumerator<Wait> PlayByHand(Dice dice)
    {
        var hero = RunPages.Fighter!;
        var bot = hero.CommandSource;
        hero.CommandSource = new KeyboardCommandSource();
        for (var i = 0; i < 12 && RunPages.IsFighting; i++)
        {
            Key[] keys = [dice.Pick(FightKeys), dice.Pick(FightKeys), dice.Pick(FightKeys)];
            foreach (var key in keys) Input.Press(key, down: true);
            yield return Wait.RealSeconds(dice.Between(.02f, .6f));
            foreach (var key in keys) Input.Press(key, down: false);
            yield return Wait.Frame;
        }
        if (hero != null) hero.CommandSource = bot;
    }

    private static IEnumerator<Wait> PressEverything(Dice dice)
    {
        yield return Wait.RealSeconds(dice.Between(0, 1));
        yield return Wait.For(SoakInput.Press([.. FightKeys, .. PageKeys, Key.Digit1, Key.Digit2, Key.Digit3]));
        yield return Wait.For(RunPages.Leave(dice));
    }

    /// <summary>Returns a hoard that has been unsealed but not opened yet, or null.</summary>
    private static RewardChest? FreshHoard() =>
        Array.Find(SceneQuery.All<RewardChest>(), static chest => chest.IsUnsealed && !chest.IsOpened);

    /// <summary>Places the hero at the hoard while the last foe of the wave still falls.</summary>
    private static IEnumerator<Wait> TakeHoard(Dice dice)
    {
        if (FreshHoard() is var chest && chest != null)
            ArenaMapDirector.MoveBody(RunPages.Fighter!, chest.Transform.Position + dice.Heading(), Quaternion.Identity);
        yield return Wait.Frame;
    }

    private static IEnumerator<Wait> GiveUp(Dice dice)
    {
        yield return Wait.For(SoakInput.Press(dice.Pick(Key.Escape, GamepadMap.Start)));
        // Escape may only have closed the map of the road.
        if (RunPages.State == RunState.Playing) yield return Wait.For(SoakInput.Press(GamepadMap.Start));
        // A run that has just been paused can't be given up yet.
        yield return Wait.RealSeconds(.6f);
        var button = SoakInput.Usable("Abandon");
        if (button != null && dice.Chance(.5f)) yield return Wait.For(SoakInput.Press(button, dice));
        else yield return Wait.For(SoakInput.Press(Key.Q));
        yield return Wait.Frames(3);
        if (RunPages.State is not (RunState.Title or RunState.Home)) Log.Error("[Soak] pages: a run can't be given up");
    }
}
