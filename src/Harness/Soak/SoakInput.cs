using System.Numerics;
using Engine.Canvas;
using Engine.Input;
using Harness.Battlefield;

namespace Harness.Soak;

/// <summary>Presses keys and buttons with the devices that players have: a mouse, a finger, a keyboard and a gamepad.</summary>
internal static class SoakInput
{
    /// <summary>Keys that players press without thinking.</summary>
    private static readonly Key[] Habits =
    [
        Key.Escape, Key.Return, Key.Space, Key.Tab, Key.Up, Key.Down, Key.Left, Key.Right, Key.W, Key.A, Key.S, Key.D, Key.Q, Key.E, Key.M, Key.B,
        GamepadMap.A, GamepadMap.B, GamepadMap.X, GamepadMap.Y, GamepadMap.LB, GamepadMap.RB, GamepadMap.Start, GamepadMap.Back,
    ];

    /// <summary>Buttons that would end the game or lead to other players.</summary>
    private static readonly string[] Avoided = ["QUIT", "ARENA"];

    /// <summary>Buttons that can be used now and aren't scrolled out of sight.</summary>
    public static Button[] UsableButtons =>
        [.. Button.All.Where(static button => button.IsUsable && IsInPicture(MiddleOf(button)) && !Avoided.Contains(button.Name))];

    /// <summary>Waits until a player would have seen the page, since presses don't count before.</summary>
    public static IEnumerator<Wait> SeePage()
    {
        while (NewPage.IsUnseen) yield return Wait.Frame;
    }

    /// <summary>Presses keys or a pad's buttons together for a moment.</summary>
    public static IEnumerator<Wait> Press(params Key[] keys) => Hold(2, keys);

    /// <summary>Presses keys together for a number of frames.</summary>
    public static IEnumerator<Wait> Hold(int frames, params Key[] keys)
    {
        foreach (var key in keys) Input.Press(key, down: true);
        yield return Wait.Frames(frames);
        foreach (var key in keys) Input.Press(key, down: false);
        yield return Wait.Frames(2);
    }

    /// <summary>Pushes a pad's cross upwards for a moment.</summary>
    public static IEnumerator<Wait> PushCrossUp()
    {
        const string axis = "Ulmar DPad Y";
        Input.SetAxis(axis, -1);
        yield return Wait.Frames(2);
        Input.SetAxis(axis, 0);
        yield return Wait.Frames(2);
    }

    /// <summary>Presses a button with a random device.</summary>
    public static IEnumerator<Wait> Press(Button button, Dice dice)
    {
        var device = dice.Below(4);
        if (device < 2)
        {
            yield return Wait.For(Click(button, withFinger: device == 1));
            yield break;
        }
        Focus.Selected = button;
        // A menu sees the choice in the next frame. Until then, Return closes the page of a pause.
        yield return Wait.Frame;
        yield return Wait.For(Press(device == 2 ? Key.Return : GamepadMap.A));
    }

    /// <summary>Returns a usable button with this name, if there is one.</summary>
    public static Button? Usable(string name) => UsableButtons.FirstOrDefault(button => button.Name == name);

    /// <summary>Presses one of the buttons with this name, if any can be used.</summary>
    public static IEnumerator<Wait> Press(string name, Dice dice)
    {
        var buttons = UsableButtons.Where(button => button.Name == name).ToArray();
        if (buttons.Length > 0) yield return Wait.For(Press(dice.Pick<Button>(buttons), dice));
    }

    /// <summary>Clicks the middle of a button with the mouse, or taps it with a finger.</summary>
    public static IEnumerator<Wait> Click(Button button, bool withFinger) => new SimulatedPointer(hasMouse: !withFinger).Tap(MiddleOf(button));

    /// <summary>Presses keys and buttons of a pad in haste, one over the other.</summary>
    public static IEnumerator<Wait> Drum(Dice dice)
    {
        for (var remaining = dice.Between(3, 12); remaining > 0; remaining--)
        {
            var key = dice.Pick<Key>(Habits);
            Input.Press(key, true);
            if (dice.Chance(.7f)) yield return Wait.Frames(1 + dice.Below(5));
            Input.Press(key, false);
            yield return Wait.Frames(1 + dice.Below(3));
        }
    }

    private static Vector2 MiddleOf(Button button)
    {
        var (low, high) = button.Get<Box>()!.OnScreen();
        return (low + high) / 2;
    }

    private static bool IsInPicture(Vector2 point) => point.X > 0 && point.Y > 0 && point.X < Screen.Width && point.Y < Screen.Height;
}
