using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Reads the languages that the player chose for the whole computer.</summary>
public static unsafe class SystemLanguages
{
    /// <summary>Returns language codes, most preferred first; English when the computer doesn't say.</summary>
    public static IReadOnlyList<string> Read()
    {
        int count;
        SDL.SDL_Locale** locales;
        try
        {
            locales = SDL_GetPreferredLocales(&count);
        }
        catch (DllNotFoundException)
        {
            // A missing library is reported when a window is opened; a game without a window goes on.
            return ["en"];
        }
        List<string> languages = [];
        for (var i = 0; locales != null && i < count; i++)
            if (Marshal.PtrToStringUTF8((nint)locales[i]->language) is { Length: 2 or 3 } code && !languages.Contains(code)) languages.Add(code);
        SDL_free(locales);
        return languages.Count > 0 ? languages : ["en"];
    }
}
