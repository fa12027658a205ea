using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>
/// Calls that must be heard over everything. Ours are bright and climb; the enemy's are dark, begin with a drum and sink, so players
/// know who called without looking.
/// </summary>
public static class Calls
{
    internal static readonly Vowel Bright = new(760, 1500, 2500), Dark = new(430, 860, 1700);

    /// <summary>Our village calls its men home: the ground note, then a held fifth.</summary>
    public static Sound Recall(Dice dice, Take take) => Horn(dice, length: 2.3f, take.Of(220f, 196f), Bright, end: 1.9f,
        (0, 1), (0.34f, 1), (0.42f, 1.5f), (1.9f, 1.5f)).Valley(dice, 0.26f);

    /// <summary>A wave comes: four drum strokes that quicken, then a bull's horn from the camp that bends down a tone.</summary>
    public static Sound Wave(Dice dice, Take take)
    {
        var sound = new Sound(3.4f);
        foreach (var (time, force) in (ReadOnlySpan<(float, float)>)[(0, 1), (0.36f, 0.8f), (0.66f, 0.9f), (0.9f, 1)])
            sound.Add(WarDrum(dice, take.Of(66f, 60f)), force, time);
        return sound.Saturate(4)
            .Add(Horn(dice, 2.2f, take.Of(117f, 104f), Dark, 1.8f, (0, 1), (0.3f, 1.19f), (1.2f, 1.19f), (1.7f, 1)), peak: 0.6f, startSeconds: 0.95f)
            .Add(Horn(dice, 2.1f, take.Of(351f, 312f), Dark, 1.7f, (0, 1), (0.3f, 1.19f), (1.2f, 1.19f), (1.7f, 1)), 0.42f, 1)
            .Saturate(1.4f).Valley(dice, 0.2f);
    }

    /// <summary>A boss comes: the deep drum, low and shrill horns slightly out of tune, and the roar of something large.</summary>
    public static Sound Boss(Dice dice, Take take) => new Sound(3.6f)
        .Add(WarDrum(dice, 56), 1)
        .Add(WarDrum(dice, 56), 0.9f, 0.5f)
        .Saturate(4)
        .Add(Horn(dice, 3, 104, Dark, 2.8f, (0, 1), (1.7f, 1.06f), (2.8f, 1)), 0.5f, 0.02f)
        .Add(Horn(dice, 2.8f, 110.5f, Dark, 2.6f, (0, 1), (1.5f, 1), (2.6f, 0.94f)), 0.4f, 0.2f)
        .Add(Horn(dice, 2.8f, 416, Bright, 2.6f, (0, 0.9f), (0.3f, 1), (1.7f, 1.06f), (2.6f, 0.9f)), 0.4f, 0.04f)
        .Add(Horn(dice, 2.7f, 442, Bright, 2.5f, (0, 0.9f), (0.3f, 1), (1.5f, 1), (2.5f, 0.84f)), 0.34f, 0.1f)
        .Add(Giants.Roar(dice, take).ChangeSpeed(0.85f), 0.7f, 0.75f)
        .Saturate(1.4f).Valley(dice, 0.18f);

    /// <summary>The camp is ours: a horn leaps an octave, and the men answer.</summary>
    public static Sound CampTaken(Dice dice) => new Sound(3.6f)
        .Add(Horn(dice, 1.5f, 147, Bright, 1.3f, (0, 1), (0.2f, 1), (0.26f, 1.5f), (0.5f, 1.5f), (0.56f, 2), (1.3f, 2)), 0.8f)
        .Add(WarSignals.Drum(dice, lowest: 74, hardness: 600, seconds: 0.8f), 0.6f, 0.54f)
        .Add(Crowds.Cheer(dice), 0.9f, 0.75f)
        .Valley(dice, 0.14f);

    /// <summary>Night falls: a bronze bowl, a wolf beyond the ridge, and an owl that answers.</summary>
    public static Sound NightFalls(Dice dice)
    {
        var wolf = new VocalTract(Length: 0.95f, Roughness: 0.02f, Breath: 0.12f, Damping: 2.5f).Call(dice, 2.9f,
            Envelope.Glide((0, 240), (0.35f, 380), (0.7f, 455), (1.9f, 430), (2.4f, 360), (2.9f, 250)),
            Envelope.Line((0, 0), (0.4f, 0.45f), (0.9f, 0.6f), (1.9f, 0.5f), (2.9f, 0)),
            (0, Vowel.U), (0.8f, Vowel.O), (2.9f, Vowel.U));
        var sound = new Sound(5.2f)
            .Add(WarSignals.Bowl(dice, note: 147, seconds: 4.2f), 0.7f)
            .Add(WarSignals.Bowl(dice, 220, 3.6f), 0.4f, 0.34f)
            .Add(wolf.LowPass(1400), 0.5f, 0.7f);
        foreach (var time in (ReadOnlySpan<float>)[3.3f, 3.72f, 3.94f])
            sound.Add(Whistling.Call(dice, seconds: 0.34f, Envelope.Line((0, 372), (0.08f, 400), (0.34f, 352)),
                Envelope.Swell(0.12f, 0.34f, 0.8f), breath: 0.1f, overtone: 0.1f), 0.3f, time);
        return sound.Valley(dice, 0.4f);
    }

    /// <summary>Morning comes: the village cock, then a shepherd's pipe over a bronze bowl.</summary>
    public static Sound MorningComes(Dice dice)
    {
        var cock = new VocalTract(0.5f, 0.3f, 0.25f).Call(dice, 1.75f,
            Envelope.Glide((0, 480), (0.12f, 640), (0.24f, 560), (0.34f, 760), (0.5f, 700), (0.62f, 880), (1.3f, 800),
                (1.75f, 430)),
            Envelope.Line((0, 0), (0.06f, 0.8f), (0.2f, 0.3f), (0.3f, 0.9f), (0.46f, 0.4f), (0.6f, 1), (1.35f, 0.8f), (1.75f, 0)),
            (0, Vowel.U), (0.3f, Vowel.Uh), (0.6f, Vowel.E), (1.4f, Vowel.O));
        return new Sound(5)
            .Add(WarSignals.Bowl(dice, 294, 3.6f), 0.5f)
            .Add(cock.HighPass(500).LowPass(4200).Valley(dice, 0.5f), 0.45f, 0.15f)
            .Add(Pipe(dice, (0, 587), (0.5f, 659), (0.75f, 740), (1.15f, 880), (2, 740), (2.3f, 880)), 0.36f, 1.7f)
            .Valley(dice, 0.24f);
    }

    /// <summary>Horns in fifths sound over the drums, the men cheer, and a bowl rings out.</summary>
    public static Sound Victory(Dice dice)
    {
        var sound = new Sound(7);
        foreach (var (time, low, force) in (ReadOnlySpan<(float, float, float)>)[(0, 68, 1), (0.42f, 98, 0.6f), (0.63f, 98, 0.7f),
            (0.84f, 68, 1), (1.26f, 98, 0.6f), (1.47f, 98, 0.7f), (1.68f, 68, 1), (2.52f, 68, 1)])
            sound.Add(WarSignals.Drum(dice, low, low < 80 ? 500 : 900, 0.8f), 0.5f * force, time);
        return sound
            .Add(Horn(dice, 3.6f, 147, Bright, 3.4f, (0, 1), (0.8f, 1), (0.86f, 1.335f), (1.62f, 1.335f), (1.7f, 2), (3.4f, 2)),
                0.75f)
            .Add(Horn(dice, 3.6f, 147, Bright, 3.4f, (0, 1.5f), (0.8f, 1.5f), (0.86f, 2), (1.62f, 2), (1.7f, 3), (3.4f, 3)), 0.4f)
            .Add(Crowds.Cheer(dice), 0.8f, 2.4f)
            .Add(Crowds.Cheer(dice), 0.5f, 3.3f)
            .Add(WarSignals.Bowl(dice, 294, 3.6f), 0.4f, 2.52f)
            .Add(WarSignals.Bowl(dice, 587, 3), 0.24f, 2.6f)
            .Valley(dice, 0.2f);
    }

    /// <summary>One horn sinks and breaks off, and a drum slows down until it stops.</summary>
    public static Sound Defeat(Dice dice)
    {
        var sound = new Sound(6.4f);
        foreach (var (time, force) in (ReadOnlySpan<(float, float)>)[(0, 1), (1.1f, 0.8f), (2.3f, 0.6f), (3.7f, 0.4f)])
            sound.Add(WarDrum(dice, 55), 0.8f * force, time);
        return sound
            .Add(Horn(dice, 3.2f, 131, Dark, 2.9f, (0, 1.335f), (0.9f, 1.335f), (1, 1.19f), (1.7f, 1.19f), (1.85f, 1),
                (2.9f, 0.94f)), 0.8f, 0.1f)
            .Add(WarSignals.Lute(dice, note: 131, fall: 2.4f, softness: 0.6f, seconds: 2.6f), 0.4f, 3.3f)
            .Add(WarSignals.Lute(dice, 156, 2.4f, 0.6f, 2.6f), 0.3f, 3.5f)
            .Add(Air.White(dice, 5.6f).Band(Envelope.Line((0, 240), (3, 420), (5.6f, 220)), 2)
                .Shape(Envelope.Swell(3.4f, 5.6f, 1)), 0.14f, 0.6f)
            .Valley(dice, 0.3f);
    }

    /// <summary>Returns a tune on an ox horn. <see cref="WarSignals.HornPitch"/> explains its note and its steps.</summary>
    /// <param name="length">Seconds of the whole sound, of which the horn is blown until <paramref name="end"/>.</param>
    internal static Sound Horn(Dice dice, float length, float note, Vowel bell, float end,
        params (float Time, float Step)[] steps)
    {
        var pitch = WarSignals.HornPitch(dice, length, note, steps);
        var breath = Envelope.Line((0, 0), (0.07f, 0.8f), (0.3f, 0.85f), (end * 0.6f, 0.95f), (end * 0.9f, 0.8f), (end, 0));
        var first = new VocalTract(1, 0.04f, 0.05f, 4).Call(dice, length, pitch, breath, (0, Dark), (0.12f, bell));
        var second = new VocalTract(1.06f, 0.04f, 0.05f, 4)
            .Call(dice, length, new(time => pitch.At(time) * 1.005f), breath, (0, Dark), (0.16f, bell));
        // So much breath makes the bell blare. A small loudspeaker can reproduce only that sharp part.
        var blare = first.Copy().Saturate(4).HighPass(800, 0.6f);
        return new Sound(length).Add(first, 0.8f).Add(second, 0.45f).Saturate(2).Add(blare, bell == Dark ? 1 : 0.6f);
    }

    /// <summary>Returns a stroke on a drum as wide as a man is tall. The slap and the rim carry it over a fight.</summary>
    private static Sound WarDrum(Dice dice, float lowest) => new Sound(1.2f)
        .Add(WarSignals.Drum(dice, lowest, 620, 1.2f), 1)
        .Add(Ringing.Strike(dice, Material.Skin with { Quality = 20 }, lowest * 7, hardness: 4200, seconds: 0.24f), 0.75f)
        .Add(Ringing.Strike(dice, Material.Wood, dice.Vary(880, 0.08f), 6000, 0.12f), 0.5f)
        .Add(Air.Puff(dice, centre: 1800, sharpness: 0.5f, rise: 0.0008f, fall: 0.08f), 0.6f);

    /// <summary>Returns a tune on a shepherd's flute of elder.</summary>
    private static Sound Pipe(Dice dice, params (float Time, float Note)[] notes)
    {
        var sound = new Sound(notes[^1].Time + 1);
        for (var i = 0; i < notes.Length; i++)
        {
            var (time, note) = notes[i];
            var length = (i + 1 < notes.Length ? notes[i + 1].Time - time : 0.9f) + 0.04f;
            sound.Add(Whistling.Call(dice, length, Envelope.Line((0, note * 0.97f), (0.05f, note), (length, note)),
                Envelope.Line((0, 0), (0.04f, 1), (length * 0.7f, 0.45f), (length, 0)), 0.16f, 0.18f).Saturate(1.6f),
                dice.Between(0.7f, 0.85f), time);
        }
        return sound;
    }
}
