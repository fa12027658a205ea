using System.Numerics;

namespace Engine.Graphics;

/// <summary>The picture that the player looks at, in pixels. (0, 0) is the lower left.</summary>
public static class Screen
{
    public static int Width { get; internal set; } = 1920;

    public static int Height { get; internal set; } = 1080;

    public static Vector2 Size => new(Width, Height);

    /// <summary>Whether the screen is higher than wide, as a telephone is held.</summary>
    public static bool IsPortrait => Height > Width;

    /// <summary>The area that no notch or rounded corner covers: left, low, width, height.</summary>
    public static Vector4 SafeArea { get; internal set; } = new(0, 0, 1920, 1080);

    /// <summary>Name of the graphics device, as its driver gives it; empty without graphics.</summary>
    public static string Device { get; internal set; } = "";

    /// <summary>Pixels an inch, 0 when unknown.</summary>
    public static float Dpi { get; internal set; }

    /// <summary>Pictures a second that the screen shows, 0 when unknown.</summary>
    public static float RefreshRate { get; internal set; }

    /// <summary>Whether the window has the keyboard. Set by the window or by a program that plays; true without either.</summary>
    public static bool HasFocus { get; set; } = true;

    /// <summary>Changes the size; set by the window.</summary>
    internal static Action<int, int>? ResizeHandler { get; set; }

    /// <summary>Asks for another size. Without a window it changes at once.</summary>
    public static void Resize(int width, int height)
    {
        if (ResizeHandler is { } ask) ask(width, height);
        else (Width, Height, SafeArea) = (width, height, new(0, 0, width, height));
    }

    /// <summary>Whether frames are drawn. A program that needs only some of them can switch it off for the others.</summary>
    public static bool IsDrawn { get; set; } = true;

    /// <summary>Most frames a second; -1 leaves it to the screen.</summary>
    public static int FrameRate { get; set; } = -1;

    /// <summary>Refreshes of the screen that each frame waits for; 0 doesn't wait.</summary>
    public static int VerticalSync { get; set; } = 1;
}
