using System.Globalization;
using System.Numerics;
using Engine.Canvas;
using Harness.Replay;

namespace Harness.Lobby.Walk;

/// <summary>
/// Presses buttons through the same devices as a player: a mouse, a finger, keys or a gamepad. A button that the device can't reach is
/// a fault.
/// </summary>
public sealed class WalkHand
{
    private const int Frames = 5, MaxFocusMoves = 24;

    /// <summary>
    /// Keys that move the focus right, left, up and down, the one that goes back, and the one that presses the focused button.
    /// </summary>
    private static readonly Dictionary<string, string[]> FocusKeys = new(StringComparer.Ordinal)
    {
        ["keys"] = ["Right", "Left", "Up", "Down", "Escape", "Return"],
        ["pad"] = ["PadRight", "PadLeft", "PadUp", "PadDown", "PadBack", "PadA"],
    };

    private readonly ReplayHands hands = new();
    private readonly ReplayPointerInput mouse;
    private readonly string device;

    /// <param name="device">"mouse", "finger", "keys" or "pad"; null for a finger on a tall screen and a mouse on a wide one.</param>
    public WalkHand(ReplayPointerInput mouse, string? device)
    {
        (this.mouse, this.device) = (mouse, device ?? (Screen.IsPortrait ? "finger" : "mouse"));
        if (this.device is not ("mouse" or "finger") && !FocusKeys.ContainsKey(this.device))
            throw new ArgumentException($"There is no device \"{device}\". Choose from mouse, finger, keys, pad.");
    }

    public IEnumerator<Wait> Press(Button button) =>
        FocusKeys.TryGetValue(device, out var marks) ? PressMarked(button, marks) : Press(MiddleOf(button));

    /// <summary>Presses a point of the screen. Keys and gamepads leave that to the mouse.</summary>
    public IEnumerator<Wait> Press(Vector2 pixel)
    {
        if (device == "finger")
        {
            var share = pixel / new Vector2(Screen.Width, Screen.Height);
            return Hold(string.Create(CultureInfo.InvariantCulture, $"Finger={share.X},{share.Y}"));
        }
        mouse.Position = pixel;
        mouse.Press(2);
        return Steps.Rest(Wait.Frames(2 * Frames));
    }

    private static Vector2 MiddleOf(Button button)
    {
        var (low, high) = button.Get<Box>()!.OnScreen();
        return (low + high) / 2;
    }

    /// <summary>
    /// Moves the focus to a button push by push, and presses it. From a place where it was before it tries the other direction, since
    /// rows and columns have an order of their own.
    /// </summary>
    private IEnumerator<Wait> PressMarked(Button button, string[] marks)
    {
        HashSet<Button> visited = [];
        for (var i = 0; Focus.Selected != button; i++)
        {
            if (i == MaxFocusMoves) throw new InvalidOperationException($"The device {device} can't reach the button '{button.Name}'.");
            var focused = Focus.Selected;
            // Where arrows and sticks control something else, or don't lead to the button, the key that goes back selects it.
            if (focused == null && i > 0 || !button.TakesFocus)
            {
                yield return Wait.For(Hold(marks[4]));
                continue;
            }
            var toButton = focused != null ? MiddleOf(button) - MiddleOf(focused) : Vector2.UnitY;
            var isAcross = MathF.Abs(toButton.X) > MathF.Abs(toButton.Y) != (focused != null && !visited.Add(focused));
            yield return Wait.For(Hold(marks[isAcross ? toButton.X > 0 ? 0 : 1 : toButton.Y > 0 ? 2 : 3]));
        }
        yield return Wait.For(Hold(marks[^1]));
    }

    private IEnumerator<Wait> Hold(string heldKeys)
    {
        hands.Take(heldKeys);
        yield return Wait.Frames(Frames);
        hands.Take("");
        yield return Wait.Frames(Frames);
    }
}
