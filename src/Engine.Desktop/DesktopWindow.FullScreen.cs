using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

public sealed unsafe partial class DesktopWindow
{
    private bool IsFullScreen => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;

    /// <summary>Whether a key is F11 or Alt+Enter. Those belong to the window whatever the game shows, so the game isn't told of them.</summary>
    private static bool SwitchesFullScreen(SDL_KeyboardEvent pressed) => pressed.key == SDL_Keycode.SDLK_F11
        || pressed.key is SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER && (pressed.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;

    private void SetFullScreen(bool on)
    {
        SDL_SetWindowFullscreen(window, on);
        SDL_SyncWindow(window);
    }
}
