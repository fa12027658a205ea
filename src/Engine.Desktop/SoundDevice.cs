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
    private const long RerouteMilliseconds = 2000;

    private static float[] buffer = new float[4096];

    /// <summary>When the system last asked for sound, in milliseconds since it started.</summary>
    private static long lastRequestAt;

    private readonly DesktopWindow window;
    private SDL_AudioStream* stream;
    private SDL_AudioDeviceID removedDevice;
    private long checkedAt;

    /// <summary>Whether the sound system was started anew after a loss, so that the next check opens the device.</summary>
    private bool isRestarted;

    private Task opening = Task.CompletedTask;

    public SoundDevice(DesktopWindow window)
    {
        this.window = window;
        // About 43 ms, twice the usual: on a busy machine, and while a scene is built, sound is computed less evenly.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048"u8);
        // New versions of PipeWire would be asked first, but fetch all of it at once: sounds come 40 ms later, and steps limp. Through
        // PulseAudio's interface, which PipeWire has as well, they don't.
        if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pulseaudio"u8);
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)
            || SDL_ResetHint(SDL_HINT_AUDIO_DRIVER) && SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) Connect();
        if (stream == null)
        {
            Log.Warning($"There is no sound: {Obstacle}.");
            // An output that is plugged in later can be used. One that refuses now would refuse every time.
            if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) == 0 || HasOutput) return;
        }
        // While the system's sound service restarts, another driver would take the loudspeakers away from it.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        window.Event += HandleEvent;
        window.BeforeFrame += CheckDevice;
    }

    /// <summary>
    /// Says why there is no sound. If none of the system's sound libraries is installed, the error names only the last one tried, which
    /// is the rarest, so all of them are named instead.
    /// </summary>
    private static string Obstacle =>
        SDL_GetError() is { } error && !error.StartsWith("Failed loading lib", StringComparison.Ordinal) ? error
        : "neither PipeWire nor PulseAudio nor ALSA is installed; Debian calls the last libasound2";

    private static bool HasOutput
    {
        get
        {
            using var outputs = SDL_GetAudioPlaybackDevices();
            return outputs is { Count: > 0 };
        }
    }

    /// <summary>Whether the system no longer asks for sound.</summary>
    private static bool IsStalled => Environment.TickCount64 - Volatile.Read(ref lastRequestAt) > RerouteMilliseconds;

    /// <summary>
    /// Whether the device has to be opened again. A removed device still has a name as long as a stream plays on it. Only PipeWire
    /// doesn't report the removal.
    /// </summary>
    private bool IsLost => stream == null
        ? SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) == 0 || HasOutput
        : removedDevice != 0 && SDL_GetAudioDeviceName(removedDevice) != null || IsStalled && SDL_GetCurrentAudioDriver() == "pipewire";

    public void Dispose()
    {
        window.Event -= HandleEvent;
        window.BeforeFrame -= CheckDevice;
        // Closing a device that doesn't answer could keep the program from ending.
        if (opening.IsCompleted && (stream == null || !IsStalled)) Close();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint user, SDL_AudioStream* output, int bytes, int total)
    {
        Volatile.Write(ref lastRequestAt, Environment.TickCount64);
        // An even number, since left and right belong together.
        var count = bytes / sizeof(float) & ~1;
        if (count <= 0) return;
        if (buffer.Length < count) buffer = new float[count];
        AudioListener.Mixer.Render(buffer.AsSpan(0, count));
        fixed (float* samples = buffer) SDL_PutAudioStreamData(output, (nint)samples, count * sizeof(float));
    }

    private void Connect()
    {
        SDL_AudioSpec wanted = new() { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = AudioListener.Mixer.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, &Feed, 0);
        Volatile.Write(ref lastRequestAt, Environment.TickCount64);
        AudioListener.Mixer.HasDevice = stream != null;
        if (stream != null) SDL_ResumeAudioStreamDevice(stream);
    }

    private void Close()
    {
        AudioListener.Mixer.HasDevice = false;
        if (stream != null) SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        stream = null;
        removedDevice = 0;
    }

    private void HandleEvent(SDL_Event message)
    {
        if (message.Type != SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED || message.adevice.recording) return;
        (removedDevice, checkedAt) = (message.adevice.which, Environment.TickCount64);
    }

    private void CheckDevice()
    {
        if (!opening.IsCompleted || Environment.TickCount64 - checkedAt < RerouteMilliseconds) return;
        checkedAt = Environment.TickCount64;
        if (!IsLost) return;
        // A sound service that has just started can keep its clients waiting for half a minute. So it gets time to finish, and the game
        // goes on meanwhile.
        if (isRestarted) opening = Task.Run(Connect);
        else Close();
        isRestarted = !isRestarted && SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
