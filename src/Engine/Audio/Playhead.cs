namespace Engine.Audio;

/// <summary>The mixer's own side of a voice: what it plays now, and what it has to fade out without a click.</summary>
internal sealed class Playhead
{
    private MixerChannel now, before;
    private VoiceSettings settings, previousSettings;

    /// <summary>Tells which start of the voice is being played.</summary>
    public int Start { get; private set; } = -1;

    public double Place => now.Place;

    public bool Ended { get; private set; } = true;

    public int Priority => settings.Priority;

    /// <summary>The higher gain of both ears; 0 when the voice can't be heard.</summary>
    public float Gain => MathF.Max(MathF.Max(settings.Left, settings.Right), MathF.Max(now.Left, now.Right));

    public void Follow(SoundClip? clip, int start, double place, VoiceSettings wanted)
    {
        if (start != Start)
        {
            if (!Ended) (before, previousSettings) = (now, settings with { Left = 0, Right = 0 });
            now = new MixerChannel { Clip = clip, Place = place, Left = wanted.Left, Right = wanted.Right };
            (Start, Ended) = (start, clip is null);
        }
        settings = wanted;
    }

    /// <summary>Adds the next stretch to the sum.</summary>
    /// <param name="mono">Work space, with one value for each frame of the stretch.</param>
    public void Mix(Span<float> stereo, Span<float> mono, int rate)
    {
        if (before.Clip is not null)
        {
            before.Lay(previousSettings, stereo, mono, rate);
            before = default;
        }
        if (!Ended) Ended = !now.Lay(settings, stereo, mono, rate);
    }

    /// <summary>Advances without a sound.</summary>
    public void AdvanceSilently(int frames, int rate)
    {
        before = default;
        if (!Ended) Ended = !now.AdvanceSilently(settings, frames, rate);
    }
}
