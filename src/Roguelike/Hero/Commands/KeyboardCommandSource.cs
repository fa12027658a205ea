namespace Roguelike.Hero;

/// <summary>Reads keyboard, mouse and gamepad of this machine as one record for each frame.</summary>
public sealed class KeyboardCommandSource : IPlayerCommandSource
{
    /// <summary>Degrees for each unit of the mouse's axes.</summary>
    private const float MouseYaw = 3.2f, MousePitch = 2.2f;

    /// <summary>Degrees a second while a key is held.</summary>
    private const float KeyYaw = 120;

    /// <summary>Speed at which a stick tilts the view, as a share of that at which it turns it.</summary>
    private const float PadPitchShare = .7f;

    private static int menuUntilFrame = -1;
    private static float? padLookSpeed;

    private readonly TapHoldButton attack = new(), guard = new();
    private int lastReadFrame = -10;

    private static float PadLookDegreesPerSecond => padLookSpeed ??= Preferences.GetFloat("Roguelike.PadLook", 180);

    /// <summary>Called by a menu that uses this frame's input. The hero gets none in this frame and the following one.</summary>
    public static void MenuTakesInput(int frame) => menuUntilFrame = frame + 1;

    public static bool MenuBlocks(int frame) => menuUntilFrame >= frame;

    public PlayerCommands ReadCommands()
    {
        if (MenuBlocks(Clock.Frame)) return default;
        // On a touch screen a finger counts as a mouse button, so these are ignored.
        var mouse = !PlayDevice.IsTouch;
        var attackDown = mouse && Input.Held(Key.MouseLeft) || Input.Held(Key.J) || Input.Held(GamepadMap.X)
            || GamepadMap.AttackTriggerHeld;
        var guardDown = mouse && Input.Held(Key.MouseRight) || Input.Held(Key.LeftControl) || GamepadMap.GuardHeld;
        // After a gap, such as a menu, buttons that are still down don't count as pressed.
        if (lastReadFrame + 1 < Clock.Frame)
        {
            attack.Resync(attackDown);
            guard.Resync(guardDown);
        }
        lastReadFrame = Clock.Frame;
        var attackAnew = mouse && Input.Down(Key.MouseLeft) || Input.Down(Key.J) || Input.Down(GamepadMap.X);
        var edge = attack.Step(attackDown, Clock.RealNow, attackAnew);
        guard.Step(guardDown, Clock.RealNow);
        PlayerCommands commands = new()
        {
            Move = LimitToOne(new(Input.Axis("Horizontal"), Input.Axis("Vertical"))),
            LightAttack = edge == TapHoldButton.Edge.Tap,
            HeavyAttack = edge == TapHoldButton.Edge.HoldStart || Input.Down(Key.K),
            HeavyHeld = attack.Holding || Input.Held(Key.K),
            Dodge = Input.Down(Key.Space) || Input.Down(Key.LeftShift) || Input.Down(GamepadMap.A),
            Guard = guard.Held,
            ToggleLockOn = mouse && Input.Down(Key.MouseMiddle) || Input.Down(GamepadMap.R3),
            CycleTarget = Input.Down(Key.Tab),
        };
        for (var slot = 0; slot < AbilityKey.OfSlots.Length; slot++)
            if (AbilityKey.OfSlots[slot].Down) commands.PressAbility(slot);
        Look(ref commands);
        return commands;
    }

    private static void Look(ref PlayerCommands commands)
    {
        if (Cursor.Locked)
        {
            commands.CameraYawDelta += Input.Axis("Mouse X") * MouseYaw;
            commands.CameraPitchDelta -= Input.Axis("Mouse Y") * MousePitch;
        }
        if (Input.Held(Key.Q)) commands.CameraYawDelta -= KeyYaw * Clock.Delta;
        if (Input.Held(Key.E)) commands.CameraYawDelta += KeyYaw * Clock.Delta;
        var stick = GamepadMap.Look;
        if (stick.LengthSquared() < 1e-10f) return;
        var rate = PadLookDegreesPerSecond * Clock.RealDelta;
        commands.CameraYawDelta += stick.X * rate;
        commands.CameraPitchDelta -= stick.Y * rate * PadPitchShare;
    }

    /// <summary>Shortens a direction to 1, since two keys at once would make the hero faster.</summary>
    private static Vector2 LimitToOne(Vector2 move) => move.LengthSquared() > 1 ? Vector2.Normalize(move) : move;
}
