using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Audio;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>The loudspeakers. On a computer without any the game plays in silence.</summary>
public sealed unsafe class SoundDevice : IDisposable
{
    private static float[] room = new float[4096];

    private readonly SDL_AudioStream* stream;

    public SoundDevice()
    {
        SDL_AudioSpec wanted = new() { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = AudioListener.Mixer.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, &Feed, 0);
        AudioListener.Mixer.HasDevice = stream != null;
        if (stream != null) SDL_ResumeAudioStreamDevice(stream);
        else Log.Warning($"There is no sound: {Obstacle}.");
    }

    /// <summary>Without any of the system's sound libraries, the error is about the rarest: the last one tried.</summary>
    private static string Obstacle =>
        SDL_GetError() is { } error && !error.StartsWith("Failed loading lib", StringComparison.Ordinal) ? error
        : "neither PipeWire nor PulseAudio nor ALSA is installed; Debian calls the last libasound2";

    public void Dispose()
    {
        AudioListener.Mixer.HasDevice = false;
        if (stream != null) SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint user, SDL_AudioStream* output, int bytes, int total)
    {
        var count = bytes / sizeof(float) & ~1;
        if (count <= 0) return;
        if (room.Length < count) room = new float[count];
        AudioListener.Mixer.Render(room.AsSpan(0, count));
        fixed (float* samples = room) SDL_PutAudioStreamData(output, (nint)samples, count * sizeof(float));
    }
}
