using System.Numerics;
using Engine.Canvas;
using Engine.Input;

namespace Harness.Soak;

/// <summary>Presses keys, the buttons of a pad and the controls on the screen, as players do.</summary>
internal static class SoakHand
{
    private const int Finger = 70;

    /// <summary>Presses keys or a pad's buttons together for a moment.</summary>
    public static IEnumerator<Wait> Tap(params Key[] keys)
    {
        foreach (var key in keys) Input.Press(key, down: true);
        yield return Wait.Frames(2);
        foreach (var key in keys) Input.Press(key, down: false);
        yield return Wait.Frames(2);
    }

    /// <summary>Presses a pad's cross in a direction for a moment.</summary>
    public static IEnumerator<Wait> Push(Vector2 way)
    {
        Turn(way);
        yield return Wait.Frames(2);
        Turn(default);
        yield return Wait.Frames(2);

        static void Turn(Vector2 way)
        {
            Input.SetAxis("Ulmar DPad X", way.X);
            Input.SetAxis("Ulmar DPad Y", way.Y);
        }
    }

    /// <summary>Clicks the middle of a control with the mouse, or taps it with a finger.</summary>
    public static IEnumerator<Wait> Click(Button button, bool withFinger)
    {
        var (low, high) = button.Get<Box>()!.OnScreen();
        var at = (low + high) / 2;
        if (!withFinger) Input.MoveMouse(at, at - Input.MousePosition);
        yield return Wait.Frame;
        Press(down: true);
        yield return Wait.Frames(2);
        Press(down: false);
        yield return Wait.Frames(2);

        void Press(bool down)
        {
            if (withFinger) Input.Touch(Finger, at, down);
            else Input.Press(Key.MouseLeft, down);
        }
    }

    /// <summary>Returns the shown and usable button of that name, if there is one.</summary>
    public static Button? Shown(string name)
    {
        foreach (var button in Button.All)
            if (button.Name == name && button.IsUsable) return button;
        return null;
    }
}
