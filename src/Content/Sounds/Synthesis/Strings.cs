using System.Runtime.CompilerServices;
using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Makes plucked strings: the kink that the nail made runs round a loop, and loses its edge on the way.</summary>
public static class Strings
{
    /// <param name="fall">Seconds until the string is 60 dB quieter.</param>
    /// <param name="softness">0 is bright like wire, 1 dull like gut.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Sound Pluck(Dice dice, float frequency, float fall, float softness, float seconds)
    {
        var sound = new Sound(seconds);
        var samples = sound.Samples;
        // The wave passes the ends of a short string more often, so it may lose less each time.
        var damping = 0.5f * softness * MathF.Min(1, 100 / frequency);
        // The averaging below delays the wave by part of a sample, and the all-pass filter by the rest without dulling it.
        var period = Sound.Rate / frequency - damping;
        var cord = new float[(int)(period - 0.2f)];
        var fraction = period - cord.Length;
        var allPass = (1 - fraction) / (1 + fraction);
        var keep = MathF.Exp(Ringing.SilenceExponent / (fall * frequency));
        var nailWidth = cord.Length * dice.Between(0.07f, 0.13f);
        float smoothed = 0, mean = 0;
        for (var i = 0; i < cord.Length; i++)
        {
            smoothed += (1 - 0.6f * softness) * ((i < nailWidth ? 1 : 0) + dice.Around(0.12f) - smoothed);
            cord[i] = smoothed;
            mean += smoothed / cord.Length;
        }
        for (var i = 0; i < cord.Length; i++) cord[i] -= mean;
        float previousCord = 0, value = 0;
        for (int i = 0, place = 0; i < samples.Length; i++)
        {
            var previousValue = value;
            value = allPass * (cord[place] - previousValue) + previousCord;
            previousCord = cord[place];
            samples[i] = value;
            cord[place] = keep * ((1 - damping) * value + damping * previousValue);
            if (++place == cord.Length) place = 0;
        }
        return sound;
    }
}
