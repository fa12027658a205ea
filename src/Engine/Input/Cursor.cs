namespace Engine.Input;

/// <summary>The mouse pointer. While it is locked, it stays in the window and only its movement counts.</summary>
public static class Cursor
{
    public static bool Locked { get; set; }

    public static bool Visible { get; set; } = true;
}
