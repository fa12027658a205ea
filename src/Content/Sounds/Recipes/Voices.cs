using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Voices of men who are struck, die, shout or whistle.</summary>
public static class Voices
{
    /// <summary>A hero is hurt: a short cry, a breath knocked out of him, or a groan through closed teeth.</summary>
    public static Sound HeroPain(Dice dice, Take take)
    {
        // Each of the three takes has its own length in seconds, pitch in hertz, and factors by which the pitch first rises and then falls.
        var (length, pitch, rise, fall) = take.Of((0.36f, 232f, 1.28f, 0.56f), (0.29f, 196f, 1.12f, 0.54f),
            (0.44f, 182f, 1.18f, 0.74f));
        var (start, open, end) = take.Of((Vowel.Uh, Vowel.Ae, Vowel.Uh), (Vowel.A, Vowel.Uh, Vowel.U),
            (Vowel.Hum, Vowel.E, Vowel.Hum));
        var (roughness, breath) = take.Of((0.5f, 0.45f), (0.45f, 0.8f), (0.65f, 0.35f));
        length = dice.Vary(length, 0.06f);
        pitch = dice.Vary(pitch, 0.04f);
        var cry = new VocalTract(1, roughness, breath).Call(dice, length,
            Envelope.Glide((0, pitch * 0.9f), (0.04f, pitch * rise),
                (length * 0.6f, pitch * float.Lerp(rise, fall, 0.4f)), (length, pitch * fall)),
            Effort(rise: 0.035f, length, top: 0.88f),
            (0, start), (0.07f, open), (length * 0.55f, open), (length, end));
        return Exhale(dice, Burst(dice, Shrill(cry, 0.15f)), 0.1f).Near(dice, 0.08f);
    }

    /// <summary>Adds the air that a blow drives out before the voice begins.</summary>
    private static Sound Burst(Dice dice, Sound cry) =>
        new Sound(cry.Seconds).Add(cry, 1).Add(Air.Puff(dice, dice.Vary(1500, 0.2f), sharpness: 0.5f, rise: 0.006f, fall: 0.09f), 0.3f);

    /// <summary>
    /// Adds the sharp edge of a scream, since a screaming man narrows his throat, which makes him audible over everything else.
    /// </summary>
    internal static Sound Shrill(Sound cry, float edge) => new Sound(cry.Seconds).Add(cry, 1).Add(cry.Copy().HighPass(1500), edge);

    public static Sound ThrallPain(Dice dice, Take take)
    {
        var length = take.Of(0.34f, 0.24f, 0.42f);
        var pitch = dice.Vary(take.Of(205f, 168f, 246f), 0.05f);
        var throat = new VocalTract(take.Of(1.08f, 1.14f, 1f), take.Of(0.7f, 0.9f, 0.6f), 0.5f);
        var cry = throat.Call(dice, length,
            Envelope.Glide((0, pitch), (0.05f, pitch * take.Of(1.3f, 1.1f, 1.2f)), (length, pitch * 0.6f)),
            Effort(0.03f, length, 0.9f),
            (0, Vowel.Uh), (0.05f, take.Of(Vowel.A, Vowel.Uh, Vowel.Ae)), (length, take.Of(Vowel.Uh, Vowel.U, Vowel.Uh)));
        return Exhale(dice, Burst(dice, Shrill(cry, 0.4f)), 0.12f).Saturate(1.3f).Near(dice, 0.08f);
    }

    /// <summary>A thrall dies with a scream. One take sinks, one breaks in the middle, one climbs until the air is gone.</summary>
    public static Sound ThrallDeath(Dice dice, Take take)
    {
        var length = dice.Vary(take.Of(0.72f, 0.9f, 0.6f), 0.05f);
        var pitch = dice.Vary(take.Of(390f, 330f, 440f), 0.04f);
        var line = take.Of(
            Envelope.Glide((0, 0.75f), (0.07f, 1.12f), (length * 0.4f, 0.98f), (length, 0.45f)),
            Envelope.Glide((0, 0.8f), (0.06f, 1.2f), (length * 0.42f, 1.1f), (length * 0.45f, 0.62f), (length, 0.4f)),
            Envelope.Glide((0, 0.7f), (0.1f, 0.95f), (length * 0.6f, 1.25f), (length, 0.8f)));
        var throat = new VocalTract(take.Of(1f, 1.07f, 0.96f), take.Of(0.55f, 0.75f, 0.6f), 0.4f);
        var scream = throat.Call(dice, length, line * pitch * Envelope.Unsteady(dice, 0.03f, 9, length), Effort(0.04f, length, 1),
            (0, Vowel.Uh), (0.08f, take.Of(Vowel.Ae, Vowel.A, Vowel.E)), (length * 0.5f, Vowel.A),
            (length, take.Of(Vowel.Uh, Vowel.U, Vowel.Ae)));
        return Exhale(dice, Shrill(scream, 0.6f), 0.07f).Near(dice, 0.12f);
    }

    public static Sound WarCry(Dice dice, Take take)
    {
        var length = dice.Vary(take.Of(1.15f, 1.35f, 1.05f), 0.04f);
        var pitch = dice.Vary(take.Of(285f, 250f, 320f), 0.04f);
        var line = take.Of(
            Envelope.Glide((0, 0.62f), (0.14f, 1.05f), (length * 0.7f, 1.15f), (length, 0.65f)),
            Envelope.Glide((0, 0.8f), (0.1f, 1), (length * 0.35f, 0.95f), (length * 0.45f, 1.28f),
                (length * 0.8f, 1.2f), (length, 0.7f)),
            Envelope.Glide((0, 0.9f), (0.08f, 1.2f), (length * 0.6f, 1), (length, 0.55f)));
        return Shrill(new VocalTract(take.Of(1.02f, 1.08f, 0.98f), take.Of(0.6f, 0.75f, 0.5f), 0.4f).Call(dice, length,
            line * pitch * Envelope.Unsteady(dice, 0.045f, 6, length) * Envelope.Unsteady(dice, 0.02f, 19, length),
            Envelope.Line((0, 0), (0.06f, 0.7f), (0.18f, 1), (length * 0.72f, 0.95f), (length, 0)),
            (0, take.Of(Vowel.U, Vowel.Uh, Vowel.E)), (0.15f, Vowel.A), (length * 0.6f, Vowel.A),
            (length, take.Of(Vowel.O, Vowel.Ae, Vowel.U))), 0.75f)
            .Saturate(1.2f).Valley(dice, 0.12f);
    }

    /// <summary>A hero falls: he groans, the air leaves him, and the sabre slips from his hand.</summary>
    public static Sound HeroFall(Dice dice)
    {
        const float length = 1.05f;
        var groan = new VocalTract(Length: 1, Roughness: 0.3f, Breath: 0.4f).Call(dice, length,
            Envelope.Glide((0, 215), (0.1f, 255), (0.5f, 165), (length, 92)),
            Envelope.Line((0, 0), (0.05f, 0.85f), (0.3f, 0.7f), (0.6f, 0.35f), (length, 0)),
            (0, Vowel.A), (0.3f, Vowel.Uh), (0.7f, Vowel.U), (length, Vowel.Hum));
        return new Sound(1.35f).Add(groan, 0.9f)
            .Add(BodyImpacts.Thump(dice, lowest: 105, seconds: 0.3f), peak: 0.5f, startSeconds: 0.52f)
            .Add(Mail.Clatter(dice, seconds: 0.55f, lowest: 1250, bounces: 4), 0.16f, 0.72f)
            .Near(dice, 0.14f);
    }

    /// <summary>A whistle of two slow notes in the dark, which the valley echoes.</summary>
    public static Sound StalkingWhistle(Dice dice)
    {
        const float length = 2.2f;
        var pitch = Envelope.Glide((0, 1080), (0.12f, 1240), (0.5f, 1225), (0.62f, 1650), (0.8f, 1730),
            (1.25f, 1640), (1.45f, 1180));
        var gain = Envelope.Line((0, 0), (0.08f, 0.6f), (0.45f, 0.8f), (0.55f, 0.35f), (0.68f, 1), (1.1f, 0.8f), (1.42f, 0));
        return Whistling.Call(dice, length, pitch * Envelope.Unsteady(dice, 0.012f, 5, length), gain, 0.28f).Valley(dice, 0.45f);
    }

    /// <summary>Adds the breath that is left when the voice stops.</summary>
    private static Sound Exhale(Dice dice, Sound cry, float level)
    {
        var breath = new VocalTract(1, 0, 3).Call(dice, seconds: 0.3f, pitch: 0, Envelope.Line((0, 0), (0.08f, 0.5f), (0.3f, 0)), (0, Vowel.Uh),
            (0.3f, Vowel.U)).HighPass(500);
        return new Sound(cry.Seconds + 0.16f).Add(cry, 1).Add(breath, level, cry.Seconds - 0.15f);
    }

    /// <summary>Returns the effort of a cry: full after the rise, and then ever less until the air is gone.</summary>
    private static Envelope Effort(float rise, float length, float top) =>
        Envelope.Line((0, 0), (rise, top), (length * 0.4f, top * 0.85f), (length * 0.75f, top * 0.4f), (length, 0));
}
