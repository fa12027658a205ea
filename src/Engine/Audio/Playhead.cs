namespace Engine.Audio;

/// <summary>The mixer's own side of a voice: what it plays now, and what it has to fade out without a click.</summary>
internal sealed class Playhead
{
    private MixerChannel current, fadingOut;
    private VoiceSettings settings, fadingOutSettings;

    /// <summary>Tells which start of the voice is being played.</summary>
    public int Start { get; private set; } = -1;

    public double Place => current.Position;

    public bool Ended { get; private set; } = true;

    public int Priority => settings.Priority;

    /// <summary>The higher gain of both ears; 0 when the voice can't be heard.</summary>
    public float Gain => MathF.Max(MathF.Max(settings.Left, settings.Right), MathF.Max(current.Left, current.Right));

    public void Follow(SoundClip? clip, int start, double place, VoiceSettings wanted)
    {
        if (start != Start)
        {
            if (!Ended) (fadingOut, fadingOutSettings) = (current, settings with { Left = 0, Right = 0 });
            // Only the beginning of a sound that isn't a loop is silent. Anywhere else it would begin with a click, so it fades in.
            var volume = wanted.Loop || place > 0 ? 0 : 1;
            current = new MixerChannel { Clip = clip, Position = place, Left = volume * wanted.Left, Right = volume * wanted.Right };
            (Start, Ended) = (start, clip is null);
        }
        settings = wanted;
    }

    /// <summary>Adds the next stretch to the sum.</summary>
    /// <param name="mono">Work space, with one value for each frame of the stretch.</param>
    public void Mix(Span<float> stereo, Span<float> mono, int rate)
    {
        if (fadingOut.Clip is not null)
        {
            fadingOut.Mix(fadingOutSettings, stereo, mono, rate);
            fadingOut = default;
        }
        if (!Ended) Ended = !current.Mix(settings, stereo, mono, rate);
    }

    /// <summary>Advances without a sound.</summary>
    public void AdvanceSilently(int frames, int rate)
    {
        fadingOut = default;
        if (!Ended) Ended = !current.AdvanceSilently(settings, frames, rate);
    }
}
