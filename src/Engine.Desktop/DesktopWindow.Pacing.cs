using System.Diagnostics;
using Engine.Graphics;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

public sealed unsafe partial class DesktopWindow
{
    /// <summary>Most frames a second where the screen doesn't tell its refresh rate, and while the window is hidden.</summary>
    private const float DefaultFrameRate = 240, HiddenFrameRate = 60;

    /// <summary>Lowest refresh rate that is believed. Some virtual machines report 1, which only stands for the usual rate.</summary>
    private const float MinRefreshRate = 20;

    private int sync = -1;
    private long due;

    /// <summary>
    /// Most frames a second, 0 for no limit. Vertical sync alone isn't enough: a driver can be told to ignore it, and nothing waits for
    /// a minimised window. Thousands of frames would only make the machine hot.
    /// </summary>
    private float MaxFrameRate => Screen.FrameRate > 0 ? Screen.FrameRate
        : offscreen || Screen.VerticalSync <= 0 ? 0
        : (SDL_GetWindowFlags(window) & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN)) != 0 ? HiddenFrameRate
        : Screen.RefreshRate > 0 ? 2 * Screen.RefreshRate : DefaultFrameRate;

    private void UpdateFrameRate()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        Screen.RefreshRate = mode != null && mode->refresh_rate >= MinRefreshRate ? mode->refresh_rate : 0;
    }

    /// <summary>Shows the finished picture, and waits for the screen if vertical sync is on.</summary>
    private void Present()
    {
        if (offscreen)
        {
            Gl.Flush();
            return;
        }
        if (sync != Screen.VerticalSync) SDL_GL_SetSwapInterval(sync = Screen.VerticalSync);
        SDL_GL_SwapWindow(window);
    }

    /// <summary>Waits until the next frame is due. After a late frame the beat starts anew instead of catching up.</summary>
    private void WaitForTurn()
    {
        if (MaxFrameRate is not (> 0 and var most) || Clock.FixedFrameSeconds > 0) return;
        var now = Stopwatch.GetTimestamp();
        due = Math.Max(due + (long)(Stopwatch.Frequency / most), now);
        var left = Left(now);
        if (left <= 0) return;
        device.Show();
        left = Left(Stopwatch.GetTimestamp());
        if (left > 0) SDL_DelayPrecise((ulong)left);
    }

    /// <summary>Nanoseconds until the next frame is due.</summary>
    private long Left(long now) => (due - now) * 1_000_000_000L / Stopwatch.Frequency;
}
