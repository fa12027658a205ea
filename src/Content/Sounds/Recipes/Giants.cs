using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Voices and steps of giants, who are twice a man's size.</summary>
public static class Giants
{
    /// <summary>The ground swings longer than usual under so much weight.</summary>
    private static readonly Material Ground = Material.Earth with { Quality = 14 };

    public static Sound Grunt(Dice dice, Take take)
    {
        var length = dice.Vary(take.Of(0.52f, 0.68f, 0.6f), 0.05f);
        var pitch = dice.Vary(take.Of(128f, 108f, 146f), 0.05f);
        var line = take.Of(
            Envelope.Glide((0, 1), (0.09f, 1.25f), (length, 0.68f)),
            Envelope.Glide((0, 0.8f), (length * 0.5f, 1.05f), (length, 0.75f)),
            Envelope.Glide((0, 1.3f), (length * 0.4f, 0.95f), (length, 0.6f)));
        return Beast(dice, length, take.Of(0.8f, 1f, 0.65f), line * pitch,
            Envelope.Line((0, 0), (take.Of(0.04f, 0.12f, 0.05f), 0.95f), (length * 0.45f, 0.8f), (length, 0)),
            (0, Vowel.O), (0.1f, take.Of(Vowel.A, Vowel.O, Vowel.Uh)), (length, Vowel.O));
    }

    /// <summary>A giant roars. One take swells, one breaks out twice, one climbs from a growl.</summary>
    public static Sound Roar(Dice dice, Take take)
    {
        var length = dice.Vary(take.Of(1.8f, 2.1f, 1.9f), 0.04f);
        var pitch = dice.Vary(take.Of(156f, 138f, 168f), 0.04f);
        var line = take.Of(
            Envelope.Glide((0, 0.6f), (0.25f, 1), (length * 0.55f, 1.16f), (length, 0.5f)),
            Envelope.Glide((0, 0.8f), (0.15f, 1.1f), (length * 0.36f, 0.8f), (length * 0.5f, 1.25f), (length, 0.55f)),
            Envelope.Glide((0, 0.42f), (length * 0.35f, 0.6f), (length * 0.55f, 1.2f), (length * 0.8f, 1.1f), (length, 0.6f)));
        var effort = take.Of(
            Envelope.Line((0, 0), (0.07f, 0.6f), (0.3f, 1), (length * 0.65f, 0.95f), (length, 0)),
            Envelope.Line((0, 0), (0.06f, 0.95f), (length * 0.36f, 0.5f), (length * 0.5f, 1), (length * 0.75f, 0.9f), (length, 0)),
            Envelope.Line((0, 0), (0.1f, 0.55f), (length * 0.35f, 0.7f), (length * 0.5f, 1), (length * 0.8f, 0.9f), (length, 0)));
        return Beast(dice, length, 1, line * pitch * Envelope.Unsteady(dice, 0.05f, 5, length), effort,
            (0, take.Of(Vowel.U, Vowel.Uh, Vowel.U)), (length * 0.3f, take.Of(Vowel.A, Vowel.Ae, Vowel.O)),
            (length * 0.6f, Vowel.A), (length, Vowel.O))
            .Valley(dice, 0.14f);
    }

    public static Sound Death(Dice dice, Take take)
    {
        var length = dice.Vary(take.Of(1.9f, 2.2f, 2f), 0.04f);
        var pitch = dice.Vary(take.Of(168f, 150f, 180f), 0.04f);
        var line = take.Of(
            Envelope.Glide((0, 1), (0.15f, 1.15f), (length * 0.5f, 0.7f), (length, 0.36f)),
            Envelope.Glide((0, 0.8f), (length * 0.3f, 1.2f), (length * 0.4f, 0.65f), (length, 0.4f)),
            Envelope.Glide((0, 1.25f), (length * 0.25f, 0.8f), (length * 0.45f, 0.95f), (length, 0.34f)));
        return Beast(dice, length, 0.9f, line * pitch * Envelope.Unsteady(dice, 0.06f, 4, length),
            Envelope.Line((0, 0), (0.05f, 1), (length * 0.35f, 0.85f), (length * 0.7f, 0.45f), (length, 0)),
            (0, take.Of(Vowel.Ae, Vowel.O, Vowel.A)), (length * 0.3f, Vowel.A), (length * 0.7f, Vowel.O), (length, Vowel.U))
            .Valley(dice, 0.12f);
    }

    public static Sound Slam(Dice dice)
    {
        var lowest = dice.Vary(74, 0.2f);
        return new Sound(0.75f)
            .Add(Ringing.Strike(dice, Ground, lowest, hardness: 420, seconds: 0.7f).ChangeSpeed(Envelope.Slide(1.9f, 1, 0.07f)), 1)
            .Add(Air.White(dice, 0.7f).LowPass(Envelope.Slide(1100, 150, 0.3f)).Shape(Envelope.Hit(0.002f, 1.1f)), 0.6f)
            .Add(Ringing.Strike(dice, Material.Stone, dice.Vary(420, 0.2f), 2000, 0.2f), 0.16f)
            .Add(Grains.Pour(dice, seconds: 0.6f, count: 80, Envelope.Hit(0.05f, 1.1f), Material.Stone, (500, 2600), hardness: 4000), peak: 0.35f,
                startSeconds: 0.05f)
            .Saturate(2);
    }

    public static Sound SlamSub(Dice dice) => Sub(dice, lowest: 41, seconds: 1.1f);

    public static Sound Stomp(Dice dice) => new Sound(0.5f)
        .Add(Ringing.Strike(dice, Ground, 78, 300, 0.5f).ChangeSpeed(Envelope.Slide(1.7f, 1, 0.06f)), 1)
        .Add(Air.White(dice, 0.5f).LowPass(Envelope.Slide(900, 140, 0.2f)).Shape(Envelope.Hit(0.006f, 0.8f)), 0.6f)
        .Add(Grains.Pour(dice, 0.3f, 40, Envelope.Hit(0.03f, 0.6f), Material.Stone, (900, 3600), 6000), 0.16f, 0.04f)
        .Saturate(1.8f);

    public static Sound StepSub(Dice dice) => Sub(dice, 52, 0.75f);

    /// <summary>Returns a blow that is felt more than heard. The saturation adds overtones that small loudspeakers can play.</summary>
    private static Sound Sub(Dice dice, float lowest, float seconds) => new Sound(seconds)
        .Add(Ringing.Strike(dice, Material.Earth with { Quality = 40, MaxRingSeconds = 2 }, lowest, 90, seconds)
            .ChangeSpeed(Envelope.Slide(1.7f, 1, 0.1f)), 1)
        .Add(Air.White(dice, seconds).LowPass(130, 1).Shape(Envelope.Hit(0.008f, seconds * 0.8f)), 0.3f)
        .Saturate(2.6f).LowPass(600);

    /// <summary>
    /// Returns a giant's voice: two throats slightly out of tune, one of them an octave down, and a storm of breath through the same
    /// mouth.
    /// </summary>
    private static Sound Beast(Dice dice, float length, float roughness, Envelope pitch, Envelope effort,
        params (float, Vowel)[] mouth)
    {
        var size = dice.Vary(1.42f, 0.05f);
        // The growl: loose folds above the vocal cords flap along.
        effort *= Envelope.Unsteady(dice, 0.22f * roughness, 27, length);
        var upper = new VocalTract(size, roughness, 0.4f).Call(dice, length, pitch, effort, mouth);
        var lower = new VocalTract(size * 1.12f, roughness, 0.7f)
            .Call(dice, length, new(time => pitch.At(time) * 0.5f), effort, mouth);
        var storm = new VocalTract(size * 0.9f, Roughness: 1, Breath: 1f).Call(dice, length, new(time => pitch.At(time) * 1.49f), effort, mouth);
        return new Sound(length + 0.05f).Add(upper, 0.8f).Add(lower, 0.45f).Add(storm, 0.2f).Saturate(1.6f);
    }
}
