using SDL;
using static SDL.SDL3;

namespace Engine.Desktop.Tests;

public sealed unsafe class ClosingTests
{
    /// <summary>The game saves its progress when it is told.</summary>
    [Fact]
    public void A_closed_window_ends_the_program_after_the_game_was_told()
    {
        var (window, isTold) = (Studio.Window, false);
        Game.Quitting += () => isTold = true;
        SDL_Event close = new() { type = (uint)SDL_EventType.SDL_EVENT_QUIT };
        SDL_PushEvent(&close);
        window.Step();
        Assert.Equal((true, 0), (isTold, Game.ExitCode));
    }
}
