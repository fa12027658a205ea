using System.Numerics;

namespace Engine.Input;

// The events of devices. A frame takes them in the order in which they happened, and leaves to the next frame an event that would hide
// an earlier one: so no press is lost or lands elsewhere, however long frames last.
public static partial class Input
{
    private static readonly Queue<Event> Waiting = new();
    private static readonly bool[] QueuedKeys = new bool[Keys];

    /// <summary>Keys that change where a text field writes, or which one does.</summary>
    private static readonly Key[] CursorKeys =
    [
        Key.Backspace, Key.Left, Key.Right, Key.Tab, Key.Return, Key.Escape,
        Key.Home, Key.End, Key.Delete, Key.SelectAll, Key.Copy, Key.Cut,
    ];

    /// <summary>Raised when the player copies a text.</summary>
    public static event Action<string>? Copied;

    private enum EventKind
    {
        Key,
        /// <summary>A key is down that went down before the window had the keyboard.</summary>
        Hold,
        Movement,
        Touch,
        /// <summary>The press of a pointer ends without effect.</summary>
        Loss,
        Wheel,
        Text,
        /// <summary>Everything is released.</summary>
        Rest,
    }

    /// <summary>Presses or releases a key. A press that ends within the same frame still counts for that frame.</summary>
    public static void Press(Key key, bool down) => Waiting.Enqueue(new(EventKind.Key, (int)key, Down: down));

    /// <summary>Holds a key that the player had already pressed when the window got the keyboard. That is no press.</summary>
    public static void Hold(Key key) => Waiting.Enqueue(new(EventKind.Hold, (int)key));

    public static void SetAxis(string name, float value) => Axes[name] = value;

    public static void MoveMouse(Vector2 position, Vector2 delta) => Waiting.Enqueue(new(EventKind.Movement, Pointer.Mouse, position, delta));

    public static void Touch(int finger, Vector2 position, bool down) => Waiting.Enqueue(new(EventKind.Touch, finger, position, Down: down));

    public static void TurnWheel(float turns, float sideways = 0) => Waiting.Enqueue(new(EventKind.Wheel, Way: new(sideways, turns)));

    public static void Type(string letters) => Waiting.Enqueue(new(EventKind.Text, Letters: letters));

    /// <summary>Puts a text on the clipboard.</summary>
    public static void Copy(string text) => Copied?.Invoke(text);

    /// <summary>Ends the press of a finger or of the mouse without effect, though the player hasn't released it.</summary>
    public static void Cancel(int finger) => Waiting.Enqueue(new(EventKind.Loss, finger));

    /// <summary>Releases everything, because the window lost the keyboard.</summary>
    public static void ReleaseAll()
    {
        Axes.Clear();
        Waiting.Enqueue(new(EventKind.Rest));
    }

    /// <summary>Turns the events since the last frame into this frame's input.</summary>
    internal static void Advance()
    {
        Array.Clear(PressedKeys);
        QueuedKeys.CopyTo(HeldKeys, 0);
        (AnyDown, mouseMovement, Wheel, SidewaysWheel, Typed) = (false, default, 0, 0, "");
        while (Waiting.TryPeek(out var next) && !AwaitsCursor(next) && Fits(next)) Take(Waiting.Dequeue());
        for (var key = 0; key < Keys; key++) HeldKeys[key] = QueuedKeys[key] || PressedKeys[key];
        if (pointers.Length != Touching.Count) pointers = new Pointer[Touching.Count];
        Touching.CopyTo(pointers);
        Touching.RemoveAll(static pointer => pointer.Id != Pointer.Mouse && !pointer.Held);
        for (var i = 0; i < Touching.Count; i++)
            Touching[i] = Touching[i] with { Pressed = false, Released = false, Cancelled = false, Delta = default };
    }

    /// <summary>
    /// Whether an event must wait until a text field has moved its cursor, since all letters of a frame are written at the same place.
    /// </summary>
    private static bool AwaitsCursor(in Event next) =>
        TakesText && (next.Down || next.Kind == EventKind.Text) && Array.Exists(CursorKeys, Down);

    private static bool Fits(in Event next) => next.Kind switch
    {
        // A key that was held, or has just been pressed, is seen released before it is pressed anew.
        EventKind.Key => (!next.Down || QueuedKeys[next.Id] || !HeldKeys[next.Id] && !PressedKeys[next.Id])
            && (next.Id != (int)Key.MouseLeft || FitsPointer(Pointer.Mouse, Touching[0].Position, next.Down)),
        // A captured mouse points at nothing.
        EventKind.Movement => Cursor.Locked || FitsPointer(Pointer.Mouse, next.At, Touching[0].Held),
        EventKind.Touch => FitsPointer(next.Id, next.At, next.Down),
        _ => true,
    };

    /// <summary>
    /// Whether an event still belongs to this frame. A pointer stays where it was pressed or released. After a release nothing is
    /// pressed, since the release may change what lies there. Nor is it after letters, since the press may lead to another text field.
    /// </summary>
    private static bool FitsPointer(int id, Vector2 at, bool down)
    {
        var index = PlaceOf(id);
        if (down && (index < 0 || !Touching[index].Held))
        {
            foreach (var other in Touching)
                if (other.Released) return false;
            return Typed.Length == 0;
        }
        return index < 0 || at == Touching[index].Position || Touching[index] is { Pressed: false, Released: false };
    }

    private static void Take(in Event input)
    {
        switch (input.Kind)
        {
            case EventKind.Key: TakeKey((Key)input.Id, input.Down); break;
            case EventKind.Hold: QueuedKeys[input.Id] = true; break;
            case EventKind.Movement:
                mouseMovement += input.Way;
                Touching[0] = Touching[0] with { Position = input.At, Delta = Touching[0].Delta + input.Way };
                break;
            case EventKind.Touch: TakeTouch(input.Id, input.At, input.Down); break;
            case EventKind.Loss: Lose(input.Id); break;
            case EventKind.Wheel: (Wheel, SidewaysWheel) = (Wheel + input.Way.Y, SidewaysWheel + input.Way.X); break;
            case EventKind.Text: Typed += input.Letters; break;
            case EventKind.Rest:
                Array.Clear(QueuedKeys);
                for (var i = 0; i < Touching.Count; i++) Lose(Touching[i].Id);
                break;
        }
    }

    private static void TakeKey(Key key, bool down)
    {
        if (down && !QueuedKeys[(int)key])
        {
            PressedKeys[(int)key] = AnyDown = true;
            if (key != Key.MouseLeft) LastPress = (key, default, Clock.RealNow);
        }
        QueuedKeys[(int)key] = down;
        if (key == Key.MouseLeft) TakeTouch(Pointer.Mouse, Touching[0].Position, down);
    }

    private static void TakeTouch(int finger, Vector2 position, bool down)
    {
        var index = PlaceOf(finger);
        if (down) IsTouched = finger != Pointer.Mouse;
        if (down && (index < 0 || !Touching[index].Held)) LastPress = (Key.MouseLeft, position, Clock.RealNow);
        if (index < 0)
        {
            if (down) Touching.Add(new(finger, position, Pressed: true, Held: true));
            return;
        }
        var before = Touching[index];
        var isPressed = down && !before.Held;
        Touching[index] = before with
        {
            // The way to the place of a press pulls nothing along.
            Position = position, Delta = isPressed ? default : before.Delta + position - before.Position, Held = down,
            Pressed = before.Pressed || isPressed, Released = before.Released || !down && before.Held,
        };
    }

    private static void Lose(int finger)
    {
        var index = PlaceOf(finger);
        if (index < 0 || !Touching[index].Held) return;
        TakeTouch(finger, Touching[index].Position, down: false);
        Touching[index] = Touching[index] with { Cancelled = true };
    }

    private static int PlaceOf(int pointer)
    {
        for (var i = 0; i < Touching.Count; i++)
            if (Touching[i].Id == pointer) return i;
        return -1;
    }

    private readonly record struct Event(
        EventKind Kind, int Id = 0, Vector2 At = default, Vector2 Way = default, bool Down = false, string Letters = "");
}
