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

    /// <summary>
    /// Nanoseconds at the end of a wait that are precise. Precise waiting wakes the processor every millisecond, which drains batteries, so
    /// the rest is slept through. A busy system may end that sleep some milliseconds late.
    /// </summary>
    private const long PreciseNanoseconds = 5_000_000;

    /// <summary>Flags of a window that can't be seen. Wayland reports a minimised window only as occluded.</summary>
    private const SDL_WindowFlags Unseen =
        SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_OCCLUDED;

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
            if (Screen.FrameRate > 0) return Screen.FrameRate;
            if (IsHidden) return HiddenFrameRate;
            if (offscreen || Screen.VerticalSync <= 0) return 0;
            // Twice the refresh rate is never in the way of a vertical sync that works.
            return Screen.RefreshRate > 0 ? 2 * Screen.RefreshRate : DefaultFrameRate;
        }
    }

    /// <summary>
    /// Whether the player can't see the window. While a program plays in place of the player, it counts as seen, since that program takes
    /// pictures of it.
    /// </summary>
    private bool IsHidden => (SDL_GetWindowFlags(window) & Unseen) != 0 && !Input.Input.IgnoresDevices;

    private void UpdateFrameRate()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        Screen.RefreshRate = mode != null && mode->refresh_rate >= MinRefreshRate ? mode->refresh_rate : 0;
    }

    /// <summary>
    /// Draws the frame. A hidden window is drawn only until all shaders are compiled, so that the player needn't wait for them when it
    /// returns.
    /// </summary>
    private void Draw()
    {
        if (!IsHidden || !device.IsPrepared) device.DrawFrame();
        // This picture stays until the next scene is built, which may take seconds.
        if (Game.EndsScene) device.Show();
    }

    /// <summary>Shows the finished picture, and waits for the screen if vertical sync is on.</summary>
    private void Present()
    {
        if (offscreen)
        {
            Gl.Flush();
            return;
        }
        // SDL would wait for ever for a desktop that has ended. Without this picture it lets the game quit at the next frame.
        if (DisplayConnection.HasBroken(waylandDisplay)) return;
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
        if (nanoseconds > PreciseNanoseconds)
        {
            SDL_DelayNS((ulong)(nanoseconds - PreciseNanoseconds));
            nanoseconds = NanosecondsLeft(Stopwatch.GetTimestamp());
        }
        if (nanoseconds > 0) SDL_DelayPrecise((ulong)nanoseconds);
    }

    /// <summary>Nanoseconds until the next frame is due.</summary>
    private long NanosecondsLeft(long now) => (nextFrameAt - now) * 1_000_000_000L / Stopwatch.Frequency;
}
