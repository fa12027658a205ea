using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>
/// Background loops of the strategy game: by day wind on the ridge and the animals of a village far below, at night hardly anything.
/// </summary>
public static class Valley
{
    public static Sound Quiet(Dice dice)
    {
        var wind = Outdoors.Wind(dice);
        var loop = new Sound(2 * wind.Seconds);
        loop.Mix(wind.Samples, start: 0, gain: 1);
        loop.Mix(wind.Samples, wind.Length, 1);
        foreach (var (time, force) in (ReadOnlySpan<(float, float)>)[(3.1f, 0.14f), (4.4f, 0.09f), (13.6f, 0.12f), (21.2f, 0.15f),
            (22.1f, 0.08f), (31.5f, 0.11f)])
            loop.AddLooped(Goat(dice), force, time);
        return loop.AddLooped(Outdoors.Raven(dice), peak: 0.34f, startSeconds: 9.6f).AddLooped(Dog(dice), 0.3f, 15.6f)
            .AddLooped(Dog(dice), 0.2f, 33.2f);
    }

    /// <summary>
    /// A night without wind, so the brook in the gorge is heard. An owl calls, another answers, a dog barks in its sleep; then long
    /// silence.
    /// </summary>
    public static Sound Night(Dice dice)
    {
        const float length = 34;
        var breath = Envelope.Unsteady(dice, 0.4f, 0.16f, length);
        var loop = new Sound(length)
            .Add(Outdoors.Loop(dice, length, air => air.Band(new(time => 130 + 60 * breath.At(time)), 0.8f).LowPass(600).Shape(breath)), 0.5f)
            .Add(Outdoors.Loop(dice, length, air => air.Band(620, 0.6f).Shape(Envelope.Unsteady(dice, 0.25f, 7, length))), 0.1f)
            .Add(Outdoors.Loop(dice, length, air => air.Band(1500, 0.8f).Shape(Envelope.Unsteady(dice, 0.5f, 15, length))), 0.035f);
        foreach (var (time, pitch, force) in (ReadOnlySpan<(float, float, float)>)[(4.2f, 352, 0.2f), (9.1f, 418, 0.11f), (21.7f, 352, 0.16f)])
            loop.AddLooped(Owl(dice, pitch), force, time);
        return loop.AddLooped(Dog(dice).LowPass(900), 0.1f, 27.4f);
    }

    /// <summary>An owl calls three notes, the last of them long.</summary>
    private static Sound Owl(Dice dice, float pitch)
    {
        var call = new Sound(1.9f);
        foreach (var (time, length) in (ReadOnlySpan<(float, float)>)[(0, 0.3f), (0.62f, 0.2f), (0.9f, 0.62f)])
            call.Add(Whistling.Call(dice, length, Envelope.Line((0, pitch * 0.95f), (length * 0.3f, pitch), (length, pitch * 0.9f)),
                Envelope.Swell(length * 0.35f, length, 0.8f), breath: 0.12f, overtone: 0.08f), dice.Between(0.8f, 1), time);
        return call.LowPass(900).Valley(dice, 0.6f);
    }

    /// <summary>A goat shakes its head, which rings a small bell of beaten iron.</summary>
    private static Sound Goat(Dice dice)
    {
        var sound = new Sound(1.4f);
        var bell = (Material.Iron with { MaxRingSeconds = 0.6f, Quality = 700, ExtraPartials = 0 }).Piece(dice, dice.Vary(980, 0.1f), 5000);
        for (float time = 0; time < 0.8f; time += dice.Between(0.11f, 0.3f))
            Ringing.AddTo(sound, (int)(time * Sound.Rate), bell, dice.Between(0.3f, 1));
        return sound.LowPass(3600).Valley(dice, 0.4f);
    }

    private static Sound Dog(Dice dice)
    {
        var sound = new Sound(2.4f);
        float time = 0;
        for (var bark = 0; bark < 4; bark++, time += dice.Between(0.32f, 0.6f))
        {
            var pitch = dice.Vary(430, 0.08f);
            var call = new VocalTract(Length: 0.78f, Roughness: 0.6f, Breath: 0.5f).Call(dice, 0.17f,
                Envelope.Glide((0, pitch * 0.8f), (0.04f, pitch * 1.25f), (0.17f, pitch * 0.6f)),
                Envelope.Line((0, 0), (0.02f, 1), (0.09f, 0.8f), (0.17f, 0)), (0, Vowel.U), (0.04f, Vowel.A), (0.17f, Vowel.O));
            sound.Add(call, dice.Between(0.6f, 1), time);
        }
        return sound.LowPass(1900).Valley(dice, 0.7f);
    }
}
