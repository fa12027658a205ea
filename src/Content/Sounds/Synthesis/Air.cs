using System.Runtime.CompilerServices;
using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Makes the sounds of moving air: noise, wind, and things that cut through it.</summary>
public static class Air
{
    /// <summary>Returns white noise.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Sound White(Dice dice, float seconds)
    {
        var sound = new Sound(seconds);
        foreach (ref var sample in sound.Samples.AsSpan()) sample = dice.Around(1);
        return sound;
    }

    /// <summary>Returns a short rush of noise around one pitch: skin on skin, a grain of sand, the edge of a blow.</summary>
    /// <param name="centre">Pitch in hertz.</param>
    /// <param name="sharpness">How pure the pitch is; 1 is about an octave wide.</param>
    /// <param name="rise">Seconds until the rush is loudest.</param>
    /// <param name="fall">Seconds in which it then fades.</param>
    public static Sound Puff(Dice dice, float centre, float sharpness, float rise, float fall) =>
        White(dice, rise + fall).Band(centre, sharpness).Shape(Envelope.Hit(rise, fall));

    /// <summary>
    /// Returns the sound of a rod or blade that cuts the air. Eddies leave it at a rate that follows its speed, and grow louder with
    /// the cube of it. The tip therefore sounds highest and loudest, and the end near the hand is hardly heard.
    /// </summary>
    /// <param name="speed">0 at rest, 1 at the fastest.</param>
    /// <param name="pitch">Tone of the tip at full speed, in hertz; thin things sound higher.</param>
    /// <param name="edge">How much hiss lies above the tone.</param>
    public static Sound Cut(Dice dice, float seconds, Envelope speed, float pitch, float edge)
    {
        var sound = new Sound(seconds);
        // The blade is heard in five parts, from its tip to the hand.
        for (var part = 0; part < 5; part++)
        {
            var reach = 1 - 0.14f * part;
            var partPitch = dice.Vary(pitch * reach, 0.05f);
            var flutter = Envelope.Unsteady(dice, 0.22f, 23, seconds * 2);
            var tone = White(dice, seconds)
                .Band(new(time => partPitch * (0.2f + 0.8f * speed.At(time))), 4.5f)
                .Shape(new(time => flutter.At(time) * MathF.Pow(speed.At(time), 3)));
            sound.Add(tone, MathF.Pow(reach, 3));
        }
        var hiss = White(dice, seconds).HighPass(pitch * 1.5f, 0.6f).LowPass(new(time => pitch * (2 + 7 * speed.At(time))), 0.6f)
            .Shape(new(time => MathF.Pow(speed.At(time), 4)));
        return sound.Add(hiss, edge);
    }
}
