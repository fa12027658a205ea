using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Makes struck things ring. Each partial is a vector that turns and shrinks, computed for several samples at a time.</summary>
public static class Ringing
{
    /// <summary>Returns a single blow.</summary>
    public static Sound Strike(Dice dice, Material material, float lowest, float hardness, float seconds)
    {
        var sound = new Sound(seconds);
        AddTo(sound, 0, material.Piece(dice, lowest, hardness), 1);
        // Soft things take a while to press, and without this filter even a felt boot would start with a click.
        return hardness < 3000 ? sound.LowPass(hardness * 2.5f, 0.6f) : sound;
    }

    /// <summary>
    /// Adds partials like <see cref="AddTo"/>, each with a softer one of nearly the same frequency, so that the two beat against each
    /// other.
    /// </summary>
    public static void Shimmer(Sound sound, int start, Partial[] partials, float apart, float gain)
    {
        AddTo(sound, start, partials, gain);
        AddTo(sound, start, Array.ConvertAll(partials, partial =>
            partial with { Frequency = partial.Frequency * apart, Level = partial.Level * 0.6f }), gain);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void AddTo(Sound sound, int start, ReadOnlySpan<Partial> partials, float gain)
    {
        if (start < 0 || start >= sound.Length) return;
        Span<float> real = stackalloc float[Vector<float>.Count];
        Span<float> imaginary = stackalloc float[Vector<float>.Count];
        foreach (var partial in partials)
        {
            if (partial.Frequency > 0.47f * Sound.Rate) continue;
            var turn = MathF.Tau * partial.Frequency / Sound.Rate;
            var shrink = -6.9078f / (partial.DecaySeconds * Sound.Rate);
            for (var i = 0; i < real.Length; i++)
            {
                var size = partial.Level * gain * MathF.Exp(shrink * i);
                real[i] = size * MathF.Cos(turn * i);
                imaginary[i] = size * MathF.Sin(turn * i);
            }
            var wholeShrink = MathF.Exp(shrink * real.Length);
            var (across, up) = (wholeShrink * MathF.Cos(turn * real.Length), wholeShrink * MathF.Sin(turn * real.Length));
            var (x, y) = (new Vector<float>(real), new Vector<float>(imaginary));

            // 1.2 falls are 72 dB, and the rest is inaudible.
            var end = Math.Min(sound.Length, start + (int)(partial.DecaySeconds * 1.2f * Sound.Rate));
            var target = MemoryMarshal.Cast<float, Vector<float>>(sound.Samples.AsSpan(start, end - start));
            for (var i = 0; i < target.Length; i++)
            {
                target[i] += y;
                (x, y) = (x * across - y * up, x * up + y * across);
            }
        }
    }

    /// <summary>Sends a sound through a body that resonates in its partials: creaking wood, a drum under brushes.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Sound Through(this Sound source, ReadOnlySpan<Partial> partials)
    {
        var lanes = Vector<float>.Count;
        var groups = (partials.Length + lanes - 1) / lanes;
        Span<float> across = stackalloc float[groups * lanes], up = stackalloc float[groups * lanes],
            level = stackalloc float[groups * lanes];
        across.Clear();
        up.Clear();
        level.Clear();
        for (var i = 0; i < partials.Length; i++)
        {
            if (partials[i].Frequency > 0.47f * Sound.Rate) continue;
            var shrink = MathF.Exp(-6.9078f / (partials[i].DecaySeconds * Sound.Rate));
            var turn = MathF.Tau * partials[i].Frequency / Sound.Rate;
            across[i] = shrink * MathF.Cos(turn);
            up[i] = shrink * MathF.Sin(turn);
            level[i] = partials[i].Level * MathF.Sqrt(1 - shrink * shrink);
        }
        Span<Vector<float>> x = stackalloc Vector<float>[groups], y = stackalloc Vector<float>[groups];
        x.Clear();
        y.Clear();
        var acrosses = MemoryMarshal.Cast<float, Vector<float>>(across);
        var ups = MemoryMarshal.Cast<float, Vector<float>>(up);
        var levels = MemoryMarshal.Cast<float, Vector<float>>(level);
        var samples = source.Samples;
        for (var i = 0; i < samples.Length; i++)
        {
            var push = new Vector<float>(samples[i]);
            var sum = Vector<float>.Zero;
            for (var group = 0; group < groups; group++)
            {
                var turned = x[group] * acrosses[group] - y[group] * ups[group] + push;
                y[group] = x[group] * ups[group] + y[group] * acrosses[group];
                x[group] = turned;
                sum += y[group] * levels[group];
            }
            samples[i] = Vector.Sum(sum);
        }
        return source;
    }
}
