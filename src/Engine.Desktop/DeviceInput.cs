using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Brings keyboard, mouse, fingers and pads of a window to the game.</summary>
public sealed unsafe class DeviceInput : IDisposable
{
    private const float DeadZone = .16f;

    private static readonly Dictionary<SDL_Keycode, Key> Names = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = Key.Escape, [SDL_Keycode.SDLK_RETURN] = Key.Return, [SDL_Keycode.SDLK_KP_ENTER] = Key.Return,
        [SDL_Keycode.SDLK_TAB] = Key.Tab, [SDL_Keycode.SDLK_SPACE] = Key.Space, [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace,
        [SDL_Keycode.SDLK_LSHIFT] = Key.LeftShift, [SDL_Keycode.SDLK_LCTRL] = Key.LeftControl, [SDL_Keycode.SDLK_LALT] = Key.LeftAlt,
        [SDL_Keycode.SDLK_UP] = Key.Up, [SDL_Keycode.SDLK_DOWN] = Key.Down, [SDL_Keycode.SDLK_LEFT] = Key.Left,
        [SDL_Keycode.SDLK_RIGHT] = Key.Right,
    };

    /// <summary>How pads number their buttons here, in the order of the window library's names.</summary>
    private static readonly (SDL_GamepadButton Button, int Number)[] PadButtons =
    [
        (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, 0), (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST, 1),
        (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST, 2), (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH, 3),
        (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER, 4), (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER, 5),
        (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_BACK, 6), (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START, 7),
        (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_STICK, 8), (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_STICK, 9),
    ];

    private readonly DesktopWindow window;
    private readonly Dictionary<SDL_JoystickID, nint> pads = [];
    private bool locked, visible = true;

    static DeviceInput()
    {
        for (var i = 0; i < 26; i++) Names[(SDL_Keycode)('a' + i)] = Key.A + i;
        for (var i = 0; i < 10; i++) Names[(SDL_Keycode)('0' + i)] = Key.Digit0 + i;
        for (var i = 0; i < 12; i++) Names[(SDL_Keycode)((uint)SDL_Keycode.SDLK_F1 + i)] = Key.F1 + i;
        Names[SDL_Keycode.SDLK_KP_0] = Key.Keypad0;
        for (var i = 1; i < 10; i++) Names[(SDL_Keycode)((uint)SDL_Keycode.SDLK_KP_1 + i - 1)] = Key.Keypad0 + i;
    }

    public DeviceInput(DesktopWindow window)
    {
        this.window = window;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD)) Log.Warning($"Pads can't be used: {SDL_GetError()}.");
        window.Event += Take;
        window.BeforeFrame += Follow;
    }

    public void Dispose()
    {
        window.Event -= Take;
        window.BeforeFrame -= Follow;
        foreach (var pad in pads.Values) SDL_CloseGamepad((SDL_Gamepad*)pad);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
    }

    private static Key Button(byte number) => number switch { 1 => Key.MouseLeft, 2 => Key.MouseMiddle, 3 => Key.MouseRight, _ => Key.None };

    /// <summary>From the window's points, counted down, to the picture's pixels, counted up.</summary>
    private Vector2 Pixel(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(window.Handle);
        return new(x * density, Screen.Height - y * density);
    }

    private void Take(SDL_Event message)
    {
        switch (message.Type)
        {
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                if (!message.key.repeat && Names.TryGetValue(message.key.key, out var key)) Input.Input.Press(key, message.key.down);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                Input.Input.Press(Button(message.button.button), message.button.down);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Input.Input.MoveMouse(Pixel(message.motion.x, message.motion.y), new(message.motion.xrel, -message.motion.yrel));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: Input.Input.Turn(message.wheel.y); break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION or SDL_EventType.SDL_EVENT_FINGER_UP:
                Input.Input.Touch(
                    (int)message.tfinger.fingerID, new(message.tfinger.x * Screen.Width, (1 - message.tfinger.y) * Screen.Height),
                    message.Type != SDL_EventType.SDL_EVENT_FINGER_UP);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: Input.Input.LetGo(); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                var pad = SDL_OpenGamepad(message.gdevice.which);
                if (pad != null) pads[message.gdevice.which] = (nint)pad;
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED when pads.Remove(message.gdevice.which, out var gone):
                SDL_CloseGamepad((SDL_Gamepad*)gone);
                Input.Input.LetGo();
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                foreach (var (button, number) in PadButtons)
                    if ((byte)button == message.gbutton.button) Input.Input.Press(Key.Pad0 + number, message.gbutton.down);
                break;
        }
    }

    private void Follow()
    {
        if (locked != Cursor.Locked) SDL_SetWindowRelativeMouseMode(window.Handle, locked = Cursor.Locked);
        if (visible != Cursor.Visible)
        {
            visible = Cursor.Visible;
            if (visible) SDL_ShowCursor();
            else SDL_HideCursor();
        }
        foreach (var pad in pads.Values) ReadSticks((SDL_Gamepad*)pad);
    }

    private static void ReadSticks(SDL_Gamepad* pad)
    {
        Set("Ulmar Move", SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY);
        Set("Ulmar Look", SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY);
        Input.Input.SetAxis("Ulmar Guard Trigger", Axis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER));
        Input.Input.SetAxis("Ulmar Ability Trigger", Axis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER));
        Input.Input.SetAxis("Ulmar DPad X", Pressed(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT) - Pressed(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT));
        Input.Input.SetAxis("Ulmar DPad Y", Pressed(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP) - Pressed(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN));

        float Axis(SDL_GamepadAxis axis) => Math.Clamp(SDL_GetGamepadAxis(pad, axis) / 32767f, -1, 1);

        int Pressed(SDL_GamepadButton button) => SDL_GetGamepadButton(pad, button) ? 1 : 0;

        void Set(string name, SDL_GamepadAxis across, SDL_GamepadAxis along)
        {
            Vector2 stick = new(Axis(across), -Axis(along));
            var pushed = stick.Length();
            stick = pushed <= DeadZone ? default : stick / pushed * MathF.Min((pushed - DeadZone) / (1 - DeadZone), 1);
            Input.Input.SetAxis(name + " X", stick.X);
            Input.Input.SetAxis(name + " Y", stick.Y);
        }
    }
}
