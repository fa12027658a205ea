using System.Globalization;
using System.Numerics;
using Engine.Canvas;
using Harness.Replay;

namespace Harness.Lobby.Walk;

/// <summary>
/// Presses what a player sees, through the same devices as he: a mouse, a finger, keys or a pad. Whatever one of them can't reach is
/// a fault.
/// </summary>
public sealed class WalkHand
{
    private const int Frames = 5, LongestWay = 24;

    /// <summary>What pushes the mark right, left, up and down, asks for the way out, and presses where the mark is.</summary>
    private static readonly Dictionary<string, string[]> Marks = new(StringComparer.Ordinal)
    {
        ["keys"] = ["Right", "Left", "Up", "Down", "Escape", "Return"],
        ["pad"] = ["PadRight", "PadLeft", "PadUp", "PadDown", "PadBack", "PadA"],
    };

    private readonly ReplayHands hands = new();
    private readonly ReplayPointerInput mouse;
    private readonly string device;

    /// <param name="device">"mouse", "finger", "keys" or "pad"; null for what such a screen is held with.</param>
    public WalkHand(ReplayPointerInput mouse, string? device)
    {
        (this.mouse, this.device) = (mouse, device ?? (Screen.IsUpright ? "finger" : "mouse"));
        if (this.device is not ("mouse" or "finger") && !Marks.ContainsKey(this.device))
            throw new ArgumentException($"Nobody plays with \"{device}\". There are mouse, finger, keys, pad.");
    }

    public IEnumerator<Wait> Press(Button button) => Marks.TryGetValue(device, out var marks) ? PressMarked(button, marks) : Press(MiddleOf(button));

    /// <summary>Presses a point of the screen. Where there are only keys, the mouse does it.</summary>
    public IEnumerator<Wait> Press(Vector2 pixel)
    {
        if (device == "finger")
        {
            var at = pixel / new Vector2(Screen.Width, Screen.Height);
            return Hold(string.Create(CultureInfo.InvariantCulture, $"Finger={at.X},{at.Y}"));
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

    /// <summary>Leads the mark there push by push. In a row or column of its own it may first have to go the other way.</summary>
    private IEnumerator<Wait> PressMarked(Button button, string[] marks)
    {
        HashSet<Button> seen = [];
        for (var i = 0; Focus.Selected != button; i++)
        {
            if (i == LongestWay) throw new InvalidOperationException($"No way of {device} leads to '{button.Name}'");
            var at = Focus.Selected;
            // Where sticks and arrows mean something else, a button is marked in another way.
            if (at == null && i > 0)
            {
                yield return Wait.For(Hold(marks[4]));
                continue;
            }
            var way = at != null ? MiddleOf(button) - MiddleOf(at) : Vector2.UnitY;
            var isAcross = MathF.Abs(way.X) > MathF.Abs(way.Y) != (at != null && !seen.Add(at));
            yield return Wait.For(Hold(marks[isAcross ? way.X > 0 ? 0 : 1 : way.Y > 0 ? 2 : 3]));
        }
        yield return Wait.For(Hold(marks[^1]));
    }

    private IEnumerator<Wait> Hold(string what)
    {
        hands.Take(what);
        yield return Wait.Frames(Frames);
        hands.Take("");
        yield return Wait.Frames(Frames);
    }
}
