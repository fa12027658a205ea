using Engine.Audio;

namespace Battlefield.Hearing;

/// <summary>
/// A loop that stands for a crowd and swells with it. It plays twice, half a round apart, once for each ear: so it lies around
/// the player, and single blows stay in front of it.
/// </summary>
/// <param name="level">How loud the fullest crowd is, in LUFS.</param>
/// <param name="full">From this weight on a crowd is no louder.</param>
/// <param name="drift">How much faster one copy runs and the other slower, so that they never repeat each other.</param>
public sealed class Bed(Mixer mixer, SoundClip loop, float level, float full, float drift)
{
    /// <summary>Seconds in which it follows the crowd: slower than any blow.</summary>
    private const float Slowness = 0.4f;

    /// <summary>Ten times as many men are 10 dB louder in the open; 7 dB keep small and far fights audible.</summary>
    private const float Growth = 0.36f;

    private readonly Voice left = Make(mixer, loop, 1 + drift), right = Make(mixer, loop, 1 - drift);
    // One ear hears one copy, and both together are as loud as one in both.
    private readonly float top = MathF.Pow(10, (level - loop.Loudness) / 20) / MathF.Sqrt(2);
    private float gain;

    public void Follow(Crowd crowd, float room, Listener ear, float seconds)
    {
        gain += (MathF.Pow(MathF.Min(crowd.Weight / full, 1), Growth) - gain) * (1 - MathF.Exp(-seconds / Slowness));
        Follow(left, -1, 0);
        Follow(right, 1, 0.5f);

        void Follow(Voice voice, float side, float start)
        {
            voice.Volume = top * gain * room;
            // Air takes the heights: the farther, the duller.
            if (crowd.Weight > 0) voice.Cutoff = 14000 / (1 + crowd.Distance / 14);
            voice.Position = ear.Position + side * ear.Right;
            if (gain < 0.01f)
            {
                if (voice.Playing) voice.Stop();
            }
            else if (!voice.Playing)
            {
                voice.Time = start * loop.Length;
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
        LowPass = true,
    };
}
