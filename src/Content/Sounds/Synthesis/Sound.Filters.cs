using System.Runtime.CompilerServices;
using Engine.Audio;

namespace Content.Sounds.Synthesis;

public sealed partial class Sound
{
    private enum Pass { Low, Band, High }

    /// <summary>Keeps the frequencies below a moving cutoff.</summary>
    public Sound LowPass(Envelope cutoff, float sharpness = 0.7f) => Filter(Pass.Low, cutoff, sharpness);

    /// <summary>Keeps the frequencies around a moving centre. A sharpness of 1 is about an octave wide.</summary>
    public Sound Band(Envelope centre, float sharpness = 1) => Filter(Pass.Band, centre, sharpness);

    /// <summary>Keeps the frequencies above a moving cutoff.</summary>
    public Sound HighPass(Envelope cutoff, float sharpness = 0.7f) => Filter(Pass.High, cutoff, sharpness);

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Sound Filter(Pass pass, Envelope cutoff, float sharpness)
    {
        var filter = new StateFilter();
        for (var start = 0; start < Length; start += Step)
        {
            filter.Tune(cutoff.At(start / (float)Rate), sharpness, Rate);
            foreach (ref var sample in Samples.AsSpan(start, Math.Min(Step, Length - start)))
            {
                var low = filter.Next(sample, out var band);
                band *= filter.Damping;
                sample = pass switch { Pass.Low => low, Pass.Band => band, _ => sample - band - low };
            }
        }
        return this;
    }
}
