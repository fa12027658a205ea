using System.Numerics;

namespace Engine.Input;

/// <summary>Keys, buttons, sticks and pointers of this frame. They are fed by whatever drives the program: a window, a test, a bot.</summary>
public static partial class Input
{
    private const int Keys = (int)Key.PadLast + 1;

    /// <summary>Units of the mouse's axes for each pixel of movement.</summary>
    private const float MouseUnit = .05f;

    private static readonly bool[] HeldKeys = new bool[Keys], PressedKeys = new bool[Keys];
    private static readonly Dictionary<string, float> Axes = [];
    private static readonly List<Pointer> Touching = [new(Pointer.Mouse, default, false)];
    private static Pointer[] pointers = [.. Touching];
    private static Vector2 mouseMovement;

    /// <summary>Whether any key or button went down in this frame.</summary>
    public static bool AnyDown { get; private set; }

    /// <summary>The key or button that went down last, and the real time at which it did; for a mouse or a finger, also where.</summary>
    internal static (Key Key, Vector2 At, double Since) LastPress { get; private set; }

    /// <summary>Turns of the mouse wheel in this frame; above 0 is up.</summary>
    public static float Wheel { get; private set; }

    /// <summary>Sideways turns, as two fingers make them on a touchpad; above 0 is to the right.</summary>
    internal static float SidewaysWheel { get; private set; }

    /// <summary>Whether keys write, as they do while a text field has the keyboard.</summary>
    public static bool TakesText { get; set; }

    /// <summary>Whether the window's devices are ignored because a test or a bot plays.</summary>
    public static bool IgnoresDevices { get; set; }

    /// <summary>Whether the last press was a finger's.</summary>
    public static bool IsTouched { get; private set; }

    /// <summary>The text typed in this frame.</summary>
    public static string Typed { get; private set; } = "";

    /// <summary>All pointers: the mouse first, then the fingers.</summary>
    public static ReadOnlySpan<Pointer> Pointers => pointers;

    public static Vector2 MousePosition => pointers[0].Position;

    /// <summary>Whether a key went down in this frame.</summary>
    public static bool Down(Key key) => PressedKeys[(int)key];

    public static bool Held(Key key) => HeldKeys[(int)key];

    /// <summary>Returns an axis from -1 to 1; only the mouse's have no bounds.</summary>
    public static float Axis(string name) => name switch
    {
        "Mouse X" => mouseMovement.X * MouseUnit,
        "Mouse Y" => mouseMovement.Y * MouseUnit,
        "Horizontal" => KeysOrStick(Key.A, Key.Left, Key.D, Key.Right, "Ulmar Move X"),
        "Vertical" => KeysOrStick(Key.S, Key.Down, Key.W, Key.Up, "Ulmar Move Y"),
        _ => Axes.GetValueOrDefault(name),
    };

    private static float KeysOrStick(Key low, Key otherLow, Key high, Key otherHigh, string stick)
    {
        var keys = (Held(high) || Held(otherHigh) ? 1 : 0) - (Held(low) || Held(otherLow) ? 1 : 0);
        return keys != 0 ? keys : Axes.GetValueOrDefault(stick);
    }
}
