using System.Numerics;

namespace Engine.Input;

/// <summary>Keys, buttons, sticks and pointers of this frame. Whatever drives the program feeds it: a window, a test, a bot.</summary>
public static class Input
{
    private const int Keys = (int)Key.PadLast + 1;

    /// <summary>Pixels of mouse movement in one unit of its axes.</summary>
    private const float MouseUnit = .05f;

    private static readonly bool[] Now = new bool[Keys], Fresh = new bool[Keys], Coming = new bool[Keys];
    private static readonly List<Key> Pressed = [];
    private static readonly Dictionary<string, float> Axes = [];
    private static readonly List<Pointer> Touching = [new(Pointer.Mouse, default, false)];
    private static Pointer[] shown = [.. Touching];
    private static Vector2 movement, moved;
    private static float wheel;
    private static string text = "";

    /// <summary>Any key or button went down in this frame.</summary>
    public static bool AnyDown { get; private set; }

    /// <summary>Turns of the mouse wheel in this frame; up is more than 0.</summary>
    public static float Wheel { get; private set; }

    /// <summary>Whether keys write, for as long as a text field has the focus.</summary>
    public static bool TakesText { get; set; }

    /// <summary>Whether something else plays: what the window's devices say doesn't count then.</summary>
    public static bool IgnoresDevices { get; set; }

    /// <summary>The text typed in this frame.</summary>
    public static string Typed { get; private set; } = "";

    /// <summary>The mouse first, then the fingers.</summary>
    public static ReadOnlySpan<Pointer> Pointers => shown;

    public static Vector2 MousePosition => shown[0].Position;

    /// <summary>It went down in this frame.</summary>
    public static bool Down(Key key) => Fresh[(int)key];

    public static bool Held(Key key) => Now[(int)key];

    /// <summary>From -1 to 1, but for the mouse, which knows no bounds.</summary>
    public static float Axis(string name) => name switch
    {
        "Mouse X" => moved.X * MouseUnit,
        "Mouse Y" => moved.Y * MouseUnit,
        "Horizontal" => Both(Key.A, Key.Left, Key.D, Key.Right, "Ulmar Move X"),
        "Vertical" => Both(Key.S, Key.Down, Key.W, Key.Up, "Ulmar Move Y"),
        _ => Axes.GetValueOrDefault(name),
    };

    /// <summary>Presses or lets go. A press that ends within the same frame still counts for one.</summary>
    public static void Press(Key key, bool down)
    {
        if (down && !Coming[(int)key]) Pressed.Add(key);
        Coming[(int)key] = down;
        if (key == Key.MouseLeft) Touch(Pointer.Mouse, Touching[0].Position, down);
    }

    public static void SetAxis(string name, float value) => Axes[name] = value;

    public static void MoveMouse(Vector2 position, Vector2 delta)
    {
        movement += delta;
        Touching[0] = Touching[0] with { Position = position, Delta = Touching[0].Delta + delta };
    }

    public static void Touch(int finger, Vector2 position, bool down)
    {
        var place = Touching.FindIndex(pointer => pointer.Id == finger);
        if (place < 0)
        {
            if (down) Touching.Add(new(finger, position, Pressed: true, Held: true));
            return;
        }
        var before = Touching[place];
        Touching[place] = before with
        {
            Position = position, Delta = before.Delta + position - before.Position, Held = down,
            Pressed = before.Pressed || down && !before.Held, Released = before.Released || !down && before.Held,
        };
    }

    public static void Turn(float turns) => wheel += turns;

    public static void Type(string letters) => text += letters;

    /// <summary>Nothing is held any more: the window lost the keyboard.</summary>
    public static void LetGo()
    {
        Array.Clear(Coming);
        Axes.Clear();
        for (var i = 0; i < Touching.Count; i++) Cancel(Touching[i].Id);
    }

    /// <summary>A finger or the mouse button counts no longer, though the player hasn't let go of it.</summary>
    public static void Cancel(int finger)
    {
        var place = Touching.FindIndex(pointer => pointer.Id == finger);
        if (place < 0 || !Touching[place].Held) return;
        Touch(finger, Touching[place].Position, down: false);
        Touching[place] = Touching[place] with { Cancelled = true };
    }

    /// <summary>Makes what came in since the last frame this frame's input.</summary>
    internal static void Advance()
    {
        Array.Clear(Fresh);
        Coming.CopyTo(Now, 0);
        foreach (var key in Pressed) Fresh[(int)key] = Now[(int)key] = true;
        AnyDown = Pressed.Count > 0;
        Pressed.Clear();
        (moved, movement) = (movement, default);
        (Wheel, wheel) = (wheel, 0);
        (Typed, text) = (text, "");
        if (shown.Length != Touching.Count) shown = new Pointer[Touching.Count];
        Touching.CopyTo(shown);
        Touching.RemoveAll(static pointer => pointer.Id != Pointer.Mouse && !pointer.Held);
        for (var i = 0; i < Touching.Count; i++)
            Touching[i] = Touching[i] with { Pressed = false, Released = false, Cancelled = false, Delta = default };
    }

    private static float Both(Key low, Key otherLow, Key high, Key otherHigh, string stick)
    {
        var keys = (Held(high) || Held(otherHigh) ? 1 : 0) - (Held(low) || Held(otherLow) ? 1 : 0);
        return keys != 0 ? keys : Axes.GetValueOrDefault(stick);
    }
}
