using Engine.Canvas;
using Engine.Input;

namespace Varrow.Interface;

/// <summary>Names for the buttons and sticks of a gamepad.</summary>
public static class GamepadMap
{
    public const Key A = Key.Pad0, B = Key.Pad0 + 1, X = Key.Pad0 + 2, Y = Key.Pad0 + 3, LB = Key.Pad0 + 4, RB = Key.Pad0 + 5,
        L3 = Key.Pad0 + 8, R3 = Key.Pad0 + 9, FirstButton = Key.Pad0, LastButton = Key.Pad0 + 19;

    /// <summary>How far a stick or trigger must be moved to count as pressed; 1 is all the way.</summary>
    private const float Pressed = .5f;

    private static DPadEdge right, left;
    private static Pushes dpad, stick;

    // They are followed in every frame, also while nobody asks. What is still held when a menu opens or closes would count as pressed there.
    static GamepadMap() => CanvasRoot.BeforeDraw += static () => _ = (DPadRightDown(), DPadLeftDown(), DPadPush, StickPush);

    /// <summary>Whether this is Android, which numbers a gamepad's buttons and axes in its own way.</summary>
    private static bool Android => Platform.Current.IsAndroid;

    public static Key Start => Key.Pad0 + (Android ? 10 : 7);

    public static Key Back => Key.Pad0 + (Android ? 11 : 6);

    public static Vector2 DPad => Android
        ? new(Input.Axis("Ulmar Android DPad X"), Input.Axis("Ulmar Android DPad Y"))
        : new(Input.Axis("Ulmar DPad X"), Input.Axis("Ulmar DPad Y"));

    /// <summary>The direction in which the D-pad was pushed in this frame, or zero.</summary>
    public static Vector2 DPadPush => dpad.In(DPad);

    /// <summary>The direction in which the stick or the keys for walking were pushed in this frame, or zero.</summary>
    public static Vector2 StickPush => stick.In(new(Input.Axis("Horizontal"), Input.Axis("Vertical")));

    /// <summary>Whether the stick that leads the hero is pushed.</summary>
    public static bool IsStickHeld => new Vector2(Input.Axis("Ulmar Move X"), Input.Axis("Ulmar Move Y")).Length() >= Pressed;

    public static Vector2 Look => Android
        ? new(Input.Axis("Ulmar Android Look X"), Input.Axis("Ulmar Android Look Y"))
        : new(Input.Axis("Ulmar Look X"), Input.Axis("Ulmar Look Y"));

    public static bool AttackTriggerHeld =>
        Android ? Input.Held(Key.Pad0 + 7) : Input.Axis("Ulmar Ability Trigger") > Pressed;

    public static bool GuardHeld => Android
        ? Input.Axis("Ulmar Android Guard") > Pressed || Input.Held(Key.Pad0 + 6)
        : Input.Axis("Ulmar Guard Trigger") > Pressed;

    public static bool AnyButtonDown
    {
        get
        {
            for (var button = FirstButton; button <= LastButton; button++)
                if (Input.Down(button)) return true;
            return false;
        }
    }

    /// <summary>Whether the player is using the gamepad in this frame.</summary>
    public static bool ActiveThisFrame
    {
        get
        {
            for (var button = FirstButton; button <= LastButton; button++)
                if (Input.Held(button)) return true;
            return IsStickHeld || DPad.Length() > Pressed || Look.Length() > Pressed || GuardHeld;
        }
    }

    /// <summary>Leaves the text field that has the keyboard when the player turns to the gamepad, since the field takes all its presses.</summary>
    public static void LeaveTextField()
    {
        if (ActiveThisFrame) TextField.Active.OrNull()?.Leave();
    }

    public static bool DPadRightDown() => right.Down(DPad.X > Pressed);

    public static bool DPadLeftDown() => left.Down(DPad.X < -Pressed);

    /// <summary>Finds the one frame in which a direction was pressed. Every call in a frame gets the same answer.</summary>
    private struct DPadEdge
    {
        private int frame;
        private bool previous, result;

        public bool Down(bool now)
        {
            if (frame == Clock.Frame) return result;
            (frame, result, previous) = (Clock.Frame, now && !previous, now);
            return result;
        }
    }

    /// <summary>Finds the steps through a menu. Every call in a frame gets the same answer.</summary>
    private struct Pushes
    {
        private int frame;
        private MenuAxisStep steps;
        private Vector2 result;

        public Vector2 In(Vector2 axis)
        {
            // While the player writes, letters push nothing. The push by which he leaves the field counts in the next frame.
            if (TextField.TookKeys) return default;
            if (frame != Clock.Frame) (frame, result) = (Clock.Frame, steps.Step(axis));
            return result;
        }
    }
}
