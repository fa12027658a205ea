using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of horns, drums and strings that tell the fighters what comes.</summary>
public static class WarSignals
{
    /// <summary>Bronze bowl, whose rim bends into 4, 6, 8 and more arcs.</summary>
    private static readonly Material Rim = Material.Bronze with { Ratios = [1, 2.74f, 5.05f, 7.9f, 11.2f] };

    /// <summary>An ox horn is blown on its ground note, then harder, which makes it jump to the fifth above.</summary>
    public static Sound Horn(Dice dice)
    {
        const float length = 2.6f, turn = 0.7f, end = 1.9f;
        var pitch = HornPitch(dice, length, note: 146, (0, 1), (0.62f, 1), (turn, 1.5f), (1.75f, 1.5f));
        var breath = Envelope.Line((0, 0), (0.09f, 0.62f), (turn - 0.09f, 0.7f), (turn - 0.03f, 0.45f), (turn + 0.12f, 0.85f),
            (end * 0.85f, 0.9f), (end, 0));
        var bell = new Vowel(700, 1350, 2100);
        var near = new VocalTract(1, 0.03f, 0.04f, 4)
            .Call(dice, length, pitch, breath, (0, new Vowel(420, 900, 1500)), (0.15f, bell));
        var second = new VocalTract(1.05f, 0.03f, 0.04f, 4)
            .Call(dice, length, new(time => pitch.At(time) * 1.004f), breath, (0, bell));
        return new Sound(length).Add(near, 0.8f).Add(second, 0.4f).Saturate(1.8f).Valley(dice, 0.28f);
    }

    /// <summary>Returns the pitch of a tune on a horn. The lips slide up to the first note from below, and never hold one quite still.</summary>
    /// <param name="note">The horn's ground note, in hertz.</param>
    /// <param name="steps">The tune: times in seconds, and the pitch then as a multiple of the ground note.</param>
    internal static Envelope HornPitch(Dice dice, float length, float note, params (float Time, float Step)[] steps)
    {
        var waver = Envelope.Unsteady(dice, 0.006f, 5, length);
        var melody = Envelope.Line(steps);
        return new(time => note * melody.At(time) * waver.At(time) * (1 - 0.13f * MathF.Exp(-time / 0.035f)));
    }

    /// <summary>
    /// Returns a stroke on a skin over a wooden body. The blow stretches the skin, so the tone starts high and settles. The skin rings
    /// long after the slap.
    /// </summary>
    public static Sound Drum(Dice dice, float lowest, float hardness, float seconds) => new Sound(seconds)
        .Add(Ringing.Strike(dice, Material.Skin with { MaxRingSeconds = 1.2f * seconds }, lowest, lowest * 4, seconds)
            .ChangeSpeed(Envelope.Slide(1.22f, 1, 0.14f)), 1)
        .Add(Ringing.Strike(dice, Material.Skin with { Quality = 60 }, lowest * 3.1f, hardness * 2, 0.6f), 1.4f)
        .Add(Ringing.Strike(dice, Material.Board, lowest * 3.1f, hardness * 2, 0.16f), 0.16f)
        .Add(Air.White(dice, 0.4f).LowPass(Envelope.Slide(hardness * 4, 200, 0.16f)).Shape(Envelope.Hit(0.001f, 0.36f)), 0.32f)
        .Saturate(1.8f);

    public static Sound Drums(Dice dice)
    {
        var sound = new Sound(1.55f);
        foreach (var (time, lowest, force) in (ReadOnlySpan<(float, float, float)>)[(0, 68, 1), (0.3f, 112, 0.5f),
            (0.42f, 112, 0.6f), (0.56f, 68, 0.9f), (0.86f, 112, 0.55f), (0.98f, 68, 1)])
            sound.Add(Drum(dice, lowest, lowest < 100 ? 420 : 900, 0.56f), force, time + 0.004f * dice.Next());
        return sound.Saturate(2.8f).Shape(Envelope.Line((0, 1), (1.4f, 1), (1.55f, 0)));
    }

    public static Sound WarDrum(Dice dice) => new Sound(1.5f)
        .Add(Drum(dice, lowest: 92, hardness: 700, seconds: 0.5f), 0.4f)
        .Add(Drum(dice, 92, 800, 0.5f), 0.5f, 0.11f)
        .Add(Drum(dice, 58, 480, 1.1f), 1, 0.24f)
        .Saturate(3).Valley(dice, 0.16f);

    /// <summary>
    /// Returns a note of two gut strings on a small wooden body, plucked with the nail. The pair is never quite in tune, so after the
    /// first moment the strings beat softly against each other.
    /// </summary>
    public static Sound Lute(Dice dice, float note, float fall, float softness, float seconds)
    {
        var gut = Strings.Pluck(dice, note, fall, softness, seconds)
            .Add(Strings.Pluck(dice, note * dice.Between(1.001f, 1.003f), fall * 1.8f, softness, seconds), 0.4f, 0.002f);
        var body = gut.Copy().Through(Material.Board.Piece(dice, lowest: 205, hardness: 2500));
        return new Sound(seconds).Add(gut, 0.7f).Add(body, 0.5f).Add(Air.Puff(dice, centre: 2600, sharpness: 0.6f, rise: 0.001f, fall: 0.014f), 0.16f)
            .Shape(Hushed(seconds));
    }

    /// <summary>
    /// Returns the ring of a hammered bronze bowl. No bowl is quite round, so every partial beats against a neighbour at a pace of its
    /// own.
    /// </summary>
    public static Sound Bowl(Dice dice, float note, float seconds)
    {
        var sound = new Sound(seconds);
        var partials = Rim.Piece(dice, note, 1500);
        Ringing.AddTo(sound, start: 0, partials, gain: 1);
        Ringing.AddTo(sound, 0, Array.ConvertAll(partials, partial => partial with
        {
            Frequency = partial.Frequency + dice.Between(0.7f, 3.5f), Level = partial.Level * dice.Between(0.15f, 0.6f),
        }), 1);
        return sound.Add(Air.Puff(dice, note * 5, 0.6f, 0.0008f, 0.02f), 0.3f).Shape(Hushed(seconds));
    }

    /// <summary>Gain that fades out at the end, as if a hand were laid on what still rings.</summary>
    private static Envelope Hushed(float end) => Envelope.Line((0.6f * end, 1), (end, 0));

    /// <summary>The backs of the fingers strum across four strings, over a bronze bowl.</summary>
    public static Sound AbilityCue(Dice dice) => new Sound(0.8f)
        .Add(Lute(dice, note: 294, fall: 0.7f, softness: 0.2f, seconds: 0.7f), 0.5f)
        .Add(Lute(dice, 440, 0.7f, 0.2f, 0.7f), 0.5f, 0.014f)
        .Add(Lute(dice, 587, 0.7f, 0.15f, 0.7f), 0.5f, 0.029f)
        .Add(Lute(dice, 880, 0.6f, 0.15f, 0.7f), 0.45f, 0.045f)
        .Add(Bowl(dice, 1174, 0.75f), 0.3f, 0.045f)
        .Add(Air.Puff(dice, 3600, 0.5f, 0.03f, 0.16f), 0.14f)
        .Near(dice, 0.1f);

    /// <summary>A fiddle bow is torn upwards across two strings, with a drum below it.</summary>
    public static Sound PounceSting(Dice dice)
    {
        const float length = 0.8f;
        var force = Envelope.Line((0, 0), (0.04f, 0.8f), (0.2f, 1), (0.3f, 0.55f), (length, 0));
        Sound Bowed(float from, float to) => Friction.Slips(dice, length,
            Envelope.Line((0, from), (0.06f, from * 1.1f), (0.22f, to), (length, to * 0.94f)) *
            Envelope.Unsteady(dice, 0.035f, 11, length), 0.2f, force)
            .Through(Material.Wood.Piece(dice, 520, 9000)).HighPass(240);
        var hair = Air.White(dice, length).Band(Envelope.Line((0, 2600), (0.22f, 5200), (length, 3600)), 0.7f)
            .Shape(force * force * Envelope.Unsteady(dice, 0.5f, 50, length));
        return new Sound(1.05f)
            .Add(Bowed(240, 622), 0.55f).Add(Bowed(262, 660), 0.5f).Add(hair, 0.26f)
            .Add(Drum(dice, 64, 600, 0.8f), 0.55f, 0.21f)
            .Saturate(1.5f).Near(dice, 0.2f);
    }

    /// <summary>Drums beat a march in a loop: the last strokes ring on into the first.</summary>
    public static Sound WarDrumsLoop(Dice dice)
    {
        const float beat = 0.56f;
        var loop = new Sound(16 * beat);
        for (var i = 0; i < 16; i++)
        {
            var time = i * beat;
            if (i % 4 is 0 or 3) loop.AddLooped(Drum(dice, 55, 380, 1.2f), i % 4 == 0 ? 1 : 0.7f, time + 0.006f * dice.Next());
            if (i % 2 == 1) loop.AddLooped(Drum(dice, 98, 800, 0.6f), dice.Between(0.35f, 0.5f), time + 0.008f * dice.Next());
            if (i % 4 == 2) loop.AddLooped(Drum(dice, 104, 900, 0.6f), 0.3f, time + beat * 0.66f);
            if (i is 7 or 15)
                for (var stroke = 0; stroke < 4; stroke++) loop.AddLooped(Drum(dice, 126, 1100, 0.4f), 0.2f + 0.07f * stroke,
                    time + beat * stroke / 4);
        }
        return loop.Saturate(1.4f);
    }
}
