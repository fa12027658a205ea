using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Adds echoes of the surroundings: scattered copies of a sound, late and dulled.</summary>
public static class Reverb
{
    /// <summary>Adds echoes of walls, ground and bodies close by: just enough that the sound doesn't seem to be inside the ear.</summary>
    public static Sound Near(this Sound sound, Dice dice, float level = 0.12f) =>
        Reflect(sound, dice, level, 4200, [(0.004f, 0.035f, 8, 2), (0.03f, 0.09f, 12, 0.8f), (0.08f, 0.24f, 24, 0.35f)]);

    /// <summary>Adds echoes of the valley's far sides, softer and duller each time.</summary>
    public static Sound Valley(this Sound sound, Dice dice, float level = 0.2f)
    {
        // Seconds until the first echo comes back.
        var delay = dice.Between(0.27f, 0.36f);
        return Reflect(sound, dice, level, 1500,
            [(0.01f, 0.09f, 12, 1.2f), (delay, delay + 0.09f, 14, 1.6f), (delay * 2.1f, delay * 2.1f + 0.16f, 18, 0.8f)]);
    }

    /// <param name="cutoff">Hertz above which the echoes are dulled.</param>
    /// <param name="echoes">Groups of echoes: the seconds between which they come, their number, and their loudness.</param>
    private static Sound Reflect(Sound sound, Dice dice, float level, float cutoff,
        ReadOnlySpan<(float From, float To, int Count, float Level)> echoes)
    {
        sound.Extend(echoes[^1].To);
        var dull = sound.Copy().LowPass(cutoff, 0.6f).HighPass(120, 0.6f);
        // Rough surfaces smear every echo, so that even a click comes back as a soft breath instead of a rattle.
        var smeared = new Sound(new float[sound.Length]);
        Scatter(smeared, dull, dice, from: 0, to: 0.012f, count: 10, level: 1);
        foreach (var echo in echoes) Scatter(sound, smeared, dice, echo.From, echo.To, echo.Count, level * echo.Level);
        return sound;
    }

    /// <summary>Adds one copy in each slice of a stretch of time. The copies are spread evenly but not regularly, so nothing rings.</summary>
    private static void Scatter(Sound target, Sound source, Dice dice, float from, float to, int count, float level)
    {
        for (var i = 0; i < count; i++)
        {
            var delay = from + (to - from) * (i + dice.Next()) / count;
            var gain = level * dice.Between(0.6f, 1.4f) * (1 - 0.6f * i / count) / MathF.Sqrt(count);
            // Half of the copies are inverted, so that deep tones don't add up.
            target.Mix(source.Samples, (int)(delay * Sound.Rate), dice.Next() < 0.5f ? -gain : gain);
        }
    }
}
