using System.Runtime.CompilerServices;

namespace Engine.Audio;

/// <summary>Measures loudness as the ear weighs it: K-weighted (ITU-R BS.1770), in LUFS.</summary>
public static class Loudness
{
    /// <summary>Hundredths of a second in the 400 ms that are measured at a time.</summary>
    private const int StepsPerWindow = 40;

    /// <summary>Returns the loudness of the loudest 400 ms. Silence around a short sound counts, so a tap is as quiet as it seems.</summary>
    public static float Momentary(ReadOnlySpan<float> sound, int rate = SoundClip.Rate)
    {
        double loudest = 0, running = 0;
        var steps = StepPowers(sound, rate);
        for (var i = 0; i < steps.Length; i++)
        {
            running += steps[i];
            if (i >= StepsPerWindow) running -= steps[i - StepsPerWindow];
            loudest = Math.Max(loudest, running);
        }
        return ToLufs(loudest / (StepsPerWindow * (rate / 100)));
    }

    /// <summary>Returns the loudness of a weighted mean square, by the formula of BS.1770; silence is some -121.</summary>
    public static float ToLufs(double meanSquare) => (float)(-0.691 + 10 * Math.Log10(meanSquare + 1e-12));

    /// <summary>Returns the weighted energy of each hundredth of a second.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static double[] StepPowers(ReadOnlySpan<float> sound, int rate = SoundClip.Rate)
    {
        var samplesPerStep = rate / 100;
        var steps = new double[(sound.Length + samplesPerStep - 1) / samplesPerStep];
        var shelf = Biquad.EarShelf(rate);
        var highPass = Biquad.EarHighPass(rate);
        for (var step = 0; step < steps.Length; step++)
        {
            var power = 0.0;
            foreach (var sample in sound[(step * samplesPerStep)..Math.Min((step + 1) * samplesPerStep, sound.Length)])
            {
                var heard = highPass.Next(shelf.Next(sample));
                power += heard * heard;
            }
            steps[step] = power;
        }
        return steps;
    }
}
