using System.Diagnostics;
using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop.Tests;

public sealed unsafe class DeviceInputTests : IDisposable
{
    private readonly DeviceInput devices;

    public DeviceInputTests()
    {
        // A new window gets the keyboard in its first frame, and what goes down just then is no press.
        Studio.Window.Step();
        Studio.Window.Resize(640, 360);
        devices = new(Studio.Window);
    }

    public void Dispose() => devices.Dispose();

    [Fact]
    public void Keys_buttons_and_mouse_of_the_window_reach_the_game()
    {
        Push(new() { type = (uint)SDL_EventType.SDL_EVENT_KEY_DOWN,
            key = { key = SDL_Keycode.SDLK_W, down = true, type = SDL_EventType.SDL_EVENT_KEY_DOWN } });
        Push(new() { motion = { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 100, y = 60, xrel = 20, yrel = 10 } });
        Push(new() { button = { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, x = 100, y = 60, button = 3, down = true } });
        Studio.Window.Step();
        Assert.True(Input.Input.Down(Key.W) && Input.Input.Down(Key.MouseRight));
        Assert.Equal((1, 1, -.5f), (Input.Input.Axis("Vertical"), Input.Input.Axis("Mouse X"), Input.Input.Axis("Mouse Y")));
        Assert.Equal(new Vector2(100, 300), Input.Input.MousePosition);

        Push(new() { window = { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });
        Studio.Window.Step();
        Assert.False(Input.Input.Held(Key.W) || Input.Input.Held(Key.MouseRight));
    }

    /// <summary>
    /// A key that is still held when the window gets the keyboard back goes down anew, as the window system repeats it. On the page of a pause,
    /// the key that had turned the view then gave up the run, and so did the click by which the player came back.
    /// </summary>
    [Fact]
    public void What_goes_down_as_the_window_gets_the_keyboard_is_no_press()
    {
        var now = SDL_GetTicksNS();
        Push(new() { window = { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED, timestamp = now } });
        foreach (var (after, isPressed) in (ReadOnlySpan<(ulong, bool)>)[(40_000_000, false), (500_000_000, true)])
        {
            foreach (var type in (ReadOnlySpan<SDL_EventType>)[SDL_EventType.SDL_EVENT_KEY_DOWN, SDL_EventType.SDL_EVENT_KEY_UP])
            {
                var down = type == SDL_EventType.SDL_EVENT_KEY_DOWN;
                Push(new() { key = { type = type, timestamp = now + after, scancode = SDL_Scancode.SDL_SCANCODE_Q, down = down } });
                Studio.Window.Step();
                Assert.Equal((down, down && isPressed), (Input.Input.Held(Key.Q), Input.Input.Down(Key.Q)));
            }
            foreach (var type in (ReadOnlySpan<SDL_EventType>)[SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP])
                Push(new() { button = { type = type, timestamp = now + after, button = 1, down = type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN } });
            Studio.Window.Step();
            Assert.Equal(isPressed, Input.Input.Down(Key.MouseLeft));
        }
    }

    /// <summary>
    /// The click that brings a player back can arrive a frame after the keyboard. On a slow machine that is long after, and on the title it began
    /// a run.
    /// </summary>
    [Fact]
    public void A_click_that_arrives_a_frame_after_the_keyboard_is_no_press_however_long_that_frame_took()
    {
        var now = SDL_GetTicksNS();
        Push(new() { window = { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED, timestamp = now } });
        Studio.Window.Step();
        foreach (var isPressed in (ReadOnlySpan<bool>)[false, true])
        {
            foreach (var type in (ReadOnlySpan<SDL_EventType>)[SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP])
                Push(new() { button = { type = type, timestamp = now + 500_000_000, button = 1, down = type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN } });
            Studio.Window.Step();
            Assert.Equal(isPressed, Input.Input.Down(Key.MouseLeft));
        }
    }

    /// <summary>
    /// A player who had been in a window beside the game's came back by the keyboard. The mouse then went on moving over there: it
    /// didn't turn the view, and the first blow was a click into the other window.
    /// </summary>
    [Fact]
    public void A_pointer_that_left_the_window_is_fetched_once_the_player_returns()
    {
        // A hidden window has lost the pointer as well.
        SDL_HideWindow(Studio.Window.Handle);
        Cursor.Locked = true;
        var isFetched = new bool[2];
        for (var i = 0; i < 2; i++)
        {
            Push(new() { window = { type = i == 0 ? SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST : SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED } });
            Studio.Window.Step();
            float x, y;
            SDL_GetMouseState(&x, &y);
            isFetched[i] = (x, y) == (320, 180);
        }
        Cursor.Locked = false;
        SDL_ShowWindow(Studio.Window.Handle);
        Studio.Window.Step();
        Assert.Equal([false, true], isFetched);
    }

    /// <summary>
    /// The mouse moves the pointer on while it turns the view. When a page opened, the pointer lay at the window's edge, and the next blow was a
    /// click into another program. It must not jump either while the player is in that program.
    /// </summary>
    [Theory]
    [InlineData(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED, 320, 120)]
    [InlineData(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, 639, 359)]
    public void The_pointer_comes_back_at_a_pages_heading(SDL_EventType focus, float x, float y)
    {
        SDL_WarpMouseInWindow(Studio.Window.Handle, 100, 60);
        Cursor.Locked = true;
        Studio.Window.Step();
        SDL_WarpMouseInWindow(Studio.Window.Handle, 639, 359);
        Push(new() { window = { type = focus } });
        Cursor.Locked = false;
        Studio.Window.Step();
        Studio.Window.Step();
        float nowX, nowY;
        SDL_GetMouseState(&nowX, &nowY);
        Push(new() { window = { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED } });
        Studio.Window.Step();
        Assert.Equal((x, y), (nowX, nowY));
    }

    /// <summary>
    /// A locked X11 screen takes the keyboard, but the window keeps the focus. If this fails, a run goes on behind it, and its hero dies. A
    /// shortcut of the desktop must pause nothing.
    /// </summary>
    [Fact]
    public void A_window_has_lost_the_focus_while_another_program_keeps_the_keyboard()
    {
        foreach (var (type, how, secondsAgo, hasFocus) in (ReadOnlySpan<(int, int, int, bool)>)
            [
                (TakenKeyboard.FocusOut, TakenKeyboard.Grabbed, 1, true), (TakenKeyboard.FocusOut, TakenKeyboard.Grabbed, 3, false),
                (TakenKeyboard.FocusIn, TakenKeyboard.Returned, 0, true), (TakenKeyboard.FocusIn, TakenKeyboard.WhileGrabbed, 3, false),
                (TakenKeyboard.KeyPress, 0, 0, true),
            ])
        {
            TakenKeyboard.Note(type, how, Stopwatch.GetTimestamp() - secondsAgo * Stopwatch.Frequency);
            Studio.Window.Step();
            Assert.Equal(hasFocus, Screen.HasFocus);
        }
    }

    /// <summary>
    /// While a scene loads, impatient players go on pressing what the old picture shows. If this fails, they set off something in the
    /// new scene.
    /// </summary>
    [Fact]
    public void Input_made_before_a_scene_was_loaded_is_ignored()
    {
        Game.Register("Next", static _ => { });
        Game.Load("Next");
        Studio.Window.Step();
        foreach (var (made, counts) in (ReadOnlySpan<(ulong, bool)>)[(SDL_GetTicksNS(), false), (1, false), (SDL_GetTicksNS(), true)])
        {
            foreach (var type in (ReadOnlySpan<SDL_EventType>)[SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP])
                Push(new() { button = { type = type, timestamp = made, button = 1, down = type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN } });
            foreach (var type in (ReadOnlySpan<SDL_EventType>)[SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN, SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP])
                Push(new() { gbutton = { type = type, timestamp = made, down = type == SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN } });
            Studio.Window.Step();
            Assert.Equal((counts, counts), (Input.Input.Down(Key.MouseLeft), Input.Input.Down(Key.Pad0)));
            // Fingers roll on the glass, so that every touch moves.
            foreach (var (type, at) in (ReadOnlySpan<(SDL_EventType, ulong)>)
                [(SDL_EventType.SDL_EVENT_FINGER_DOWN, made), (SDL_EventType.SDL_EVENT_FINGER_MOTION, SDL_GetTicksNS())])
                Push(new() { tfinger = { type = type, timestamp = at, fingerID = (SDL_FingerID)7, x = .5f, y = .5f } });
            Studio.Window.Step();
            Assert.Equal(counts ? 2 : 1, Input.Input.Pointers.Length);
            Push(new() { tfinger = { type = SDL_EventType.SDL_EVENT_FINGER_UP, fingerID = (SDL_FingerID)7 } });
            Studio.Window.Step();
        }
    }

    /// <summary>A run pauses when another window opens. The thumb that had turned the view must not press what lies under it then.</summary>
    [Fact]
    public void A_finger_that_stays_on_the_glass_while_the_window_loses_the_keyboard_presses_nothing_anew()
    {
        foreach (var (type, pointers) in (ReadOnlySpan<(SDL_EventType, int)>)
            [(SDL_EventType.SDL_EVENT_FINGER_DOWN, 2), (SDL_EventType.SDL_EVENT_FINGER_MOTION, 1), (SDL_EventType.SDL_EVENT_FINGER_DOWN, 2)])
        {
            Push(new() { tfinger = { type = type, timestamp = SDL_GetTicksNS(), fingerID = (SDL_FingerID)7, x = .5f, y = .5f } });
            Studio.Window.Step();
            Assert.Equal(pointers, Input.Input.Pointers.Length);
            Push(new() { window = { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });
            Studio.Window.Step();
        }
    }

    /// <summary>
    /// Players who left the game for the night found an empty battery and an unlocked screen. A pad must keep the screen lit as keys do, since
    /// desktops take no notice of it.
    /// </summary>
    [Theory]
    [InlineData(SDL_EventType.SDL_EVENT_KEY_DOWN)]
    [InlineData(SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN)]
    public void The_screen_stays_lit_for_players_and_may_go_dark_once_they_have_gone(SDL_EventType press)
    {
        Clock.Scale = 0;
        foreach (var (minutes, mayGoDark) in (ReadOnlySpan<(int, bool)>)[(0, false), (9, false), (2, true), (0, false)])
        {
            Clock.FixedFrameSeconds = minutes * 60;
            if (minutes == 0) Push(new() { type = (uint)press });
            Studio.Window.Step();
            Clock.FixedFrameSeconds = 0;
            Studio.Window.Step();
            Assert.Equal(mayGoDark, (bool)SDL_ScreenSaverEnabled());
        }
        Clock.Scale = 1;
    }

    /// <summary>
    /// On a French keyboard, Z and Q lie where others have W and A, and M lies beside L. If this fails, French players find their keys
    /// in odd places.
    /// </summary>
    [Theory]
    [InlineData(SDL_Scancode.SDL_SCANCODE_W, SDL_Keycode.SDLK_Z, Key.W)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_SEMICOLON, SDL_Keycode.SDLK_M, Key.M)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_SPACE, SDL_Keycode.SDLK_SPACE, Key.Space)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_1, (SDL_Keycode)'ą', Key.Digit1)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_5, SDL_Keycode.SDLK_1, Key.Digit1)]
    public void Keys_are_identified_on_keyboards_of_other_languages(SDL_Scancode place, SDL_Keycode letter, Key means)
    {
        foreach (var down in (ReadOnlySpan<bool>)[true, false])
        {
            var type = down ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP;
            Push(new() { type = (uint)type, key = { type = type, scancode = place, key = letter, down = down } });
        }
        Studio.Window.Step();
        Assert.True(Input.Input.Down(means));
        Assert.False(Input.Input.Down(Key.Z));
    }

    [Fact]
    public void Shortcuts_paste_and_select_while_a_field_takes_text()
    {
        Input.Input.Copy("192.168.1.23");
        const SDL_Keymod control = SDL_Keymod.SDL_KMOD_RCTRL, altGr = control | SDL_Keymod.SDL_KMOD_RALT;
        foreach (var (takesText, with, typed) in
            (ReadOnlySpan<(bool, SDL_Keymod, string)>)[(false, control, ""), (true, altGr, ""), (true, control, "192.168.1.23")])
        {
            Input.Input.TakesText = takesText;
            Studio.Window.Step();
            foreach (var key in (ReadOnlySpan<SDL_Keycode>)[SDL_Keycode.SDLK_V, SDL_Keycode.SDLK_A])
                Push(new() { key = { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = key, mod = with, down = true } });
            Studio.Window.Step();
            Assert.Equal((typed, typed.Length > 0), (Input.Input.Typed, Input.Input.Down(Key.SelectAll)));
        }
        Input.Input.TakesText = false;
        Studio.Window.Step();
    }

    [Theory]
    [InlineData(SDL_Keycode.SDLK_F11, SDL_Keymod.SDL_KMOD_NONE, true)]
    [InlineData(SDL_Keycode.SDLK_RETURN, SDL_Keymod.SDL_KMOD_RALT, true)]
    [InlineData(SDL_Keycode.SDLK_RETURN, SDL_Keymod.SDL_KMOD_NONE, false)]
    public void The_full_screen_shortcut_does_nothing_else(SDL_Keycode key, SDL_Keymod with, bool fills)
    {
        foreach (var again in (ReadOnlySpan<bool>)[false, true])
        {
            Push(new() { key = { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = key, mod = with, down = true, repeat = again } });
            Studio.Window.Step();
            Assert.Equal(fills, (SDL_GetWindowFlags(Studio.Window.Handle) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0);
            Assert.Equal(!fills && !again, Input.Input.AnyDown);
        }
        Push(new() { key = { type = SDL_EventType.SDL_EVENT_KEY_UP, key = key, mod = with } });
        Studio.Window.Resize(640, 360);
        Assert.True((SDL_GetWindowFlags(Studio.Window.Handle) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);
    }

    [Fact]
    public void The_gamepad_in_use_counts_and_not_an_idle_one()
    {
        var (used, resting) = (PlugIn(), PlugIn());
        Studio.Window.Step();
        var pad = SDL_OpenJoystick(used);
        SDL_SetJoystickVirtualAxis(pad, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, short.MinValue);
        SDL_SetJoystickVirtualAxis(pad, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, 7000);
        // A released trigger is at the low end of its axis.
        SDL_SetJoystickVirtualAxis(pad, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER, short.MinValue + 3000);
        SDL_SetJoystickVirtualAxis(pad, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, short.MaxValue);
        SDL_SetJoystickVirtualButton(pad, (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START, true);
        Studio.Window.Step();
        Studio.Window.Step();
        Assert.Equal((1, 0), (Input.Input.Axis("Ulmar Move Y"), Input.Input.Axis("Ulmar Look X")));
        Assert.Equal((0, 1), (Input.Input.Axis("Ulmar Guard Trigger"), Input.Input.Axis("Ulmar Ability Trigger")));
        Assert.True(Input.Input.Held(Key.Pad0 + 7));

        SDL_CloseJoystick(pad);
        SDL_DetachVirtualJoystick(used);
        SDL_DetachVirtualJoystick(resting);
        Studio.Window.Step();
        Assert.Equal(0, Input.Input.Axis("Ulmar Move Y"));
        Assert.False(Input.Input.Held(Key.Pad0 + 7));
    }

    /// <summary>
    /// The worn stick of a pad that lay forgotten steered the view of Varrow's battles without end, and players with keys could send nobody.
    /// </summary>
    [Fact]
    public void A_stick_counts_once_it_has_moved_since_its_pad_was_connected()
    {
        foreach (var restsAt in (ReadOnlySpan<float>)[.4f, -1])
        {
            var used = PlugIn(restsAt: restsAt);
            var pad = SDL_OpenJoystick(used);
            foreach (var (position, counts) in (ReadOnlySpan<(float, bool)>)
                [(restsAt, false), (restsAt * .92f, false), (restsAt, false), (0, false), (restsAt, true)])
            {
                SDL_SetJoystickVirtualAxis(pad, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, (short)(position * short.MaxValue));
                Studio.Window.Step();
                Studio.Window.Step();
                Assert.Equal(counts, Input.Input.Axis("Ulmar Move X") != 0);
            }
            SDL_CloseJoystick(pad);
            SDL_DetachVirtualJoystick(used);
            Studio.Window.Step();
        }
    }

    /// <summary>A slow machine lost abilities and steps through menus, though no button of the pad.</summary>
    [Fact]
    public void A_push_of_the_D_pad_between_two_frames_counts_for_one()
    {
        var used = PlugIn();
        Studio.Window.Step();
        var pad = SDL_OpenJoystick(used);
        foreach (var isDown in (ReadOnlySpan<bool>)[true, false])
        {
            SDL_SetJoystickVirtualButton(pad, (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT, isDown);
            SDL_UpdateJoysticks();
        }
        Studio.Window.Step();
        Assert.Equal((-1, 0), (Input.Input.Axis("Ulmar DPad X"), Input.Input.Axis("Ulmar DPad Y")));
        Studio.Window.Step();
        Assert.Equal(0, Input.Input.Axis("Ulmar DPad X"));
        SDL_CloseJoystick(pad);
        SDL_DetachVirtualJoystick(used);
    }

    /// <summary>A hoard's card that says A was taken by B on pads where these have changed places, and A took another card.</summary>
    [Theory]
    [InlineData(0x045e, 0x028e, 0, 1, 2, 3)]
    [InlineData(0x054c, 0x0ce6, 0, 1, 2, 3)]
    [InlineData(0x057e, 0x2009, 1, 0, 3, 2)]
    public void Buttons_count_by_the_letters_on_the_pad(int vendor, int product, int south, int east, int west, int north)
    {
        var used = PlugIn((ushort)vendor, (ushort)product);
        Studio.Window.Step();
        var pad = SDL_OpenJoystick(used);
        int[] expected = [south, east, west, north];
        foreach (var isDown in (ReadOnlySpan<bool>)[true, false])
            for (var place = 0; place < expected.Length; place++)
            {
                SDL_SetJoystickVirtualButton(pad, place, isDown);
                SDL_UpdateJoysticks();
                Studio.Window.Step();
                Assert.Equal(isDown, Input.Input.Held(Key.Pad0 + expected[place]));
            }
        SDL_CloseJoystick(pad);
        SDL_DetachVirtualJoystick(used);
    }

    /// <summary>The card that said X was taken for the cross's by players whose pads have signs, and they got another one.</summary>
    [Fact]
    public void Buttons_are_called_what_is_printed_on_the_pad_that_was_used_last()
    {
        const string Letters = "ABXY", Signs = "✕○□△";
        SDL_JoystickID signed = PlugIn(0x054c, 0x0ce6), lettered = default;
        Expect(Signs);
        lettered = PlugIn(0x045e, 0x028e);
        Expect(Signs);
        SDL_Joystick* first = SDL_OpenJoystick(signed), second = SDL_OpenJoystick(lettered);
        SDL_SetJoystickVirtualButton(second, 0, true);
        Expect(Letters);
        SDL_SetJoystickVirtualAxis(first, 0, short.MaxValue / 3);
        Expect(Letters);
        SDL_SetJoystickVirtualAxis(first, 0, short.MinValue);
        Expect(Signs);
        SDL_CloseJoystick(first);
        SDL_DetachVirtualJoystick(signed);
        Expect(Letters);
        SDL_CloseJoystick(second);
        SDL_DetachVirtualJoystick(lettered);

        static void Expect(string names)
        {
            // What a pad does in one frame arrives in the next.
            Studio.Window.Step();
            Studio.Window.Step();
            Assert.Equal(names, KeyCaps.OnPad);
        }
    }

    private static void Push(SDL_Event message) => SDL_PushEvent(&message);

    private static SDL_JoystickID PlugIn(ushort vendor = 0, ushort product = 0, float restsAt = 0)
    {
        SDL_VirtualJoystickDesc pad = new()
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc), type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            vendor_id = vendor, product_id = product,
            naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT, nbuttons = (ushort)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_COUNT,
        };
        var added = SDL_AttachVirtualJoystick(&pad);
        // Real pads report where their sticks are as soon as they are connected, but SDL's virtual ones only after a change.
        var opened = SDL_OpenJoystick(added);
        SDL_SetJoystickVirtualAxis(opened, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, (short)(restsAt * short.MaxValue));
        SDL_CloseJoystick(opened);
        return added;
    }
}
