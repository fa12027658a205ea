using Engine.Audio;

namespace Battlefield.Audio;

/// <summary>
/// A loop that stands for a crowd and grows louder with it. It plays twice, half a round apart, once for each ear, so that it surrounds
/// the player while single blows stay in front of him.
/// </summary>
/// <param name="level">Loudness of the largest crowd, in LUFS.</param>
/// <param name="full">Weight above which a crowd is no louder.</param>
/// <param name="drift">Share by which one copy runs faster and the other slower, so that they never repeat each other.</param>
public sealed class CrowdLoop(Mixer mixer, SoundClip loop, float level, float full, float drift)
{
    /// <summary>Seconds in which the loudness follows the crowd, slower than any blow.</summary>
    private const float FadeSeconds = 0.4f;

    /// <summary>
    /// Exponent of the loudness. In reality, ten times as many people are 10 dB louder; 7 dB keep small and distant fights audible.
    /// </summary>
    private const float Growth = 0.36f;

    /// <summary>Highest frequency in hertz of a crowd near by, and metres at which half of that is left.</summary>
    private const float NearCutoff = 14000, HalfCutoffDistance = 14;

    private readonly Voice left = Make(mixer, loop, 1 + drift), right = Make(mixer, loop, 1 - drift);
    // Each ear hears one copy. Together they are as loud as a single one in both ears.
    private readonly float maxVolume = MathF.Pow(10, (level - loop.Loudness) / 20) / MathF.Sqrt(2);
    private float gain;

    public void Follow(CrowdLoudness crowd, float fightVolume, Listener ear, float seconds)
    {
        gain += (MathF.Pow(MathF.Min(crowd.Weight / full, 1), Growth) - gain) * (1 - MathF.Exp(-seconds / FadeSeconds));
        Follow(left, -1, 0);
        Follow(right, 1, 0.5f);

        void Follow(Voice voice, float side, float startShare)
        {
            voice.Volume = maxVolume * gain * fightVolume;
            // Air takes away high frequencies, so a distant crowd sounds duller.
            if (crowd.Weight > 0) voice.Cutoff = NearCutoff / (1 + crowd.Distance / HalfCutoffDistance);
            voice.Position = ear.Position + side * ear.Right;
            if (gain < 0.01f)
            {
                if (voice.Playing) voice.Stop();
            }
            else if (!voice.Playing)
            {
                voice.Time = startShare * loop.Length;
                voice.Play();
            }
        }
    }

    public void Stop()
    {
        left.Stop();
        right.Stop();
    }

    private static Voice Make(Mixer mixer, SoundClip loop, float pitch) => new(mixer)
    {
        Clip = loop, Pitch = pitch, Loop = true, Priority = 40, SpatialBlend = 0.8f, MinDistance = 10, MaxDistance = 20,
        IsMuffled = true,
    };
}
