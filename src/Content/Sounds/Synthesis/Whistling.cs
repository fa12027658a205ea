using System.Runtime.CompilerServices;
using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Makes the sounds of pursed lips and small birds: nearly a pure tone, enlivened by breath and an unsteady pitch.</summary>
public static class Whistling
{
    /// <summary>Returns a whistle whose pitch, in hertz, and gain change over time.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Sound Call(Dice dice, float seconds, Envelope pitch, Envelope gain, float breath, float overtone = 0.05f)
    {
        var sound = Air.White(dice, seconds).Band(pitch, 9).Scale(breath * 3);
        var samples = sound.Samples;
        float phase = 0, waver = 0, cyclesPerSample = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            if (i % 16 == 0)
            {
                waver += 0.02f * (dice.Around(1) * 0.12f - waver);
                cyclesPerSample = pitch.At(i / (float)Sound.Rate) * (1 + waver) / Sound.Rate;
            }
            phase += cyclesPerSample;
            phase -= MathF.Floor(phase);
            var wave = MathF.Sin(MathF.Tau * phase);
            // The square of a sine is a tone an octave higher.
            samples[i] += wave + overtone * (2 * wave * wave - 1);
        }
        return sound.Shape(gain);
    }
}
