using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Makes struck things ring. Each partial is a vector that turns and shrinks, computed for several samples at a time.</summary>
public static class Ringing
{
    /// <summary>Natural logarithm of 1/1000: the exponent at which a tone has become 60 dB quieter.</summary>
    internal const float SilenceExponent = -6.9078f;

    /// <summary>Hertz above which partials are left out, since they would come back as lower, false tones.</summary>
    private const float HighestFrequency = 0.47f * Sound.Rate;

    /// <summary>Returns a single blow.</summary>
    /// <param name="lowest">Frequency of the lowest partial, in hertz.</param>
    /// <param name="hardness">Frequency in hertz up to which the blow makes the material ring.</param>
    public static Sound Strike(Dice dice, Material material, float lowest, float hardness, float seconds)
    {
        var sound = new Sound(seconds);
        AddTo(sound, start: 0, material.Piece(dice, lowest, hardness), gain: 1);
        // Soft things take a while to press, and without this filter even a felt boot would start with a click.
        return hardness < 3000 ? sound.LowPass(hardness * 2.5f, 0.6f) : sound;
    }

    /// <summary>
    /// Adds partials like <see cref="AddTo"/>, each with a softer one of nearly the same frequency, so that the two beat against each
    /// other.
    /// </summary>
    /// <param name="ratio">Frequency of each softer partial, relative to its neighbour's.</param>
    public static void Shimmer(Sound sound, int start, Partial[] partials, float ratio, float gain)
    {
        AddTo(sound, start, partials, gain);
        AddTo(sound, start, Array.ConvertAll(partials, partial =>
            partial with { Frequency = partial.Frequency * ratio, Level = partial.Level * 0.6f }), gain);
    }

    /// <summary>Adds ringing partials to a sound, from the given sample on.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void AddTo(Sound sound, int start, ReadOnlySpan<Partial> partials, float gain)
    {
        if (start < 0 || start >= sound.Length) return;
        // Each lane of a vector computes one of several samples in a row.
        Span<float> real = stackalloc float[Vector<float>.Count];
        Span<float> imaginary = stackalloc float[Vector<float>.Count];
        foreach (var partial in partials)
        {
            if (partial.Frequency > HighestFrequency) continue;
            var radians = MathF.Tau * partial.Frequency / Sound.Rate;
            var decay = SilenceExponent / (partial.DecaySeconds * Sound.Rate);
            for (var i = 0; i < real.Length; i++)
            {
                var amplitude = partial.Level * gain * MathF.Exp(decay * i);
                real[i] = amplitude * MathF.Cos(radians * i);
                imaginary[i] = amplitude * MathF.Sin(radians * i);
            }
            var stepDecay = MathF.Exp(decay * real.Length);
            var (stepReal, stepImaginary) = (stepDecay * MathF.Cos(radians * real.Length), stepDecay * MathF.Sin(radians * real.Length));
            var (realLanes, imaginaryLanes) = (new Vector<float>(real), new Vector<float>(imaginary));

            // After 1.2 times its decay a partial is 72 dB quieter, and the rest is inaudible.
            var end = Math.Min(sound.Length, start + (int)(partial.DecaySeconds * 1.2f * Sound.Rate));
            var target = MemoryMarshal.Cast<float, Vector<float>>(sound.Samples.AsSpan(start, end - start));
            for (var i = 0; i < target.Length; i++)
            {
                target[i] += imaginaryLanes;
                (realLanes, imaginaryLanes) = (realLanes * stepReal - imaginaryLanes * stepImaginary,
                    realLanes * stepImaginary + imaginaryLanes * stepReal);
            }
        }
    }

    /// <summary>
    /// Sends a sound through a body that resonates in its partials: creaking wood, a drum under brushes. The sound is changed in place.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Sound Through(this Sound sound, ReadOnlySpan<Partial> partials)
    {
        // Each lane of a vector computes one of the partials.
        var lanes = Vector<float>.Count;
        var groups = (partials.Length + lanes - 1) / lanes;
        Span<float> stepReal = stackalloc float[groups * lanes], stepImaginary = stackalloc float[groups * lanes],
            gain = stackalloc float[groups * lanes];
        stepReal.Clear();
        stepImaginary.Clear();
        gain.Clear();
        for (var i = 0; i < partials.Length; i++)
        {
            if (partials[i].Frequency > HighestFrequency) continue;
            var decay = MathF.Exp(SilenceExponent / (partials[i].DecaySeconds * Sound.Rate));
            var radians = MathF.Tau * partials[i].Frequency / Sound.Rate;
            stepReal[i] = decay * MathF.Cos(radians);
            stepImaginary[i] = decay * MathF.Sin(radians);
            // The longer a partial rings, the more of the sound adds up in it. The root makes all equally loud.
            gain[i] = partials[i].Level * MathF.Sqrt(1 - decay * decay);
        }
        Span<Vector<float>> real = stackalloc Vector<float>[groups], imaginary = stackalloc Vector<float>[groups];
        real.Clear();
        imaginary.Clear();
        var stepReals = MemoryMarshal.Cast<float, Vector<float>>(stepReal);
        var stepImaginaries = MemoryMarshal.Cast<float, Vector<float>>(stepImaginary);
        var gains = MemoryMarshal.Cast<float, Vector<float>>(gain);
        var samples = sound.Samples;
        for (var i = 0; i < samples.Length; i++)
        {
            var input = new Vector<float>(samples[i]);
            var sum = Vector<float>.Zero;
            for (var group = 0; group < groups; group++)
            {
                var nextReal = real[group] * stepReals[group] - imaginary[group] * stepImaginaries[group] + input;
                imaginary[group] = real[group] * stepImaginaries[group] + imaginary[group] * stepReals[group];
                real[group] = nextReal;
                sum += imaginary[group] * gains[group];
            }
            samples[i] = Vector.Sum(sum);
        }
        return sound;
    }
}
