namespace Engine.Audio;

/// <summary>A sound: one channel of samples from -1 to 1.</summary>
public sealed class SoundClip(string name, float[] samples, int rate = SoundClip.StandardRate)
{
    public const int StandardRate = 44100;

    public string Name { get; } = name;

    public int Rate { get; } = rate;

    public float Seconds => (float)samples.Length / Rate;

    internal float[] Samples => samples;
}
