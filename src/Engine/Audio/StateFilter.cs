using System.Runtime.CompilerServices;

namespace Engine.Audio;

/// <summary>A state-variable filter of 12 dB an octave: it stays calm while its cutoff moves.</summary>
public struct StateFilter
{
    /// <summary>What the filter remembers of earlier samples.</summary>
    private float first, second;

    /// <summary>Factors that <see cref="Tune"/> computes from the cutoff and the sharpness.</summary>
    private float a1, a2, a3;

    /// <summary>1 / the sharpness. The band multiplied by it peaks at the same height for every sharpness.</summary>
    public float Damping { get; private set; }

    /// <param name="sharpness">0.7 is flat up to the cutoff, higher values ring there.</param>
    public void Tune(float frequency, float sharpness, int rate)
    {
        Damping = 1 / sharpness;
        // The cutoff, adjusted so that the digital filter has it exactly at the given frequency.
        var g = MathF.Tan(MathF.PI * Math.Clamp(frequency, 10, 0.45f * rate) / rate);
        a1 = 1 / (1 + g * (g + Damping));
        a2 = g * a1;
        a3 = g * a2;
    }

    /// <summary>Filters one sample. Returns what lies below the cutoff; <paramref name="band"/> is what lies around it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float Next(float input, out float band)
    {
        var rest = input - second;
        band = a1 * first + a2 * rest;
        var low = second + a2 * first + a3 * rest;
        first = 2 * band - first;
        second = 2 * low - second;
        return low;
    }
}
