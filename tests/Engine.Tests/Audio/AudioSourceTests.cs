using Engine.Audio;

namespace Engine.Tests.Audio;

public sealed class AudioSourceTests : IDisposable
{
    private readonly SceneObject ear = new("ear");
    private readonly SceneObject bell = new("bell");

    public AudioSourceTests()
    {
        Clock.FixedFrameSeconds = .1f;
        ear.Add<AudioListener>();
    }

    public void Dispose()
    {
        Clock.Scale = 1;
        ear.DestroyNow();
        if (bell != null) bell.DestroyNow();
    }

    [Fact]
    public void Without_a_device_a_sound_still_ends_on_time_even_while_the_game_stands_still()
    {
        Clock.Scale = 0;
        var source = bell.Add<AudioSource>();
        source.Clip = new("ring", new float[SoundClip.Rate / 4]);
        source.Play();
        Game.Step();
        Game.Step();
        Assert.True(source.IsPlaying);
        Game.Step();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void Sounds_of_moving_things_are_silent_while_the_game_is_paused()
    {
        var source = bell.Add<AudioSource>();
        (source.Clip, source.Loop, source.PausesWithTime) = (new("whirr", [.. Enumerable.Repeat(.5f, SoundClip.Rate)]), true, true);
        source.Play();
        foreach (var scale in (ReadOnlySpan<float>)[1, 0, .05f])
        {
            Clock.Scale = scale;
            Assert.Equal(scale > 0, IsHeard());
        }

        // A player who leaves a paused run sets time going again in the scene's last frame. Its sounds would flare up for a moment.
        Clock.Scale = 0;
        Game.Post(static () => Clock.Scale = 1);
        Assert.False(IsHeard());

        static bool IsHeard()
        {
            Game.Step();
            var heard = new float[AudioListener.Mixer.Rate / 10];
            AudioListener.Mixer.Record(heard);
            return MathF.Abs(heard[^1]) > .01f;
        }
    }

    [Fact]
    public void A_sound_ends_with_its_object()
    {
        var source = bell.Add<AudioSource>();
        (source.Clip, source.Loop) = (new("hum", new float[SoundClip.Rate]), true);
        source.Play();
        Assert.Equal(1, AudioListener.Mixer.Playing);
        bell.DestroyNow();
        Assert.Equal(0, AudioListener.Mixer.Playing);
    }
}
