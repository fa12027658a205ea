namespace Engine.Audio;

/// <summary>A finished mono sound, measured once and never changed.</summary>
public sealed class SoundClip
{
    /// <summary>Samples a second of every clip that needn't be finer.</summary>
    public const int Rate = 22050;

    private readonly float[] samples;

    /// <param name="samples">Taken over, not copied.</param>
    /// <param name="sampleRate">Samples a second.</param>
    public SoundClip(string name, float[] samples, int sampleRate = Rate)
    {
        if (samples.Length == 0) throw new ArgumentException($"The sound \"{name}\" has no samples.", nameof(samples));
        Name = name;
        SampleRate = sampleRate;
        this.samples = samples;
        Loudness = Audio.Loudness.Momentary(samples, sampleRate);
        foreach (var sample in samples) Peak = MathF.Max(Peak, MathF.Abs(sample));
    }

    public string Name { get; }

    /// <summary>Samples a second.</summary>
    public int SampleRate { get; }

    public ReadOnlySpan<float> Samples => samples;

    /// <summary>Seconds at normal pitch.</summary>
    public float Length => samples.Length / (float)SampleRate;

    /// <summary>Loudness of the loudest 400 ms as the ear weighs them, in LUFS.</summary>
    public float Loudness { get; }

    /// <summary>The highest absolute sample; 1 is full scale.</summary>
    public float Peak { get; }

    public override string ToString() => Name;
}
