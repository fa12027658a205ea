using Engine.Audio;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop.Tests;

public sealed unsafe class SoundDeviceTests
{
    private static SDL_AudioDeviceID Device
    {
        get
        {
            using var devices = SDL_GetAudioPlaybackDevices();
            return devices![0];
        }
    }

    /// <summary>
    /// When the system's sound service restarts, the device is gone and no other one is announced. If this fails, the game stays
    /// silent.
    /// </summary>
    [Fact]
    public void Sound_is_played_and_opened_again_when_its_device_is_lost()
    {
        using SoundDevice sound = new(Studio.Window);
        Assert.True(Plays());
        var lost = Device;
        SDL_Event gone = new() { adevice = { type = SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED, which = lost } };
        SDL_PushEvent(&gone);
        for (var until = Environment.TickCount64 + 60_000; !IsRestored() && Environment.TickCount64 < until; Thread.Sleep(10)) Studio.Window.Step();
        Assert.True(IsRestored() && Plays());

        bool IsRestored() => AudioListener.Mixer.HasDevice && Device != lost;

        // No frame passes meanwhile, so only the device can advance the voice.
        static bool Plays()
        {
            Voice voice = new(AudioListener.Mixer) { Clip = new("tick", new float[SoundClip.Rate / 20]) };
            voice.Play();
            return SpinWait.SpinUntil(() => !voice.Playing, 30_000);
        }
    }
}
