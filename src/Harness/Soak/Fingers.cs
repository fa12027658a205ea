using System.Numerics;
using Engine.Canvas;
using Engine.Input;
using Harness.Battlefield;

namespace Harness.Soak;

/// <summary>Presses keys and buttons with whatever a player may hold: a mouse, a telephone, a keyboard or a pad.</summary>
internal static class Fingers
{
    /// <summary>What players press without thinking.</summary>
    private static readonly Key[] Habits =
    [
        Key.Escape, Key.Return, Key.Space, Key.Tab, Key.Up, Key.Down, Key.Left, Key.Right, Key.W, Key.A, Key.S, Key.D, Key.Q, Key.E, Key.M, Key.B,
        GamepadMap.A, GamepadMap.B, GamepadMap.X, GamepadMap.Y, GamepadMap.LB, GamepadMap.RB, GamepadMap.Start, GamepadMap.Back,
    ];

    /// <summary>Buttons that would end the game or lead to other players.</summary>
    private static readonly string[] Avoided = ["QUIT", "ARENA"];

    /// <summary>Buttons that can be used now and aren't scrolled out of sight.</summary>
    public static Button[] Usable =>
        [.. Button.All.Where(static button => button.IsUsable && IsInPicture(MiddleOf(button)) && !Avoided.Contains(button.Name))];

    public static IEnumerator<Wait> Press(Key key, int frames = 2)
    {
        Input.Press(key, true);
        yield return Wait.Frames(frames);
        Input.Press(key, false);
        yield return Wait.Frame;
    }

    /// <summary>Presses a button with a device that chance picks.</summary>
    public static IEnumerator<Wait> Press(Button button, Dice dice)
    {
        var device = dice.Below(4);
        if (device < 2) return new Hand(hasMouse: device == 0).Tap(MiddleOf(button));
        Focus.Selected = button;
        return Press(device == 2 ? Key.Return : GamepadMap.A);
    }

    /// <summary>Presses one of the buttons that have this name, if any can be used.</summary>
    public static IEnumerator<Wait> Press(string name, Dice dice)
    {
        var called = Usable.Where(button => button.Name == name).ToArray();
        if (called.Length > 0) yield return Wait.For(Press(dice.Pick<Button>(called), dice));
    }

    /// <summary>Presses keys and buttons of a pad in haste, one over the other.</summary>
    public static IEnumerator<Wait> Drum(Dice dice)
    {
        for (var left = dice.Between(3, 12); left > 0; left--)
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

    private static bool IsInPicture(Vector2 at) => at.X > 0 && at.Y > 0 && at.X < Screen.Width && at.Y < Screen.Height;
}
