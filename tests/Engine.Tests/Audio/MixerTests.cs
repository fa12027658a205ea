using System.Numerics;
using Engine.Audio;
using Engine.Numerics;

namespace Engine.Tests.Audio;

public class MixerTests
{
    private const int Rate = 48000;
    private readonly Mixer mixer = new(Rate);

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 0.5)]
    [InlineData(0.5, 2)]
    public void A_voice_lasts_as_long_as_its_pitch_says(float pitch, float seconds)
    {
        var voice = new Voice(mixer) { Clip = Tone(440, 1), Pitch = pitch };
        voice.Play();

        Hear(seconds - 0.02f);
        Assert.True(voice.Playing);
        Hear(0.03f);
        Assert.False(voice.Playing);
    }

    [Fact]
    public void Pitch_raises_the_tone()
    {
        var voice = new Voice(mixer) { Clip = Tone(440, 1), Pitch = 2 };
        voice.Play();

        Assert.InRange(Crossings(Left(Hear(0.4f))) / 0.4f, 870, 890);
    }

    [Fact]
    public void A_finer_clip_sounds_as_high_and_as_long_as_any_other()
    {
        const int pace = 2 * SoundClip.Rate;
        var voice = new Voice(mixer)
        {
            Clip = new("fine", [.. Enumerable.Range(0, pace).Select(i => MathF.Sin(MathF.Tau * 440 * i / pace))], pace),
        };
        voice.Play();

        Assert.InRange(Crossings(Left(Hear(0.4f))) / 0.4f, 430, 450);
        mixer.AdvanceSilently(0.3f);
        Assert.Equal(0.7f, voice.Time, 0.01f);
        voice.Time = 0.9f;
        Hear(0.08f);
        Assert.True(voice.Playing);
        Hear(0.04f);
        Assert.False(voice.Playing);
    }

    [Fact]
    public void A_loop_goes_on_without_a_click_at_its_seam()
    {
        var voice = new Voice(mixer) { Clip = Tone(440, 0.5f), Loop = true, Volume = 0.5f };
        voice.Play();

        var heard = Left(Hear(1.7f));
        var steepest = Enumerable.Range(1, heard.Length - 1).Max(i => MathF.Abs(heard[i] - heard[i - 1]));
        Assert.InRange(steepest, 0, 0.5f * MathF.Tau * 440 / Rate * 1.05f);
        Assert.True(voice.Playing);
    }

    [Fact]
    public void A_recording_gets_all_sound_while_the_loudspeakers_are_silent()
    {
        new Voice(mixer) { Clip = Tone(440, 1), Volume = 0.5f }.Play();
        mixer.IsRecorded = true;
        Assert.All(Hear(0.3f), static sample => Assert.Equal(0, sample));

        var taken = new float[Rate / 2];
        mixer.Record(taken);
        Assert.InRange(taken.Max(), 0.2f, 0.6f);
        Assert.InRange(Crossings(Left(taken)) / 0.25f, 430, 450);
    }

    [Fact]
    public void Stopping_and_restarting_never_clicks()
    {
        var voice = new Voice(mixer) { Clip = Tone(100, 1), Volume = 0.5f };
        voice.Play();
        var heard = new List<float>(Left(Hear(0.1125f)));
        voice.Stop();
        Assert.False(voice.Playing);
        heard.AddRange(Left(Hear(0.05f)));
        voice.Play();
        heard.AddRange(Left(Hear(0.1125f)));
        voice.Play();
        heard.AddRange(Left(Hear(0.05f)));

        Assert.InRange(Enumerable.Range(1, heard.Count - 1).Max(i => MathF.Abs(heard[i] - heard[i - 1])), 0.001f, 0.02f);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 0.01f)]
    public void A_sound_that_begins_in_full_swing_never_clicks(bool loop, float start)
    {
        SoundClip clip = new("swing", [.. Enumerable.Range(0, SoundClip.Rate).Select(static i => MathF.Cos(MathF.Tau * 100 * i / SoundClip.Rate))]);
        new Voice(mixer) { Clip = clip, Loop = loop, Time = start, Volume = 0.5f }.Play();
        float[] heard = [0, .. Left(Hear(0.1f))];

        Assert.InRange(Enumerable.Range(1, heard.Length - 1).Max(i => MathF.Abs(heard[i] - heard[i - 1])), 0.001f, 0.02f);
    }

    [Theory]
    [InlineData(1, 2, 1)]
    [InlineData(1, 20.25, 0.5)]
    [InlineData(1, 40, 0)]
    [InlineData(0.7, 40, 0.3)]
    [InlineData(0, 40, 1)]
    public void Distance_lowers_only_the_spatial_share_of_a_sound(float blend, float distance, float gain)
    {
        var voice = new Voice(mixer)
        {
            Clip = Tone(440, 1), Volume = 0.5f, SpatialBlend = blend, MinDistance = 2.5f, MaxDistance = 38,
                Position = new Vector3(0, 0, distance),
        };
        voice.Play();

        Assert.Equal(0.5f * gain, Left(Hear(0.2f)).Max(), 0.005f);
    }

    [Fact]
    public void A_sound_from_the_right_is_louder_in_the_right_ear()
    {
        mixer.Listener = new Listener(new Vector3(10, 0, 0), -Vector3.UnitZ);
        var voice = new Voice(mixer) { Clip = Tone(440, 1), Volume = 0.5f, SpatialBlend = 0.7f,
            Position = new Vector3(10, 0, -5) };
        voice.Play();

        var heard = Hear(0.2f);
        Assert.True(Right(heard).Max() > 2 * Left(heard).Max());
    }

    [Fact]
    public void A_sound_straight_from_the_side_is_heard_in_that_ear_alone()
    {
        for (var degrees = 0; degrees < 360; degrees++)
        {
            var right = Vector3.Transform(Vector3.UnitX, Rotations.About(Vector3.UnitY, degrees));
            var heard = new Listener(Vector3.Zero, right).Gains(5 * right, blend: 1, minDistance: 5, maxDistance: 10);
            Assert.Equal(0, heard.Left, .01f);
            Assert.Equal(MathF.Sqrt(2), heard.Right, .01f);
        }
    }

    [Fact]
    public void The_filter_takes_what_lies_above_its_cutoff()
    {
        var voice = new Voice(mixer) { Clip = Tone(4000, 1), Volume = 0.5f, IsMuffled = true, Cutoff = 1000 };
        voice.Play();
        Hear(0.1f);
        Assert.InRange(Left(Hear(0.2f)).Max(), 0.01f, 0.05f);

        voice.IsMuffled = false;
        Hear(0.1f);
        Assert.InRange(Left(Hear(0.2f)).Max(), 0.48f, 0.52f);
    }

    [Fact]
    public void A_crowd_of_loud_voices_stays_below_full_scale_and_a_soft_one_is_left_alone()
    {
        var clip = Tone(90, 1);
        for (var i = 0; i < 30; i++) new Voice(mixer) { Clip = clip, Pitch = 1 + 0.03f * i }.Play();
        Assert.InRange(Hear(0.5f).Max(MathF.Abs), 0.8f, 0.89f);

        Hear(2);
        new Voice(mixer) { Clip = clip, Volume = 0.5f }.Play();
        Assert.Equal(0.5f, Hear(0.3f).Max(), 0.005f);
    }

    [Fact]
    public void The_playback_position_can_be_read_and_set_before_and_while_playing()
    {
        var voice = new Voice(mixer) { Clip = Tone(440, 2), Time = 0.5f };
        voice.Play();
        Hear(0.25f);
        Assert.Equal(0.75f, voice.Time, 0.001f);

        voice.Time = 1.8f;
        Assert.Equal(1.8f, voice.Time, 0.001f);
        Hear(0.21f);
        Assert.False(voice.Playing);

        voice.Play();
        Hear(0.1f);
        Assert.Equal(0.1f, voice.Time, 0.001f);
    }

    [Fact]
    public void A_pause_holds_every_voice_in_silence()
    {
        var voice = new Voice(mixer) { Clip = Tone(440, 1) };
        voice.Play();
        Hear(0.2f);
        mixer.Paused = true;
        Hear(0.1f);
        var place = voice.Time;
        Assert.Equal(0, Hear(2).Max());
        Assert.Equal(place, voice.Time);

        mixer.Paused = false;
        Hear(0.1f);
        Assert.Equal(place + 0.1f, voice.Time, 0.001f);
    }

    [Fact]
    public void Voices_end_on_time_without_an_audio_device()
    {
        var voice = new Voice(mixer) { Clip = Tone(440, 1), Pitch = 2 };
        var loop = new Voice(mixer) { Clip = Tone(440, 1), Loop = true };
        voice.Play();
        loop.Play();
        mixer.AdvanceSilently(0.4f);
        Assert.True(voice.Playing);
        Assert.Equal(0.8f, voice.Time, 0.001f);
        mixer.AdvanceSilently(0.2f);
        Assert.False(voice.Playing);
        mixer.AdvanceSilently(1);
        Assert.True(loop.Playing);
        Assert.Equal(0.6f, loop.Time, 0.001f);
    }

    [Fact]
    public void When_too_many_sound_the_least_important_fall_silent_but_go_on()
    {
        var soft = Tone(440, 1, 0.001f);
        var loud = new Voice(mixer) { Clip = Tone(440, 1), Priority = 200 };
        loud.Play();
        var others = Enumerable.Range(0, Mixer.MaxAudibleVoices).Select(_ => new Voice(mixer) { Clip = soft, Priority = 16 }).ToArray();
        foreach (var other in others) other.Play();
        Assert.InRange(Hear(0.5f).Max(), 0, 0.1f);
        Assert.Equal(0.5f, loud.Time, 0.001f);

        others[0].Stop();
        Hear(0.1f);
        Assert.InRange(Hear(0.1f).Max(), 0.8f, 1);
    }

    [Fact]
    public void Playing_takes_nothing_from_the_heap()
    {
        var clip = Tone(440, 0.05f);
        var voices = Enumerable.Range(0, 80).Select(i =>
            new Voice(mixer) { Clip = clip, SpatialBlend = 0.7f, IsMuffled = i % 2 == 0, Priority = i }).ToArray();
        var buffer = new float[960];
        void Run()
        {
            foreach (var voice in voices)
            {
                if (!voice.Playing) voice.Play();
                voice.Position = new Vector3(3, 0, 1);
            }
            mixer.Render(buffer);
        }
        for (var i = 0; i < 50; i++) Run();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 500; i++) Run();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public async Task The_game_may_do_anything_while_the_device_renders()
    {
        SoundClip[] clips = [Tone(300, 0.01f), Tone(500, 0.2f)];
        var voices = Enumerable.Range(0, 400).Select(_ => new Voice(mixer) { Clip = clips[1] }).ToArray();
        // On a busy machine the device may be done before the changes begin, and then hears only this one.
        voices[^1].Play();
        var device = Task.Run(() =>
        {
            var buffer = new float[512];
            var highest = 0f;
            for (var i = 0; i < 1000; i++)
            {
                mixer.Render(buffer);
                highest = MathF.Max(highest, buffer.Max(MathF.Abs));
            }
            return highest;
        });
        for (var i = 0; !device.IsCompleted; i++)
        {
            var voice = voices[i * 7 % voices.Length];
            voice.Clip = clips[i / 3 % 2];
            voice.Loop = i % 5 == 0;
            if (i % 11 == 0) voice.Stop();
            else voice.Play();
            if (i % 13 == 0) voice.Time = 0.005f;
        }
        foreach (var voice in voices) voice.Loop = false;
        Assert.InRange(await device, 0.1f, 0.98f);
        mixer.AdvanceSilently(1);
        Assert.Equal(0, mixer.Playing);
    }

    private static SoundClip Tone(float frequency, float seconds, float volume = 1) => new("tone",
        [.. Enumerable.Range(0, (int)(seconds * SoundClip.Rate))
            .Select(i => volume * MathF.Sin(MathF.Tau * frequency * i / SoundClip.Rate))]);

    /// <summary>Renders sound in the uneven portions in which devices ask for it.</summary>
    private float[] Hear(float seconds)
    {
        var heard = new float[(int)MathF.Round(seconds * Rate) * 2];
        for (var i = 0; i < heard.Length; i += 1022) mixer.Render(heard.AsSpan(i, Math.Min(1022, heard.Length - i)));
        return heard;
    }

    private static float[] Left(float[] stereo) => [.. stereo.Where((_, i) => i % 2 == 0)];

    private static float[] Right(float[] stereo) => [.. stereo.Where((_, i) => i % 2 == 1)];

    private static int Crossings(float[] sound) => Enumerable.Range(1, sound.Length - 1)
        .Count(i => sound[i - 1] < 0 && sound[i] >= 0);
}
