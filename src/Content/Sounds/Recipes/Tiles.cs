using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of stone tiles on a wooden board, and of a lute beside it.</summary>
public static class Tiles
{
    public static Sound Slide(Dice dice) => new Sound(0.32f)
        .Add(Friction.Scrape(dice, 0.13f, Envelope.Line((0, 900), (0.13f, 1700)), Envelope.Swell(0.06f, 0.13f, 0.7f)), 0.35f)
        .Add(Ringing.Strike(dice, Material.Stone, lowest: 760, hardness: 3000, seconds: 0.09f), peak: 0.7f, startSeconds: 0.12f)
        .Add(Ringing.Strike(dice, Material.Board, 230, 1500, 0.16f), 0.6f, 0.121f);

    public static Sound Merge(Dice dice) => new Sound(0.7f)
        .Add(Ringing.Strike(dice, Material.Stone, 690, 4000, 0.1f), 0.7f)
        .Add(Ringing.Strike(dice, Material.Stone, 940, 4000, 0.1f), 0.6f, 0.028f)
        .Add(Ringing.Strike(dice, Material.Board, 210, 1500, 0.2f), 0.5f, 0.002f)
        .Add(WarSignals.Lute(dice, note: 587, fall: 0.5f, softness: 0.35f, seconds: 0.55f), 0.24f, 0.03f);

    public static Sound Win(Dice dice) => Play(dice, new Sound(3), 0.13f, [294, 370, 440, 587, 0, 440, 587, 740, 880])
        .Add(WarSignals.Bowl(dice, note: 294, seconds: 2), 0.5f, 1.04f).Near(dice, 0.14f);

    public static Sound Lose(Dice dice) => Play(dice, new Sound(2.6f), 0.26f, [440, 392, 349, 294, 220])
        .Add(WarSignals.Drum(dice, lowest: 62, hardness: 420, seconds: 0.9f), 0.4f, 1.04f).Near(dice, 0.14f);

    /// <summary>Sixteen slow bars over a drone, as a loop: the last notes ring on into the first.</summary>
    public static Sound Tune(Dice dice)
    {
        const float beat = 0.4f;
        // Notes in hertz, one for each beat; 0 is a rest.
        ReadOnlySpan<float> melody =
        [
            294, 0, 349, 392, 440, 0, 0, 392, 349, 0, 392, 349, 294, 0, 0, 0,
            440, 0, 523, 587, 523, 0, 440, 0, 392, 0, 440, 392, 349, 0, 0, 0,
            294, 0, 349, 392, 440, 0, 587, 0, 523, 440, 392, 0, 440, 0, 0, 0,
            392, 0, 349, 330, 349, 0, 294, 0, 262, 0, 294, 0, 294, 0, 0, 0,
        ];
        var loop = new Sound(melody.Length * beat);
        for (var i = 0; i < melody.Length; i++)
        {
            var late = 0.012f * dice.Next();
            if (melody[i] > 0) loop.AddLooped(WarSignals.Lute(dice, melody[i], 1.6f, 0.45f, 1.8f),
                dice.Between(0.55f, 0.8f), i * beat + late);
            // The drone: a low note at the beginning of every second bar, and a middle one between.
            if (i % 8 == 0) loop.AddLooped(WarSignals.Lute(dice, i % 32 < 16 ? 147 : 131, 2.4f, 0.6f, 2.6f), 0.6f, i * beat + late);
            if (i % 8 is 3 or 6) loop.AddLooped(WarSignals.Lute(dice, 220, 1.4f, 0.65f, 1.6f), 0.3f, i * beat + late);
        }
        return loop;
    }

    /// <summary>Adds a tune on the lute: a note in hertz for each beat, or 0 for a rest.</summary>
    /// <param name="beat">Seconds from one note to the next.</param>
    private static Sound Play(Dice dice, Sound sound, float beat, ReadOnlySpan<float> notes)
    {
        for (var i = 0; i < notes.Length; i++)
            if (notes[i] > 0) sound.Add(WarSignals.Lute(dice, notes[i], 1.2f, 0.35f, 1.4f), 0.6f, i * beat + 0.01f * dice.Next());
        return sound;
    }
}
