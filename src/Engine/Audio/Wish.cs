namespace Engine.Audio;

/// <summary>How the game wants a voice to sound from now on.</summary>
/// <param name="Cutoff">In hertz; 0 leaves the sound as it is.</param>
internal readonly record struct Wish(float Pitch, bool Loop, float Left, float Right, float Cutoff, int Priority)
{
    /// <summary>Samples of the clip for each frame.</summary>
    public double Step(SoundClip clip, int rate) => MathF.Max(Pitch, 0) * (double)clip.Pace / rate;
}
