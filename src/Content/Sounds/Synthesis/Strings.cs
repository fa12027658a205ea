using System.Runtime.CompilerServices;
using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Plucked strings: a burst that runs round and round a loop and loses its edge on the way.</summary>
public static class Strings
{
    /// <param name="softness">0 keeps wire bright, 1 makes gut dull.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Sound Pluck(Dice dice, float frequency, float fall, float softness, float seconds)
    {
        var sound = new Sound(seconds);
        var samples = sound.Samples;
        var damping = 0.5f * softness;
        // The averaging below delays by its own share of a sample.
        var period = Sound.Rate / frequency - damping;
        var whole = (int)period;
        var tune = period - whole;
        var keep = MathF.Exp(-6.9078f / (fall * frequency));
        var cord = new float[whole + 2];
        float smooth = 0, mean = 0;
        for (var i = 0; i < cord.Length; i++)
        {
            smooth += (1 - 0.6f * softness) * (dice.Around(1) - smooth);
            cord[i] = smooth;
            mean += smooth / cord.Length;
        }
        for (var i = 0; i < cord.Length; i++) cord[i] -= mean;
        var at = 0;
        var last = 0f;
        for (var i = 0; i < samples.Length; i++)
        {
            var next = at + 1 == cord.Length ? 0 : at + 1;
            var after = next + 1 == cord.Length ? 0 : next + 1;
            var value = float.Lerp(cord[after], cord[next], tune);
            samples[i] = value;
            cord[at] = keep * ((1 - damping) * value + damping * last);
            last = value;
            at = next;
        }
        return sound;
    }
}
