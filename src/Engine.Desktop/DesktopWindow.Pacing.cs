using System.Diagnostics;
using Engine.Graphics;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

public sealed unsafe partial class DesktopWindow
{
    /// <summary>Most frames a second where the screen doesn't tell its refresh rate.</summary>
    private const float DefaultFrameRate = 240;

    /// <summary>Most frames a second while the window is hidden or minimised.</summary>
    private const float HiddenFrameRate = 60;

    /// <summary>
    /// Lowest refresh rate that is believed, in frames a second. Some virtual machines report 1, which only stands for the usual rate.
    /// </summary>
    private const float MinRefreshRate = 20;

    /// <summary>The vertical sync that the window was last given; -1 before the first.</summary>
    private int swapInterval = -1;

    /// <summary>When the next frame is due, in the ticks of <see cref="Stopwatch"/>.</summary>
    private long nextFrameAt;

    /// <summary>
    /// Most frames a second, 0 for no limit. Vertical sync alone isn't enough: a driver can be told to ignore it, and nothing waits for
    /// a minimised window. Thousands of frames would only make the machine hot.
    /// </summary>
    private float MaxFrameRate
    {
        get
        {
            const SDL_WindowFlags Hidden = SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
            if (Screen.FrameRate > 0) return Screen.FrameRate;
            if (offscreen || Screen.VerticalSync <= 0) return 0;
            if ((SDL_GetWindowFlags(window) & Hidden) != 0) return HiddenFrameRate;
            // Twice the refresh rate is never in the way of a vertical sync that works.
            return Screen.RefreshRate > 0 ? 2 * Screen.RefreshRate : DefaultFrameRate;
        }
    }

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
        if (swapInterval != Screen.VerticalSync)
        {
            swapInterval = Screen.VerticalSync;
            SDL_GL_SetSwapInterval(swapInterval);
        }
        SDL_GL_SwapWindow(window);
    }

    /// <summary>Waits until the next frame is due. After a late frame the beat starts anew instead of catching up.</summary>
    private void WaitForTurn()
    {
        if (MaxFrameRate is not (> 0 and var maxRate) || Clock.FixedFrameSeconds > 0) return;
        var now = Stopwatch.GetTimestamp();
        nextFrameAt = Math.Max(nextFrameAt + (long)(Stopwatch.Frequency / maxRate), now);
        var nanoseconds = NanosecondsLeft(now);
        if (nanoseconds <= 0) return;
        device.Show();
        nanoseconds = NanosecondsLeft(Stopwatch.GetTimestamp());
        if (nanoseconds > 0) SDL_DelayPrecise((ulong)nanoseconds);
    }

    /// <summary>Nanoseconds until the next frame is due.</summary>
    private long NanosecondsLeft(long now) => (nextFrameAt - now) * 1_000_000_000L / Stopwatch.Frequency;
}
