using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>
/// The one loop under everything: wind on the ridge, and from far below what a village is heard by, day and night.
/// </summary>
public static class Valley
{
    public static Sound Quiet(Dice dice)
    {
        var wind = Outdoors.Wind(dice);
        var loop = new Sound(2 * wind.Seconds);
        loop.Mix(wind.Samples, 0, 1);
        loop.Mix(wind.Samples, wind.Length, 1);
        foreach (var (at, force) in (ReadOnlySpan<(float, float)>)[(3.1f, 0.14f), (4.4f, 0.09f), (13.6f, 0.12f), (21.2f, 0.15f),
            (22.1f, 0.08f), (31.5f, 0.11f)])
            loop.AddAround(Goat(dice), force, at);
        return loop.AddAround(Outdoors.Raven(dice), 0.34f, 9.6f).AddAround(Dog(dice), 0.3f, 15.6f)
            .AddAround(Dog(dice), 0.2f, 33.2f);
    }

    /// <summary>A goat shakes its head: a small bell of beaten iron.</summary>
    private static Sound Goat(Dice dice)
    {
        var sound = new Sound(1.4f);
        var bell = (Material.Iron with { LongestFall = 0.6f, Quality = 700, Crowd = 0 }).Piece(dice, dice.Vary(980, 0.1f), 5000);
        for (float at = 0; at < 0.8f; at += dice.Between(0.11f, 0.3f))
            Ringing.Into(sound, (int)(at * Sound.Rate), bell, dice.Between(0.3f, 1));
        return sound.Low(3600).Valley(dice, 0.4f);
    }

    private static Sound Dog(Dice dice)
    {
        var sound = new Sound(2.4f);
        float at = 0;
        for (var bark = 0; bark < 4; bark++, at += dice.Between(0.32f, 0.6f))
        {
            var pitch = dice.Vary(430, 0.08f);
            var call = new Throat(0.78f, 0.6f, 0.5f).Call(dice, 0.17f,
                Course.Glide((0, pitch * 0.8f), (0.04f, pitch * 1.25f), (0.17f, pitch * 0.6f)),
                Course.Line((0, 0), (0.02f, 1), (0.09f, 0.8f), (0.17f, 0)), (0, Vowel.U), (0.04f, Vowel.A), (0.17f, Vowel.O));
            sound.Add(call, dice.Between(0.6f, 1), at);
        }
        return sound.Low(1900).Valley(dice, 0.7f);
    }
}
