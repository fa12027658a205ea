using System.Globalization;
using System.Numerics;
using Engine.Input;

namespace Harness.Replay;

/// <summary>
/// Holds keys, buttons, sticks and fingers for a script, which names them with spaces between: keys and mouse buttons as in
/// <see cref="Key"/>, "PadA", "PadLT" and their like, "LeftStick=0,1", fingers on the glass as "Finger=.2,.3", and "Mouse=400,0" to
/// move the mouse.
/// </summary>
internal sealed class ReplayHands
{
    private static readonly Dictionary<string, Key> PadButtons = new(StringComparer.Ordinal)
    {
        ["PadA"] = GamepadMap.A, ["PadB"] = GamepadMap.B, ["PadX"] = GamepadMap.X, ["PadY"] = GamepadMap.Y, ["PadLB"] = GamepadMap.LB,
        ["PadRB"] = GamepadMap.RB, ["PadL3"] = GamepadMap.L3, ["PadR3"] = GamepadMap.R3, ["PadBack"] = GamepadMap.Back,
        ["PadStart"] = GamepadMap.Start,
    };

    private static readonly Dictionary<string, (string Axis, float Push)> PadAxes = new(StringComparer.Ordinal)
    {
        ["PadLT"] = ("Ulmar Guard Trigger", 1), ["PadRT"] = ("Ulmar Ability Trigger", 1), ["PadLeft"] = ("Ulmar DPad X", -1),
        ["PadRight"] = ("Ulmar DPad X", 1), ["PadDown"] = ("Ulmar DPad Y", -1), ["PadUp"] = ("Ulmar DPad Y", 1),
    };

    private static readonly Dictionary<string, string> Sticks = new(StringComparer.Ordinal)
    {
        ["LeftStick"] = "Ulmar Move", ["RightStick"] = "Ulmar Look",
    };

    private HashSet<Key> keys = [];
    private Dictionary<string, float> axes = [];
    private List<Vector2> fingers = [];

    /// <summary>Holds all that is named, and releases everything else.</summary>
    /// <returns>Pixels by which the mouse is to move.</returns>
    public Vector2 Take(string words)
    {
        HashSet<Key> wantedKeys = [];
        Dictionary<string, float> wantedAxes = [];
        List<Vector2> wantedFingers = [];
        Vector2 mouseOffset = default;
        foreach (var word in words.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var name = word.Split('=')[0];
            if (name == "Mouse") mouseOffset = PairIn(word);
            else if (name == "Finger") wantedFingers.Add(PairIn(word) * new Vector2(Screen.Width, Screen.Height));
            else if (Sticks.TryGetValue(name, out var stick)) (wantedAxes[$"{stick} X"], wantedAxes[$"{stick} Y"]) = (PairIn(word).X, PairIn(word).Y);
            else if (PadAxes.TryGetValue(word, out var axis)) wantedAxes[axis.Axis] = axis.Push;
            else wantedKeys.Add(KeyOf(word));
        }
        foreach (var key in keys.Except(wantedKeys)) Input.Press(key, down: false);
        foreach (var key in wantedKeys.Except(keys)) Input.Press(key, down: true);
        foreach (var axis in axes.Keys.Union(wantedAxes.Keys)) Input.SetAxis(axis, wantedAxes.GetValueOrDefault(axis));
        // A finger keeps its number, and slides to its new place.
        for (var i = 0; i < Math.Max(fingers.Count, wantedFingers.Count); i++)
            Input.Touch(i, i < wantedFingers.Count ? wantedFingers[i] : fingers[i], down: i < wantedFingers.Count);
        (keys, axes, fingers) = (wantedKeys, wantedAxes, wantedFingers);
        return mouseOffset;
    }

    private static Key KeyOf(string word) =>
        PadButtons.TryGetValue(word, out var button) ? button
        : Enum.GetNames<Key>().Contains(word) ? Enum.Parse<Key>(word)
        : throw new ArgumentException($"There is no key or button \"{word}\".");

    private static Vector2 PairIn(string word)
    {
        var numbers = word[(word.IndexOf('=', StringComparison.Ordinal) + 1)..].Split(',');
        return numbers.Length == 2 && Read(numbers[0]) is { } x && Read(numbers[1]) is { } y ? new(x, y)
            : throw new ArgumentException($"\"{word}\" needs two numbers.");

        static float? Read(string text) =>
            float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : null;
    }
}
