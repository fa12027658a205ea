using System.Runtime.CompilerServices;

namespace Content.Sounds.Synthesis;

public sealed partial class Sound
{
    private enum Pass { Low, Band, High }

    /// <summary>Keeps what lies below a moving cutoff.</summary>
    public Sound Low(Course cutoff, float sharpness = 0.7f) => Filter(Pass.Low, cutoff, sharpness);

    /// <summary>Keeps what lies around a moving centre; a sharpness of 1 is about an octave wide.</summary>
    public Sound Band(Course centre, float sharpness = 1) => Filter(Pass.Band, centre, sharpness);

    /// <summary>Keeps what lies above a moving cutoff.</summary>
    public Sound High(Course cutoff, float sharpness = 0.7f) => Filter(Pass.High, cutoff, sharpness);

    /// <summary>A state-variable filter: it stays calm while its cutoff moves.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Sound Filter(Pass pass, Course cutoff, float sharpness)
    {
        var damping = 1 / sharpness;
        float first = 0, second = 0;
        for (var start = 0; start < Length; start += Step)
        {
            var frequency = Math.Clamp(cutoff.At(start / (float)Rate), 10, 0.45f * Rate);
            var g = MathF.Tan(MathF.PI * frequency / Rate);
            var a1 = 1 / (1 + g * (g + damping));
            var a2 = g * a1;
            var a3 = g * a2;
            var end = Math.Min(start + Step, Length);
            for (var i = start; i < end; i++)
            {
                var input = Samples[i];
                var rest = input - second;
                var band = a1 * first + a2 * rest;
                var low = second + a2 * first + a3 * rest;
                first = 2 * band - first;
                second = 2 * low - second;
                Samples[i] = pass switch { Pass.Low => low, Pass.Band => band * damping, _ => input - damping * band - low };
            }
        }
        return this;
    }
}
