namespace Engine.Audio;

/// <summary>The game's present settings for a voice.</summary>
/// <param name="Cutoff">In hertz; 0 leaves the sound as it is.</param>
internal readonly record struct VoiceSettings(float Pitch, bool Loop, float Left, float Right, float Cutoff, int Priority)
{
    /// <summary>Returns how many samples of the clip one frame takes.</summary>
    public double Step(SoundClip clip, int rate) => MathF.Max(Pitch, 0) * (double)clip.SampleRate / rate;
}
