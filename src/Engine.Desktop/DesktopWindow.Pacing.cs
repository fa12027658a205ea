using System.Diagnostics;
using Engine.Graphics;
using static SDL.SDL3;

namespace Engine.Desktop;

public sealed unsafe partial class DesktopWindow
{
    private int sync = -1;
    private long due;

    /// <summary>Shows the finished frame and waits as long as the screen or the wanted frame rate asks for.</summary>
    private void Present()
    {
        if (offscreen) Gl.Flush();
        else
        {
            if (sync != Screen.VerticalSync) SDL_GL_SetSwapInterval(sync = Screen.VerticalSync);
            SDL_GL_SwapWindow(window);
        }
        if (Screen.FrameRate > 0 && Clock.FixedFrame <= 0) WaitForTurn();
    }

    /// <summary>Frames keep an even beat; who is late starts a new one instead of hurrying after the old.</summary>
    private void WaitForTurn()
    {
        var now = Stopwatch.GetTimestamp();
        due = Math.Max(due + Stopwatch.Frequency / Screen.FrameRate, now);
        var left = (due - now) * 1_000_000_000L / Stopwatch.Frequency;
        if (left > 0) SDL_DelayPrecise((ulong)left);
    }
}
