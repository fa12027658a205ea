using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Audio;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// The sound output. On a computer without one the game plays in silence. The window library follows the player's choice of another
/// device; when the system's sound service restarts, the device has to be opened again.
/// </summary>
public sealed unsafe class SoundDevice : IDisposable
{
    /// <summary>Milliseconds that the system gets to reroute the sound by itself.</summary>
    private const long Patience = 2000;

    private static float[] room = new float[4096];
    private static long askedAt;

    private readonly DesktopWindow window;
    private SDL_AudioStream* stream;
    private SDL_AudioDeviceID gone;
    private long checkedAt;

    public SoundDevice(DesktopWindow window)
    {
        this.window = window;
        // About 43 ms, twice the usual: on a busy machine, and while a scene is built, sound is computed less evenly.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048"u8);
        Open();
        if (stream == null)
        {
            Log.Warning($"There is no sound: {Obstacle}.");
            return;
        }
        // While the system's sound service restarts, another driver would take the loudspeakers away from it.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        window.Event += Take;
        window.BeforeFrame += Follow;
    }

    /// <summary>
    /// Says why there is no sound. If none of the system's sound libraries is installed, the error names only the last one tried, which
    /// is the rarest, so all of them are named instead.
    /// </summary>
    private static string Obstacle =>
        SDL_GetError() is { } error && !error.StartsWith("Failed loading lib", StringComparison.Ordinal) ? error
        : "neither PipeWire nor PulseAudio nor ALSA is installed; Debian calls the last libasound2";

    /// <summary>Whether the device has to be opened again. A removed device still has a name as long as a stream plays on it.</summary>
    private bool IsLost => stream == null || gone != 0 && SDL_GetAudioDeviceName(gone) != null
        || Environment.TickCount64 - Volatile.Read(ref askedAt) > Patience;

    public void Dispose()
    {
        window.Event -= Take;
        window.BeforeFrame -= Follow;
        Close();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint user, SDL_AudioStream* output, int bytes, int total)
    {
        Volatile.Write(ref askedAt, Environment.TickCount64);
        var count = bytes / sizeof(float) & ~1;
        if (count <= 0) return;
        if (room.Length < count) room = new float[count];
        AudioListener.Mixer.Render(room.AsSpan(0, count));
        fixed (float* samples = room) SDL_PutAudioStreamData(output, (nint)samples, count * sizeof(float));
    }

    private void Open()
    {
        SDL_AudioSpec wanted = new() { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = AudioListener.Mixer.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, &Feed, 0);
        AudioListener.Mixer.HasDevice = stream != null;
        if (stream != null) SDL_ResumeAudioStreamDevice(stream);
        askedAt = checkedAt = Environment.TickCount64;
    }

    private void Close()
    {
        AudioListener.Mixer.HasDevice = false;
        if (stream != null) SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        stream = null;
        gone = 0;
    }

    private void Take(SDL_Event message)
    {
        if (message.Type != SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED || message.adevice.recording) return;
        (gone, checkedAt) = (message.adevice.which, Environment.TickCount64);
    }

    private void Follow()
    {
        if (Environment.TickCount64 - checkedAt < Patience) return;
        checkedAt = Environment.TickCount64;
        if (!IsLost) return;
        Close();
        Open();
    }
}
