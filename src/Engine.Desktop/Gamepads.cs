using System.Numerics;
using Engine.Input;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>All connected pads, which act as one: on each axis the pad that is moved furthest counts.</summary>
internal sealed unsafe class Gamepads : IDisposable
{
    /// <summary>Share of a stick's or trigger's travel that is ignored, because worn ones never quite come to rest.</summary>
    private const float DeadZone = .24f;

    /// <summary>Share of its travel by which the reported position of a stick can vary while nobody touches it.</summary>
    private const float Noise = .1f;

    /// <summary>Place of the D-pad's first axis in <see cref="AxisNames"/>; the other one follows it.</summary>
    private const int DPadX = 4;

    /// <summary>The game's numbers for the window library's buttons.</summary>
    private static readonly (SDL_GamepadButton Button, int Number)[] Buttons =
    [
        (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, 0), (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST, 1),
        (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST, 2), (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH, 3),
        (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER, 4), (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER, 5),
        (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_BACK, 6), (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START, 7),
        (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_STICK, 8), (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_STICK, 9),
    ];

    private readonly Dictionary<SDL_JoystickID, Pad> open = [];
    private readonly float[] lastAxes = new float[AxisNames.Length];

    /// <summary>Where a D-pad was pushed since the last frame, even if it has been released again.</summary>
    private Vector2 pushed;

    /// <summary>The game's names for the axes, in the order in which <see cref="ReadAxes"/> reads them.</summary>
    private static readonly string[] AxisNames =
    [
        "Ulmar Move X", "Ulmar Move Y", "Ulmar Look X", "Ulmar Look Y", "Ulmar DPad X", "Ulmar DPad Y", "Ulmar Guard Trigger",
        "Ulmar Ability Trigger",
    ];

    public Gamepads()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD)) Log.Warning($"Pads can't be used: {SDL_GetError()}.");
        Platform.Vibrating += Rumble;
    }

    public void Dispose()
    {
        Platform.Vibrating -= Rumble;
        foreach (var pad in open.Values) SDL_CloseGamepad(pad.Handle);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
    }

    public void HandleEvent(SDL_Event message)
    {
        switch (message.Type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                var pad = SDL_OpenGamepad(message.gdevice.which);
                if (pad != null) open[message.gdevice.which] = new(pad);
                // Otherwise SDL would read the sticks only in the next frame, when the player may already have moved them.
                SDL_UpdateJoysticks();
                if (open.Count == 1) ReadCaps(open.Keys.First());
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED when open.Remove(message.gdevice.which, out var gone):
                SDL_CloseGamepad(gone.Handle);
                foreach (var (_, number) in Buttons) Input.Input.Press(Key.Pad0 + number, false);
                if (open.Count == 1) ReadCaps(open.Keys.First());
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                var pressed = ByLetter(message.gbutton);
                foreach (var (button, number) in Buttons)
                    if (button == pressed) Input.Input.Press(Key.Pad0 + number, message.gbutton.down);
                if (message.gbutton.down) NotePush((SDL_GamepadButton)message.gbutton.button);
                ReadCaps(message.gbutton.which);
                break;
            // Less may be a worn stick of a pad that nobody holds.
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION when Math.Abs((int)message.gaxis.value) > short.MaxValue / 2:
                ReadCaps(message.gaxis.which);
                break;
        }
    }

    /// <summary>Passes on the axes that moved; a value set by a test or a bot stays until then.</summary>
    public void UpdateAxes()
    {
        Span<float> current = stackalloc float[AxisNames.Length];
        foreach (var pad in open.Values) ReadAxes(pad, current);
        // A frame can last longer than a push, which then still counts for one frame, as the press of a button does.
        if (current[DPadX] == 0) current[DPadX] = pushed.X;
        if (current[DPadX + 1] == 0) current[DPadX + 1] = pushed.Y;
        pushed = default;
        for (var i = 0; i < current.Length; i++)
            if (current[i] != lastAxes[i]) Input.Input.SetAxis(AxisNames[i], lastAxes[i] = current[i]);
    }

    /// <summary>
    /// Returns the button that has this one's letter on most pads. Some have A and B the other way round, and pages name the letters. Steam has a
    /// setting of its own for that, so its pads stay as they are.
    /// </summary>
    private SDL_GamepadButton ByLetter(SDL_GamepadButtonEvent message)
    {
        var button = (SDL_GamepadButton)message.button;
        if (!open.TryGetValue(message.which, out var pad) || SDL_GetGamepadSteamHandle(pad.Handle) != 0) return button;
        return SDL_GetGamepadButtonLabel(pad.Handle, button) switch
        {
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_A => SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH,
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_B => SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST,
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_X => SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST,
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_Y => SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH,
            _ => button,
        };
    }

    /// <summary>Has texts name the buttons as they are printed on this pad.</summary>
    private static void ReadCaps(SDL_JoystickID pad) => KeyCaps.SetPad(
        SDL_GetGamepadButtonLabel(SDL_GetGamepadFromID(pad), SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH)
            == SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CROSS);

    private void NotePush(SDL_GamepadButton button) => pushed = button switch
    {
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT => pushed with { X = -1 },
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT => pushed with { X = 1 },
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN => pushed with { Y = -1 },
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP => pushed with { Y = 1 },
        _ => pushed,
    };

    private static void ReadAxes(Pad pad, Span<float> furthest)
    {
        Vector2 move = pad.Move.Read(), look = pad.Look.Read();
        ReadOnlySpan<float> values =
        [
            move.X, move.Y, look.X, look.Y,
            Held(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT) - Held(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT),
            Held(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP) - Held(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN),
            Trigger(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER), Trigger(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER),
        ];
        for (var i = 0; i < values.Length; i++)
            if (MathF.Abs(values[i]) > MathF.Abs(furthest[i])) furthest[i] = values[i];

        float Trigger(SDL_GamepadAxis axis) => Axis(pad.Handle, axis) is > DeadZone and var pull ? pull : 0;

        int Held(SDL_GamepadButton button) => SDL_GetGamepadButton(pad.Handle, button) ? 1 : 0;
    }

    private static float Axis(SDL_Gamepad* pad, SDL_GamepadAxis axis) => Math.Clamp(SDL_GetGamepadAxis(pad, axis) / 32767f, -1, 1);

    private void Rumble()
    {
        const ushort HalfStrength = 0x8000;
        const uint Milliseconds = 250;
        foreach (var pad in open.Values) SDL_RumbleGamepad(pad.Handle, HalfStrength, HalfStrength, Milliseconds);
    }

    private sealed class Pad(SDL_Gamepad* handle)
    {
        public SDL_Gamepad* Handle => handle;

        public Stick Move { get; } = new(handle, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY);

        public Stick Look { get; } = new(handle, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY);
    }

    /// <summary>
    /// A stick of a connected pad. A worn one can rest outside the dead zone, so each counts as resting until it has moved: the pad may lie forgotten
    /// while the player uses keys.
    /// </summary>
    private sealed class Stick(SDL_Gamepad* pad, SDL_GamepadAxis horizontal, SDL_GamepadAxis vertical)
    {
        private Vector2? firstPosition;
        private bool hasMoved;

        /// <summary>Returns how far the stick is pushed to the right and up, from -1 to 1.</summary>
        public Vector2 Read()
        {
            Vector2 position = new(Axis(pad, horizontal), -Axis(pad, vertical));
            if (!hasMoved && HasReported()) hasMoved = Vector2.Distance(position, firstPosition ??= position) > Noise;
            var deflection = position.Length();
            return !hasMoved || deflection <= DeadZone
                ? default
                : position / deflection * MathF.Min((deflection - DeadZone) / (1 - DeadZone), 1);
        }

        /// <summary>Whether the pad has reported its sticks' positions, as some do only a few frames after they are connected.</summary>
        private bool HasReported()
        {
            short position;
            return SDL_GetJoystickAxisInitialState(SDL_GetGamepadJoystick(pad), 0, &position);
        }
    }
}
