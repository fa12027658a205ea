using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Background loops of the valley, such as wind, birds and fire, and of stones on the move. All of them close without a seam.</summary>
public static class Outdoors
{
    public static Sound Wind(Dice dice)
    {
        const float length = 18;
        var gust = Envelope.Unsteady(dice, 0.45f, 0.3f, length);
        var slow = Envelope.Unsteady(dice, 0.35f, 0.2f, length);
        var ridge = Loop(dice, length, air => air.Band(new(time => 190 + 130 * gust.At(time)), 0.8f).LowPass(1800).Shape(gust));
        var slope = Loop(dice, length, air => air.Band(new(time => 430 + 260 * slow.At(time)), 2.2f)
            .LowPass(2600).Shape(slow * slow));
        var grass = Loop(dice, length, air => air.Band(new(time => 2300 + 900 * gust.At(time)), 0.7f)
            .Shape(gust * gust * Envelope.Unsteady(dice, 0.3f, 3, length)));
        // A crack in a tower whistles when the gusts are strong.
        var crack = Loop(dice, length, air => air.Band(new(time => 560 + 170 * gust.At(time)), 14).Shape(gust * gust * gust));
        return new Sound(length).Add(ridge, 0.85f).Add(slope, 0.24f).Add(grass, 0.1f).Add(crack, 0.09f);
    }

    /// <summary>Late autumn: a distant raven, a few tits in the scrub, now and then a wolf beyond the ridge, and long silences.</summary>
    public static Sound Birds(Dice dice)
    {
        var loop = new Sound(41);
        foreach (var time in (ReadOnlySpan<float>)[1.2f, 9.7f, 19.1f, 35.6f])
            loop.AddLooped(Tit(dice), dice.Between(0.35f, 0.7f), time + dice.Next());
        foreach (var time in (ReadOnlySpan<float>)[5.1f, 22.8f])
            loop.AddLooped(Raven(dice), dice.Between(0.6f, 1), time + dice.Next());
        foreach (var time in (ReadOnlySpan<float>)[12.8f, 16.4f, 39.5f])
            loop.AddLooped(Bunting(dice), dice.Between(0.25f, 0.45f), time);
        return loop.AddLooped(Wolf(dice, 1), peak: 0.5f, startSeconds: 27.6f).AddLooped(Wolf(dice, 1.19f), 0.3f, 30.2f);
    }

    public static Sound Fire(Dice dice)
    {
        const float length = 8;
        var loop = new Sound(length)
            .Add(Loop(dice, length, air => air.Band(130, 0.6f).Shape(Envelope.Unsteady(dice, 0.45f, 5, length))), 0.12f)
            .Add(Loop(dice, length, air => air.Band(420, 0.5f).Shape(Envelope.Unsteady(dice, 0.6f, 9, length))), 0.045f)
            .Add(Loop(dice, length, air => air.HighPass(2600).Shape(Envelope.Unsteady(dice, 0.6f, 6, length))), 0.07f);
        // Sap boils in bursts, so a pop seldom comes alone.
        for (var burst = 0; burst < 52; burst++)
        {
            var time = length * dice.Next();
            var count = 1 + (int)(9 * dice.Next() * dice.Next());
            for (var i = 0; i < count; i++)
            {
                var pop = Ringing.Strike(dice, Material.Wood with { Quality = 5 }, dice.Between(1100, 5200), hardness: 14000, seconds: 0.03f);
                loop.AddLooped(pop, 0.06f + 0.94f * MathF.Pow(dice.Next(), 4), time);
                time += dice.Between(0.004f, 0.06f);
            }
        }
        return loop;
    }

    /// <summary>Fire under pressure, from a throat or along the ground: an uneven roar.</summary>
    public static Sound Blaze(Dice dice)
    {
        const float length = 3;
        var surge = Envelope.Unsteady(dice, 0.3f, 4, length);
        var loop = new Sound(length)
            .Add(Loop(dice, length, air => air.Band(110, 0.7f).Shape(surge * Envelope.Unsteady(dice, 0.4f, 11, length))), 0.7f)
            .Add(Loop(dice, length, air => air.Band(new(time => 380 + 160 * surge.At(time)), 0.6f)
                .Shape(surge * Envelope.Unsteady(dice, 0.5f, 23, length))), 0.6f)
            .Add(Loop(dice, length, air => air.Band(1700, 0.5f).Shape(surge * Envelope.Unsteady(dice, 0.7f, 38, length))), 0.25f);
        for (var i = 0; i < 60; i++)
            loop.AddLooped(Ringing.Strike(dice, Material.Wood with { Quality = 5 }, dice.Between(900, 4600), 14000, 0.03f),
                0.05f + 0.3f * MathF.Pow(dice.Next(), 3), length * dice.Next());
        return loop;
    }

    /// <summary>Flames shoot up at once: a thump of air, a rush that sinks, and sparks.</summary>
    public static Sound FireBurst(Dice dice) => new Sound(1.1f)
        .Add(BodyImpacts.Thump(dice, dice.Vary(74, 0.15f), 0.4f), 0.8f)
        .Add(Air.White(dice, 1).Band(Envelope.Slide(dice.Vary(1500, 0.2f), 260, 0.5f), 0.5f)
            .Shape(Envelope.Hit(0.03f, 1) * Envelope.Unsteady(dice, 0.45f, 20, 1)), 0.9f)
        .Add(Air.White(dice, 0.9f).LowPass(170, 0.9f).Shape(Envelope.Hit(0.05f, 0.9f)), 0.5f)
        .Add(Grains.Pour(dice, seconds: 0.7f, count: 34, Envelope.Hit(0.05f, 0.9f), Material.Wood, (1300, 4200), hardness: 12000), peak: 0.25f,
            startSeconds: 0.06f)
        .Near(dice, 0.1f);

    /// <summary>A millstone rolls that is not quite round.</summary>
    public static Sound Rolling(Dice dice)
    {
        const float length = 4;
        const int turns = 6;
        var limp = new Envelope(time => 0.55f + 0.45f * MathF.Pow(0.5f + 0.5f * MathF.Sin(MathF.Tau * turns * time / length), 2));
        var loop = new Sound(length)
            .Add(Loop(dice, length, air => air.LowPass(130, 1).Shape(limp * Envelope.Unsteady(dice, 0.2f, 9, length))), 0.9f)
            .Add(Loop(dice, length, air => air.Band(420, 0.8f)
                .Shape(limp * limp * Envelope.Unsteady(dice, 0.4f, 17, length))), 0.35f);
        for (var i = 0; i < 420; i++)
        {
            var time = length * dice.Next();
            var grit = Ringing.Strike(dice, Material.Stone, dice.Between(500, 3600), 6000, 0.05f);
            loop.AddLooped(grit, (0.05f + 0.4f * MathF.Pow(dice.Next(), 3)) * limp.At(time), time);
        }
        for (var i = 0; i < turns; i++)
            loop.AddLooped(Ringing.Strike(dice, Material.Stone with { Quality = 12 }, dice.Between(120, 190), 900, 0.2f),
                dice.Between(0.3f, 0.6f), (i + 0.25f) * length / turns);
        return loop;
    }

    /// <summary>A boulder flies overhead: a broad rush that throbs as it tumbles.</summary>
    public static Sound Flight(Dice dice)
    {
        const float length = 2.5f;
        const int tumbles = 11;
        // A rough stone shows another side at every turn, so the throbs differ.
        var sides = Envelope.Unsteady(dice, 0.4f, 4, length);
        var throb = new Envelope(time => 0.62f + 0.34f * sides.At(time) * MathF.Sin(MathF.Tau * tumbles * time / length));
        return new Sound(length)
            .Add(Loop(dice, length, air => air.Band(new(time => 150 + 60 * throb.At(time)), 1.3f).Shape(throb)), 0.9f)
            .Add(Loop(dice, length, air => air.Band(new(time => 480 + 160 * throb.At(time)), 1.6f).Shape(throb * throb)), 0.45f)
            .Add(Loop(dice, length, air => air.Band(1900, 0.6f).Shape(throb * Envelope.Unsteady(dice, 0.3f, 11, length))), 0.12f);
    }

    /// <summary>
    /// Returns noise that repeats without a seam. The same noise runs through its filters twice, and the second round is kept, which
    /// begins as it ends.
    /// </summary>
    public static Sound Loop(Dice dice, float length, Func<Sound, Sound> shape)
    {
        const float warmUp = 0.5f;
        var once = Air.White(dice, length);
        var lead = (int)(warmUp * Sound.Rate);
        var round = new Sound(length + warmUp);
        round.Mix(once.Samples.AsSpan(once.Length - lead), start: 0, gain: 1);
        round.Mix(once.Samples, lead, 1);
        var samples = shape(round).Samples.AsSpan();
        var loop = new Sound(length);
        loop.Mix(samples[lead..once.Length], lead, 1);
        loop.Mix(samples[once.Length..], 0, 1);
        return loop;
    }

    private static Sound Tit(Dice dice)
    {
        var call = new Sound(1.6f);
        var pitch = dice.Between(3900, 4700);
        for (var i = 0; i < 5; i++)
        {
            var high = Whistling.Call(dice, seconds: 0.09f, Envelope.Line((0, pitch * 1.1f), (0.09f, pitch * 1.02f)),
                Envelope.Swell(0.03f, 0.09f, 0.7f), breath: 0.1f);
            var low = Whistling.Call(dice, 0.1f, Envelope.Line((0, pitch * 0.8f), (0.1f, pitch * 0.76f)),
                Envelope.Swell(0.03f, 0.1f, 0.7f), 0.1f);
            call.Add(high, dice.Between(0.7f, 1), i * 0.24f).Add(low, dice.Between(0.6f, 0.9f), i * 0.24f + 0.11f);
        }
        return call.Valley(dice, 0.3f);
    }

    private static Sound Bunting(Dice dice)
    {
        var call = new Sound(1.2f);
        for (var i = 0; i < 3; i++)
        {
            var pitch = dice.Between(5200, 6400);
            call.Add(Whistling.Call(dice, 0.16f, Envelope.Line((0, pitch), (0.05f, pitch * 1.12f), (0.16f, pitch * 0.86f)),
                Envelope.Swell(0.05f, 0.16f, 0.8f), 0.1f), dice.Between(0.5f, 1), i * 0.27f);
        }
        return call.Valley(dice, 0.25f);
    }

    public static Sound Raven(Dice dice)
    {
        var call = new Sound(3);
        for (var i = 0; i < 3; i++)
        {
            var length = dice.Between(0.26f, 0.34f);
            var pitch = dice.Vary(330, 0.06f);
            var caw = new VocalTract(Length: 0.46f, Roughness: 0.75f, Breath: 0.5f).Call(dice, length,
                Envelope.Line((0, pitch), (0.06f, pitch * 1.12f), (length, pitch * 0.8f)),
                Envelope.Line((0, 0), (0.03f, 1), (length * 0.7f, 0.85f), (length, 0)), (0, Vowel.O),
                (0.08f, Vowel.A), (length, Vowel.Uh));
            call.Add(caw, dice.Between(0.7f, 1), i * 0.55f);
        }
        return call.HighPass(900).LowPass(3600).Valley(dice, 0.55f);
    }

    /// <summary>A wolf howls: one long breath that climbs, holds and sinks, heard from across the valley.</summary>
    private static Sound Wolf(Dice dice, float pitch)
    {
        const float length = 3.4f;
        var line = Envelope.Glide((0, 250), (0.35f, 390), (0.6f, 470), (2.3f, 445), (2.9f, 380), (length, 260));
        var breath = Envelope.Line((0, 0), (0.4f, 0.45f), (0.9f, 0.6f), (2.2f, 0.5f), (length, 0));
        return new VocalTract(0.95f, 0.02f, 0.12f, 2.5f)
            .Call(dice, length, line * pitch * Envelope.Unsteady(dice, 0.008f, 5, length), breath, (0, Vowel.U), (0.8f, Vowel.O),
                (2.6f, Vowel.O), (length, Vowel.U))
            .LowPass(1500).Valley(dice, 0.7f);
    }
}
