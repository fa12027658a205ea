using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Makes sounds of many small blows: grit, rubble, mail, coins, shards, crackling fire.</summary>
public static class Grains
{
    /// <param name="count">Number of pieces that strike in all.</param>
    /// <param name="density">When they strike: the higher it is, the more pieces and the harder they fall.</param>
    /// <param name="lowest">Range of the pieces' lowest partials, in hertz; small pieces are more frequent than large ones.</param>
    public static Sound Pour(Dice dice, float seconds, int count, Envelope density, Material material,
        (float From, float To) lowest, float hardness)
    {
        var sound = new Sound(seconds + material.MaxRingSeconds);
        for (var i = 0; i < count; i++)
        {
            // Draws random times until one is accepted, so that the pieces gather where the density is high.
            var time = dice.Between(0, seconds);
            for (var tries = 0; tries < 12 && dice.Next() > density.At(time); tries++) time = dice.Between(0, seconds);
            var size = MathF.Pow(dice.Next(), 1.7f);
            var pitch = lowest.To * MathF.Pow(lowest.From / lowest.To, size);
            var force = (0.25f + 0.75f * size) * MathF.Pow(dice.Next(), 2) * (0.15f + density.At(time));
            Ringing.AddTo(sound, (int)(time * Sound.Rate), material.Piece(dice, pitch, hardness), force);
        }
        return sound;
    }
}
