using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Graphics;
using Engine.Input;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Passes a window's keyboard, mouse, touch and pad input to the game.</summary>
public sealed unsafe class DeviceInput : IDisposable
{
    private const int Letters = 26;

    /// <summary>
    /// Nanoseconds around the moment at which the window gets the keyboard. Keys that go down then were held before, and the window system
    /// repeats them. A click then has brought the window to the front.
    /// </summary>
    private const long ReturnNanoseconds = 100_000_000;

    /// <summary>
    /// Seconds after the last press for which the screen stays lit. Desktops take no notice of pads, and a battle may be watched for minutes, so by
    /// themselves they would let it go dark too soon.
    /// </summary>
    private const double LitSeconds = 600;

    private static readonly Dictionary<SDL_Keycode, Key> Keys = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = Key.Escape, [SDL_Keycode.SDLK_RETURN] = Key.Return, [SDL_Keycode.SDLK_KP_ENTER] = Key.Return,
        [SDL_Keycode.SDLK_TAB] = Key.Tab, [SDL_Keycode.SDLK_SPACE] = Key.Space, [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace,
        [SDL_Keycode.SDLK_LSHIFT] = Key.LeftShift, [SDL_Keycode.SDLK_LCTRL] = Key.LeftControl, [SDL_Keycode.SDLK_LALT] = Key.LeftAlt,
        [SDL_Keycode.SDLK_UP] = Key.Up, [SDL_Keycode.SDLK_DOWN] = Key.Down, [SDL_Keycode.SDLK_LEFT] = Key.Left,
        [SDL_Keycode.SDLK_RIGHT] = Key.Right, [SDL_Keycode.SDLK_HOME] = Key.Home, [SDL_Keycode.SDLK_END] = Key.End,
        [SDL_Keycode.SDLK_DELETE] = Key.Delete,
    };

    /// <summary>What letters mean with Ctrl, or with Cmd on a Mac, while the player writes.</summary>
    private static readonly Dictionary<SDL_Keycode, Key> Shortcuts = new()
    {
        [SDL_Keycode.SDLK_A] = Key.SelectAll, [SDL_Keycode.SDLK_C] = Key.Copy, [SDL_Keycode.SDLK_X] = Key.Cut,
    };

    private readonly DesktopWindow window;
    private readonly Gamepads pads = new();
    private readonly HashSet<SDL_FingerID> touching = [];
    private bool locked, visible = true, typing, mayGoDark;

    /// <summary>When a key, a button or a finger last went down, on the wall clock.</summary>
    private double pressedAt;

    /// <summary>Where the pointer comes back when the game releases it, as shares of the window's size, which may change until then.</summary>
    private Vector2 returnsTo;

    /// <summary>When the present scene was finished, in nanoseconds on the clock of the window's events.</summary>
    private ulong sceneShownAt;

    /// <summary>When the window got the keyboard: on the same clock, and in which frame.</summary>
    private (ulong Time, int Frame)? focused;

    static DeviceInput()
    {
        for (var i = 0; i < Letters; i++) Keys[(SDL_Keycode)('a' + i)] = Key.A + i;
        for (var i = 0; i < 10; i++) Keys[(SDL_Keycode)('0' + i)] = Key.Digit0 + i;
        for (var i = 0; i < 12; i++) Keys[(SDL_Keycode)((uint)SDL_Keycode.SDLK_F1 + i)] = Key.F1 + i;
        Keys[SDL_Keycode.SDLK_KP_0] = Key.Keypad0;
        for (var i = 1; i < 10; i++) Keys[(SDL_Keycode)((uint)SDL_Keycode.SDLK_KP_1 + i - 1)] = Key.Keypad0 + i;
    }

    public DeviceInput(DesktopWindow window)
    {
        this.window = window;
        // Fingers are pointers of their own; if they came as a mouse as well, every touch would press twice.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        // SDL already reports a pen as a mouse. If it reported a finger as well, both would be a gesture of two, which selects nothing.
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        window.Event += HandleEvent;
        window.BeforeFrame += UpdateWindow;
        Game.SceneLoaded += NoteSceneShown;
        Input.Input.Copied += Copy;
        ReadCaps();
    }

    public void Dispose()
    {
        window.Event -= HandleEvent;
        window.BeforeFrame -= UpdateWindow;
        Game.SceneLoaded -= NoteSceneShown;
        Input.Input.Copied -= Copy;
        pads.Dispose();
    }

    // Letter keys count by their position, all others by the character they type. Some keyboards have accented letters in place of digits: these
    // keys count by their position, too.
    private static Key KeyOf(SDL_KeyboardEvent pressed) => pressed.scancode switch
    {
        >= SDL_Scancode.SDL_SCANCODE_A and <= SDL_Scancode.SDL_SCANCODE_Z and var place => Key.A + (place - SDL_Scancode.SDL_SCANCODE_A),
        _ when Keys.TryGetValue(pressed.key, out var key) => key,
        >= SDL_Scancode.SDL_SCANCODE_1 and <= SDL_Scancode.SDL_SCANCODE_9 and var place => Key.Digit1 + (place - SDL_Scancode.SDL_SCANCODE_1),
        _ => Key.None,
    };

    /// <summary>Whether Ctrl is held, or Cmd on a Mac. Windows may report AltGr, which types characters, as Ctrl and Alt.</summary>
    private static bool IsShortcut(SDL_KeyboardEvent pressed) => (pressed.mod & SDL_Keymod.SDL_KMOD_ALT) == 0
        && (pressed.mod & (OperatingSystem.IsMacOS() ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL)) != 0;

    private static void Copy(string text) => SDL_SetClipboardText(text);

    private static void ReadCaps()
    {
        for (var i = 0; i < Letters; i++)
            KeyCaps.SetLabel(i, (int)SDL_GetKeyFromScancode(SDL_Scancode.SDL_SCANCODE_A + i, SDL_Keymod.SDL_KMOD_NONE, false));
    }

    private static Key MouseButton(byte number) => number switch { 1 => Key.MouseLeft, 2 => Key.MouseMiddle, 3 => Key.MouseRight, _ => Key.None };

    /// <summary>Converts the window's points, counted down, to the picture's pixels, counted up.</summary>
    private Vector2 Pixel(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(window.Handle);
        return new(x * density, Screen.Height - y * density);
    }

    private void NoteSceneShown(Scene scene) => sceneShownAt = SDL_GetTicksNS();

    private static bool IsPress(SDL_Event message) =>
        message.Type is SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_FINGER_DOWN
            or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN;

    /// <summary>Whether something was pressed before the scene's first picture, and so was meant for the one before.</summary>
    private bool IsBelated(SDL_Event message) => (Game.BeginsScene || message.common.timestamp < sceneShownAt) && IsPress(message);

    /// <summary>Whether a finger touches a trackpad or a mouse, as Macs report it: its position is no place in the picture.</summary>
    private static bool IsOffScreen(SDL_Event message) =>
        message.Type is >= SDL_EventType.SDL_EVENT_FINGER_DOWN and <= SDL_EventType.SDL_EVENT_FINGER_CANCELED
        && SDL_GetTouchDeviceType(message.tfinger.touchID)
            is SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE or SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_RELATIVE;

    /// <summary>Whether something went down just as the window got the keyboard.</summary>
    private bool CameWithFocus(SDL_Event message) =>
        focused is { } moment && Math.Abs((long)(message.common.timestamp - moment.Time)) < ReturnNanoseconds;

    /// <summary>
    /// Whether a click has brought the window to the front. It may arrive a frame after the keyboard. X11 gives it the time of its arrival, which at
    /// few frames a second is long after.
    /// </summary>
    private bool BroughtFocus(SDL_Event click) => CameWithFocus(click) || Clock.Frame <= focused?.Frame + 1;

    private void HandleEvent(SDL_Event message)
    {
        if (IsPress(message)) pressedAt = Clock.RealNow;
        if (Input.Input.IgnoresDevices || IsBelated(message) || IsOffScreen(message)) return;
        switch (message.Type)
        {
            case SDL_EventType.SDL_EVENT_KEY_DOWN when typing && message.key.key == SDL_Keycode.SDLK_V && IsShortcut(message.key):
                Input.Input.Type(SDL_GetClipboardText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when typing && Shortcuts.TryGetValue(message.key.key, out var meaning) && IsShortcut(message.key):
                Input.Input.Press(meaning, true);
                Input.Input.Press(meaning, false);
                break;
            // On a Mac the window's menu answers what is pressed with Cmd: full screen, hide, quit.
            case SDL_EventType.SDL_EVENT_KEY_DOWN when OperatingSystem.IsMacOS() && (message.key.mod & SDL_Keymod.SDL_KMOD_GUI) != 0: break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                if (message.key.repeat || KeyOf(message.key) is not (not Key.None and var key)) break;
                if (message.key.down && CameWithFocus(message)) Input.Input.Hold(key);
                else Input.Input.Press(key, message.key.down);
                break;
            case SDL_EventType.SDL_EVENT_KEYMAP_CHANGED: ReadCaps(); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: Input.Input.Type(Marshal.PtrToStringUTF8((nint)message.text.text) ?? ""); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                Input.Input.MoveMouse(Pixel(message.button.x, message.button.y), default);
                // The click that brings a player back isn't meant for what lies there. SDL drops it, but not if it arrives a frame after the focus.
                if (message.button.down && BroughtFocus(message)) break;
                Input.Input.Press(MouseButton(message.button.button), message.button.down);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Input.Input.MoveMouse(Pixel(message.motion.x, message.motion.y), new(message.motion.xrel, -message.motion.yrel));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: Input.Input.TurnWheel(message.wheel.y, message.wheel.x); break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                touching.Add(message.tfinger.fingerID);
                Input.Input.Touch((int)message.tfinger.fingerID, Place(message.tfinger), down: true);
                break;
            // A finger stays ignored, though it rolls on the glass, if its touch was belated or the window has lost the keyboard since.
            case SDL_EventType.SDL_EVENT_FINGER_MOTION when touching.Contains(message.tfinger.fingerID):
                Input.Input.Touch((int)message.tfinger.fingerID, Place(message.tfinger), down: true);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                touching.Remove(message.tfinger.fingerID);
                Input.Input.Cancel((int)message.tfinger.fingerID);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                touching.Remove(message.tfinger.fingerID);
                Input.Input.Touch((int)message.tfinger.fingerID, Place(message.tfinger), down: false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                (Screen.HasFocus, focused) = (true, (message.common.timestamp, Clock.Frame));
                FetchPointer();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Screen.HasFocus = false;
                touching.Clear();
                Input.Input.ReleaseAll();
                break;
            default: pads.HandleEvent(message); break;
        }

        static Vector2 Place(SDL_TouchFingerEvent finger) => new(finger.x * Screen.Width, (1 - finger.y) * Screen.Height);
    }

    /// <summary>
    /// Applies the game's settings for the mouse pointer and for text input to the window, and lets the desktop darken and lock the screen once the
    /// player has gone.
    /// </summary>
    private void UpdateWindow()
    {
        if (locked != Cursor.Locked)
        {
            locked = Cursor.Locked;
            KeepPointerInside();
            SDL_SetWindowRelativeMouseMode(window.Handle, locked);
            FetchPointer();
        }
        if (visible != Cursor.Visible)
        {
            visible = Cursor.Visible;
            if (visible) SDL_ShowCursor();
            else SDL_HideCursor();
        }
        if (typing != Input.Input.TakesText)
        {
            typing = Input.Input.TakesText;
            if (typing) SDL_StartTextInput(window.Handle);
            else SDL_StopTextInput(window.Handle);
        }
        var hasGone = Clock.RealNow - pressedAt > LitSeconds;
        if (mayGoDark != hasGone)
        {
            mayGoDark = hasGone;
            if (mayGoDark) SDL_EnableScreenSaver();
            else SDL_DisableScreenSaver();
        }
        pads.UpdateAxes();
    }

    /// <summary>
    /// Lets the pointer come back well inside the window. SDL moves it on with the view, so it would come back at the window's edge and soon slip
    /// out: clicks would go to other programs. If the player has gone to one of them, the pointer stays where it is, except on Wayland, where it
    /// can't be fetched when he returns.
    /// </summary>
    private void KeepPointerInside()
    {
        int width, height;
        SDL_GetWindowSize(window.Handle, &width, &height);
        Vector2 size = new(width, height);
        var isWayland = SDL_GetCurrentVideoDriver() == "wayland";
        if (locked)
        {
            float x, y;
            SDL_GetMouseState(&x, &y);
            // It comes to a page's heading, since a player still strikes when a page opens: elsewhere he could resume or abandon the run. Some
            // Wayland desktops bring it back where it was captured by themselves, so the game must expect it there.
            returnsTo = isWayland && SDL_GetMouseFocus() == window.Handle ? new Vector2(x, y) / size : new(1 / 2f, 1 / 3f);
        }
        else if (Screen.HasFocus || isWayland)
        {
            var place = Vector2.Round(returnsTo * size);
            SDL_WarpMouseInWindow(window.Handle, place.X, place.Y);
            // The window system tells the new place only with the next movement.
            Input.Input.MoveMouse(Pixel(place.X, place.Y), default);
        }
    }

    /// <summary>
    /// Moves the pointer into the window if the game captures it. X11 does so only there: elsewhere it doesn't turn the view, and its clicks go to
    /// other programs. It stays where it is if the player is in one of them or holds a button, as on the title bar.
    /// </summary>
    private void FetchPointer()
    {
        if (!Cursor.Locked || !Screen.HasFocus || SDL_GetMouseFocus() == window.Handle || SDL_GetGlobalMouseState(null, null) != 0
            || SDL_GetCurrentVideoDriver() is not ("x11" or "offscreen"))   // tests run offscreen
            return;
        int width, height;
        SDL_GetWindowSize(window.Handle, &width, &height);
        // SDL moves no pointer that is to be captured.
        SDL_SetWindowRelativeMouseMode(window.Handle, false);
        SDL_WarpMouseInWindow(window.Handle, width / 2f, height / 2f);
        SDL_SetWindowRelativeMouseMode(window.Handle, true);
    }
}
