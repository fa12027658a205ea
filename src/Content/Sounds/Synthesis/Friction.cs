using System.Runtime.CompilerServices;
using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Makes the sounds of things that stick and slip: ropes under strain, hinges, bows on strings, blades in sheaths.</summary>
public static class Friction
{
    /// <summary>Shortest time between two slips, as a share of the usual one.</summary>
    private const float ShortestWait = 0.2f;

    /// <summary>Share of a click's level that is left one sample later.</summary>
    private const float ClickDecay = 0.72f;

    /// <summary>Samples after which a click has faded so far that the rest is left out.</summary>
    private const int ClickSamples = 60;

    /// <summary>Returns the clicks of a thing that sticks and slips again and again.</summary>
    /// <param name="rate">Slips a second: 20 creak, 200 groan, 400 sing.</param>
    /// <param name="unrest">How irregular the slips are: 0 for a bowed string, 0.5 for a dry hinge.</param>
    /// <param name="force">Loudness of the clicks over time.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Sound Slips(Dice dice, float seconds, Envelope rate, float unrest, Envelope force)
    {
        var sound = new Sound(seconds);
        var samples = sound.Samples;
        var time = 0f;
        while (time < seconds)
        {
            var wait = MathF.Max(ShortestWait, 1 + unrest * dice.Bell()) / rate.At(time);
            // The longer a thing has stuck, the harder it jumps.
            var strength = force.At(time) * (1 - unrest * 0.7f * dice.Next()) * MathF.Sqrt(wait * rate.At(time));
            // A slip between two samples is divided between them, since fast slips would sound out of tune otherwise.
            var position = time * Sound.Rate;
            var firstSample = (int)position;
            var level = strength * (1 - (position - firstSample));
            var nextLevel = strength * (position - firstSample);
            for (var i = firstSample; i < samples.Length && i < firstSample + ClickSamples; i++)
            {
                samples[i] += level * (1 + 0.5f * dice.Around(1));
                level = level * ClickDecay + nextLevel;
                nextLevel = 0;
            }
            time += wait;
        }
        return sound;
    }

    /// <summary>Returns the hiss of steel drawn along leather or wood.</summary>
    /// <param name="pitch">Middle of the hiss in hertz. It rises as more of a blade is free.</param>
    public static Sound Scrape(Dice dice, float seconds, Envelope pitch, Envelope force)
    {
        var grit = Envelope.Unsteady(dice, 0.5f, 60, seconds);
        return Air.White(dice, seconds).Band(pitch, 1.1f).Shape(force * grit);
    }
}
