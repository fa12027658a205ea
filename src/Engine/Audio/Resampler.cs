using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine.Audio;

/// <summary>Reads a clip at any speed: each value is a weighted sum of the 16 samples around its place.</summary>
internal static class Resampler
{
    /// <summary>Number of samples that make a value.</summary>
    private const int Taps = 16;

    /// <summary>Number of samples that lie before the one at or right before the value's place.</summary>
    private const int TapsBefore = Taps / 2 - 1;

    /// <summary>Places between two samples for which there are weights.</summary>
    private const int Phases = 512;

    private static readonly float[] Weights = MakeWeights();

    /// <summary>
    /// Fills the target from a place in the clip on, and advances the place. Returns how many values came before the clip ended.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static int Read(ReadOnlySpan<float> clip, ref double place, double step, bool loop, Span<float> target)
    {
        Span<float> around = stackalloc float[Taps];
        ref var weights = ref MemoryMarshal.GetArrayDataReference(Weights);
        ref var samples = ref MemoryMarshal.GetReference(clip);
        var at = place;
        for (var i = 0; i < target.Length; i++)
        {
            if (at >= clip.Length)
            {
                if (!loop)
                {
                    place = clip.Length;
                    return i;
                }
                at %= clip.Length;
            }
            var whole = (int)at;
            ref var phase = ref Unsafe.Add(ref weights, (int)((at - whole) * Phases + 0.5) * Taps);
            var first = whole - TapsBefore;
            if (first >= 0 && first + Taps <= clip.Length) target[i] = Sum(ref Unsafe.Add(ref samples, first), ref phase);
            else
            {
                for (var tap = 0; tap < Taps; tap++) around[tap] = At(clip, first + tap, loop);
                target[i] = Sum(ref around[0], ref phase);
            }
            at += step;
        }
        place = at;
        return target.Length;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Sum(ref float samples, ref float weights) => Vector256.Sum(
        Vector256.LoadUnsafe(ref samples) * Vector256.LoadUnsafe(ref weights) +
        Vector256.LoadUnsafe(ref samples, 8) * Vector256.LoadUnsafe(ref weights, 8));

    /// <summary>Returns one sample. Beyond its ends a clip is silent, while a loop goes on.</summary>
    private static float At(ReadOnlySpan<float> clip, int index, bool loop)
    {
        if (loop) return clip[(index % clip.Length + clip.Length) % clip.Length];
        return index >= 0 && index < clip.Length ? clip[index] : 0;
    }

    /// <summary>Computes a windowed sinc for each of the places between two samples, and one more for rounding up to the next sample.</summary>
    private static float[] MakeWeights()
    {
        // Share of the clip's frequencies that is kept. The highest would come back as false tones.
        const double cutoff = 0.94;
        var weights = new float[(Phases + 1) * Taps];
        for (var phase = 0; phase <= Phases; phase++)
        {
            var row = weights.AsSpan(phase * Taps, Taps);
            var sum = 0f;
            for (var tap = 0; tap < Taps; tap++)
            {
                var x = tap - TapsBefore - phase / (double)Phases;
                var sinc = x == 0 ? cutoff : Math.Sin(Math.PI * cutoff * x) / (Math.PI * x);

                // The Blackman window lets the weights end softly.
                var angle = Math.PI * x / (Taps / 2);
                row[tap] = (float)(sinc * (0.42 + 0.5 * Math.Cos(angle) + 0.08 * Math.Cos(2 * angle)));
                sum += row[tap];
            }
            foreach (ref var weight in row) weight /= sum;
        }
        return weights;
    }
}
