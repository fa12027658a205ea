namespace Engine.Audio;

/// <summary>A finished mono sound, measured once and never changed.</summary>
public sealed class SoundClip
{
    /// <summary>Samples a second, the same for every clip.</summary>
    public const int Rate = 22050;

    private readonly float[] samples;

    /// <param name="samples">Taken over, not copied.</param>
    public SoundClip(string name, float[] samples)
    {
        if (samples.Length == 0) throw new ArgumentException($"The sound \"{name}\" has no samples.", nameof(samples));
        Name = name;
        this.samples = samples;
        Loudness = Audio.Loudness.Momentary(samples);
        foreach (var sample in samples) Peak = MathF.Max(Peak, MathF.Abs(sample));
    }

    public string Name { get; }

    public ReadOnlySpan<float> Samples => samples;

    /// <summary>In seconds at normal pitch.</summary>
    public float Length => samples.Length / (float)Rate;

    /// <summary>The loudest 400 ms as the ear weighs them, in LUFS.</summary>
    public float Loudness { get; }

    /// <summary>The highest sample, 1 being full scale.</summary>
    public float Peak { get; }

    public override string ToString() => Name;
}
