using SDL;
using static SDL.SDL3;

namespace Engine.Desktop.Tests;

public sealed unsafe class AnswerTests
{
    /// <summary>While the first scene loaded, desktops said that the game didn't respond, and offered to end it.</summary>
    [Fact]
    public void The_window_hears_the_desktop_while_a_scene_takes_long_to_load()
    {
        SDL_VirtualJoystickDesc kind = new() { version = (uint)sizeof(SDL_VirtualJoystickDesc), nbuttons = 1 };
        Studio.Window.Step();
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_JOYSTICK);
        var plugged = SDL_AttachVirtualJoystick(&kind);
        var pad = SDL_OpenJoystick(plugged);
        // It only counts as pressed once the window has heard what is new.
        SDL_SetJoystickVirtualButton(pad, 0, true);
        var isHeard = false;
        Game.Register("Slow", _ =>
        {
            new SceneObject("Slow").Add<Start>().Begin = static () => Thread.Sleep(1100);
            new SceneObject("Next").Add<Start>().Begin = () => isHeard = SDL_GetJoystickButton(pad, 0);
        });
        Game.Load("Slow");
        Game.Step();
        Game.Step();
        SDL_CloseJoystick(pad);
        SDL_DetachVirtualJoystick(plugged);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_JOYSTICK);
        Assert.True(isHeard);
    }

    private sealed class Start : Component
    {
        public Action? Begin { get; set; }

        protected override void OnStart() => Begin?.Invoke();
    }
}
