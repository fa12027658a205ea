namespace Engine.Input;

/// <summary>Keys, mouse buttons and the buttons of a pad.</summary>
public enum Key
{
    None, Escape, Return, Tab, Space, Backspace, LeftShift, LeftControl, LeftAlt, Up, Down, Left, Right,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Keypad0, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    MouseLeft, MouseRight, MouseMiddle,

    /// <summary>The first of the keys that only text fields know. The last three of them stand for Ctrl+A, Ctrl+C and Ctrl+X.</summary>
    Home, End, Delete, SelectAll, Copy, Cut,

    /// <summary>The first of twenty pad buttons; the others follow it.</summary>
    Pad0 = 330,

    PadLast = Pad0 + 19,
}
