using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Many small blows at once: grit, rubble, mail, coins, shards, crackling fire.</summary>
public static class Grains
{
    /// <param name="count">How many pieces strike in all.</param>
    /// <param name="density">Where in time they fall: higher means more and harder.</param>
    /// <param name="lowest">The range of the pieces' lowest partials; small pieces are more frequent than large ones.</param>
    public static Sound Pour(Dice dice, float seconds, int count, Course density, Material material,
        (float From, float To) lowest, float hardness)
    {
        var sound = new Sound(seconds + material.LongestFall);
        for (var i = 0; i < count; i++)
        {
            // Draw times until one is accepted: the pieces gather where the density is high.
            var time = dice.Between(0, seconds);
            for (var tries = 0; tries < 12 && dice.Next() > density.At(time); tries++) time = dice.Between(0, seconds);
            var size = MathF.Pow(dice.Next(), 1.7f);
            var pitch = lowest.To * MathF.Pow(lowest.From / lowest.To, size);
            var force = (0.25f + 0.75f * size) * MathF.Pow(dice.Next(), 2) * (0.15f + density.At(time));
            Ringing.Into(sound, (int)(time * Sound.Rate), material.Piece(dice, pitch, hardness), force);
        }
        return sound;
    }
}
