using System.Runtime.CompilerServices;
using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Vocal folds and the tube above them. Men, beasts, birds of prey and horns differ only in measures.</summary>
/// <param name="Length">Length of the tube relative to a man's.</param>
/// <param name="Roughness">0 sings, 0.3 shouts, 1 roars: the folds swing unevenly, and every other beat is weak.</param>
/// <param name="Breath">Air that passes between the folds without making them swing.</param>
/// <param name="Damping">How little the tube rings by itself: 1 for flesh, 6 for the open bell of a horn.</param>
public sealed record VocalTract(float Length = 1, float Roughness = 0.15f, float Breath = 0.15f, float Damping = 1)
{
    /// <summary>Number of samples after which the mouth's shape is set anew.</summary>
    private const int Step = 32;

    /// <summary>Loudness of the air that hisses past the teeth.</summary>
    private const float Hiss = 0.8f;

    /// <summary>Returns the sound of a voice: the folds push air through a row of resonances, which the mouth shapes.</summary>
    /// <param name="effort">0 is silent, 1 as loud as possible. Effort also makes the voice brighter.</param>
    /// <param name="mouth">The vowels in turn, with the seconds at which they are reached.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Sound Call(Dice dice, float seconds, Envelope pitch, Envelope effort, params (float Time, Vowel Vowel)[] mouth)
    {
        var sound = new Sound(seconds);
        var samples = sound.Samples;
        // As many as fit below the highest frequency of a clip.
        Span<Resonance> resonances = stackalloc Resonance[Math.Clamp((int)(10 * Length), 3, 16)];
        foreach (ref var resonance in resonances) resonance = new(dice.Vary(1, 0.04f));

        var folds = new VocalFolds(Roughness);
        float sway = 0, smoothPush = 0, smoothNoise = 0;
        for (var start = 0; start < samples.Length; start += Step)
        {
            var time = start / (float)Sound.Rate;
            var force = Math.Clamp(effort.At(time), 0, 1);
            var nextForce = Math.Clamp(effort.At(time + Step / (float)Sound.Rate), 0, 1);
            // A voice fades with its last breath instead of stopping at once.
            var (loudness, nextLoudness) = (force * MathF.Sqrt(force), nextForce * MathF.Sqrt(nextForce));
            sway += 0.02f * ((0.06f + 0.3f * Roughness) * dice.Bell() - sway);
            var beatsPerSample = pitch.At(time) * (1 + sway) / Sound.Rate;
            var openShare = 0.72f - 0.25f * force;
            var brightness = 1 - MathF.Exp(-MathF.Tau * (600 + 9000 * force * force) / Sound.Rate);
            var air = Breath * (0.5f + 0.5f * (1 - force));
            // Tongue and jaw never rest, and a shout opens the mouth wide.
            var vowel = Shape(mouth, time).Open(force);
            for (var i = 0; i < resonances.Length; i++)
            {
                resonances[i].Wander((i < 4 ? 0.9f : 0.15f) * dice.Bell());
                resonances[i].Tune(this, i switch { 0 => vowel.First, 1 => vowel.Second, 2 => vowel.Third, _ => 500 + 1000 * i });
            }

            var end = Math.Min(start + Step, samples.Length);
            for (var i = start; i < end; i++)
            {
                var level = float.Lerp(loudness, nextLoudness, (i - start) / (float)Step);
                var push = folds.Next(dice, beatsPerSample, openShare, out var flow);
                var noise = dice.Around(1);
                smoothNoise += 0.55f * (noise - smoothNoise);
                smoothPush += brightness * (push - smoothPush);
                var value = (smoothPush + air * (noise - 0.6f * smoothNoise) * (0.25f + flow)) * level;
                foreach (ref var resonance in resonances) value = resonance.Pass(value);
                // Air that hisses past the teeth doesn't ring in the mouth.
                samples[i] = value + Hiss * air * (noise - smoothNoise) * (0.25f + flow) * level;
            }
        }
        return sound;
    }

    /// <summary>Returns the vowel at a time, between the two next to it.</summary>
    private static Vowel Shape((float Time, Vowel Vowel)[] mouth, float time)
    {
        if (time <= mouth[0].Time) return mouth[0].Vowel;
        for (var i = 1; i < mouth.Length; i++)
            if (time < mouth[i].Time)
                return Vowel.Between(mouth[i - 1].Vowel, mouth[i].Vowel,
                    (time - mouth[i - 1].Time) / (mouth[i].Time - mouth[i - 1].Time));
        return mouth[^1].Vowel;
    }

    /// <summary>One of the frequencies at which the tube rings: a filter that depends on its two previous outputs.</summary>
    private struct Resonance
    {
        /// <summary>Factor by which this voice's frequency lies beside the usual one.</summary>
        private readonly float ownShift;

        /// <summary>The same factor at this moment, and how far tongue and jaw have wandered.</summary>
        private float shift, wander;
        private float gain, feedback1, feedback2, output1, output2;

        public Resonance(float ownShift) => this.ownShift = shift = ownShift;

        public void Wander(float push)
        {
            wander += 0.03f * (push - wander);
            shift += 0.03f * (ownShift * (1 + wander) - shift);
        }

        /// <param name="usualFrequency">The frequency in a man's mouth that has this shape.</param>
        public void Tune(VocalTract tract, float usualFrequency)
        {
            var frequency = MathF.Min(0.46f * Sound.Rate, shift / tract.Length * usualFrequency);
            var bandwidth = tract.Damping * (105 + 0.05f * frequency + 40 * tract.Roughness);
            var shrink = MathF.Exp(-MathF.PI * bandwidth / Sound.Rate);
            feedback1 = 2 * shrink * MathF.Cos(MathF.Tau * frequency / Sound.Rate);
            feedback2 = -shrink * shrink;
            gain = 1 - feedback1 - feedback2;
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public float Pass(float value)
        {
            value = gain * value + feedback1 * output1 + feedback2 * output2;
            output2 = output1;
            output1 = value;
            return value;
        }
    }
}
