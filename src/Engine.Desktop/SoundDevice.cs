using Engine.Audio;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>The loudspeakers.</summary>
public sealed unsafe class SoundDevice : IDisposable
{
    private const int Rate = 44100;

    private readonly SDL_AudioStream* stream;
    private readonly SDL_AudioStreamCallbackDelegate feed;
    private float[] room = new float[4096];

    /// <summary>A computer without sound plays the game in silence.</summary>
    public SoundDevice()
    {
        feed = (_, output, more, _) => Feed(output, more);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            Log.Warning($"There is no sound: {SDL_GetError()}.");
            return;
        }
        SDL_AudioSpec wanted = new() { format = SDL_AUDIO_F32, channels = 2, freq = Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, Pointer(feed), 0);
        if (stream == null) Log.Warning($"There is no sound: {SDL_GetError()}.");
        else SDL_ResumeAudioStreamDevice(stream);
    }

    [System.Runtime.InteropServices.UnmanagedFunctionPointer(System.Runtime.InteropServices.CallingConvention.Cdecl)]
    private delegate void SDL_AudioStreamCallbackDelegate(nint user, SDL_AudioStream* output, int more, int total);

    public void Dispose()
    {
        if (stream != null) SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    private static delegate* unmanaged[Cdecl]<nint, SDL_AudioStream*, int, int, void> Pointer(SDL_AudioStreamCallbackDelegate method) =>
        (delegate* unmanaged[Cdecl]<nint, SDL_AudioStream*, int, int, void>)
        System.Runtime.InteropServices.Marshal.GetFunctionPointerForDelegate(method);

    private void Feed(SDL_AudioStream* output, int bytes)
    {
        var count = bytes / sizeof(float) / 2 * 2;
        if (count <= 0) return;
        if (room.Length < count) room = new float[count];
        Mixer.Mix(room.AsSpan(0, count), Rate);
        fixed (float* samples = room) SDL_PutAudioStreamData(output, (nint)samples, count * sizeof(float));
    }
}
