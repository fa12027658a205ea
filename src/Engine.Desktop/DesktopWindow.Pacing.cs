using System.Diagnostics;
using Engine.Graphics;
using static SDL.SDL3;

namespace Engine.Desktop;

public sealed unsafe partial class DesktopWindow
{
    private int sync = -1;
    private long due;

    /// <summary>Shows the finished picture, and waits for the screen if that is wanted.</summary>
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

    /// <summary>Frames keep an even beat; who is late starts a new one instead of hurrying after the old.</summary>
    private void WaitForTurn()
    {
        if (Screen.FrameRate <= 0 || Clock.FixedFrame > 0) return;
        var now = Stopwatch.GetTimestamp();
        due = Math.Max(due + Stopwatch.Frequency / Screen.FrameRate, now);
        var left = Left(now);
        if (left <= 0) return;
        device.Show();
        left = Left(Stopwatch.GetTimestamp());
        if (left > 0) SDL_DelayPrecise((ulong)left);
    }

    /// <summary>Nanoseconds until the next frame is due.</summary>
    private long Left(long now) => (due - now) * 1_000_000_000L / Stopwatch.Frequency;
}
