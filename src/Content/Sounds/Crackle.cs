using Engine.Audio;
using Engine.Numerics;

namespace Content.Sounds;

/// <summary>Makes the two seconds of flames that every burning body plays: a low rumble with some 26 dry pops a second.</summary>
public static class Crackle
{
    public static SoundClip Make()
    {
        var dice = new Dice(7);
        var samples = new float[2 * SoundClip.Rate];
        float pop = 0, rumble = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            if (dice.Chance(0.0012f)) pop = 0.35f + 0.65f * dice.Next();
            var noise = dice.Around(1);
            pop *= 0.993f;
            rumble += (noise - rumble) * 0.08f;
            samples[i] = pop * noise * 0.7f + rumble * 0.25f;
        }
        return new SoundClip("Crackle", samples);
    }
}
