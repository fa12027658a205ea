using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>
/// Sounds of hundreds of men as one loop. A few dozen strokes, steps and shouts are made once and laid down again and again, at random
/// moments and strengths.
/// </summary>
public static class Crowds
{
    /// <summary>A dozen men fight: single strokes with pauses between them.</summary>
    public static Sound Skirmish(Dice dice) => Fight(dice, seconds: 13, blows: 40, shouts: 9, hum: 0.2f);

    /// <summary>Hundreds of men fight: no stroke stands out, and the whole field hums.</summary>
    public static Sound Battle(Dice dice) => Fight(dice, seconds: 11, blows: 330, shouts: 70, hum: 0.6f);

    /// <param name="hum">Peak of the low hum of the whole field, below which single blows are heard.</param>
    private static Sound Fight(Dice dice, float seconds, int blows, int shouts, float hum)
    {
        var loop = new Sound(seconds);
        var strokes = WithOtherPitches(dice, MakeTakes(dice, count: 14, take => Melee.Blow(dice, take), cutoff: 3600));
        for (var i = 0; i < blows; i++) AddOne(dice, loop, strokes, i, blows, softest: 0.12f, loudest: 0.6f);
        var voices = MakeTakes(dice, count: 12, take => Shout(dice, take), cutoff: 2600);
        for (var i = 0; i < shouts; i++) AddOne(dice, loop, voices, i, shouts, softest: 0.14f, loudest: 0.65f);

        // The hum has a deep part and a softer, higher one, which surge together.
        var surge = Envelope.Unsteady(dice, depth: 0.3f, rate: 0.7f, seconds);
        return loop
            .Add(Outdoors.Loop(dice, seconds, air => air.Band(95, 0.5f)
                .Shape(surge * Envelope.Unsteady(dice, 0.4f, 7, seconds))), hum)
            .Add(Outdoors.Loop(dice, seconds, air => air.Band(700, 0.5f)
                .Shape(surge * Envelope.Unsteady(dice, 0.5f, 12, seconds))), hum * 0.3f);
    }

    /// <summary>Some twenty men march with their gear on a dry track, loosely in step.</summary>
    public static Sound March(Dice dice)
    {
        // Seconds from one step to the next, and the number of steps until the loop repeats.
        const float beat = 0.53f;
        const int beats = 14;
        var loop = new Sound(beats * beat);
        var steps = MakeTakes(dice, count: 12, _ => Footsteps.Dirt(dice), cutoff: 3800);
        var gear = MakeTakes(dice, count: 6, _ => Grains.Pour(dice, seconds: 0.16f, count: 12, Envelope.Hit(0.02f, 0.2f), Material.Ring,
            (2300, 5200), hardness: 9000), cutoff: 5200);
        for (var at = 0; at < beats; at++)
        {
            // Two in three keep step, the others walk at random moments.
            for (var man = 0; man < 22; man++)
                loop.AddLooped(steps[dice.Below(steps.Length)], dice.Between(0.12f, 0.45f),
                    beat * (at + 1 + (man % 3 > 0 ? 0.13f * dice.Bell() : dice.Next())));
            // Their gear clinks as the feet come down, and all feet together make a thump, which is louder at every second step.
            for (var i = 0; i < 3; i++)
                loop.AddLooped(gear[dice.Below(gear.Length)], dice.Between(0.03f, 0.1f), beat * (at + 1.1f + 0.2f * dice.Bell()));
            loop.AddLooped(BodyImpacts.Thump(dice, dice.Vary(84, 0.15f), 0.22f), at % 2 == 0 ? 0.42f : 0.32f, beat * (at + 0.99f));
        }
        return loop.Add(Outdoors.Loop(dice, beats * beat, air => air.Band(1400, 0.5f)
            .Shape(Envelope.Unsteady(dice, 0.4f, 6, beats * beat))), 0.06f);
    }

    /// <summary>Men cheer with one breath, but each with a voice of his own.</summary>
    public static Sound Cheer(Dice dice)
    {
        var sound = new Sound(2.6f);
        for (var i = 0; i < 7; i++)
        {
            var length = dice.Between(0.8f, 1.25f);
            var pitch = dice.Between(190, 330);
            var call = new VocalTract(dice.Vary(1.02f, 0.08f), dice.Between(0.35f, 0.7f), 0.4f).Call(dice, length,
                Envelope.Glide((0, pitch * 0.8f), (0.14f, pitch * 1.15f), (length * 0.7f, pitch * 1.08f), (length, pitch * 0.7f))
                    * Envelope.Unsteady(dice, 0.04f, 9, length),
                Envelope.Line((0, 0), (0.07f, 0.8f), (0.2f, 1), (length * 0.7f, 0.85f), (length, 0)),
                (0, Vowel.U), (0.16f, Vowel.A), (length, Vowel.Ae));
            call = Voices.Shrill(call, 0.7f);
            // Each voice is heard three times, at other speeds and ever later, so that seven men sound like twenty.
            for (var copy = 0; copy < 3; copy++)
                sound.Add(copy == 0 ? call : call.Copy().ChangeSpeed(dice.Between(0.86f, 1.14f)), dice.Between(0.35f, 0.8f),
                    0.24f * dice.Next() + 0.42f * copy * dice.Next());
        }
        return sound.Saturate(1.2f).Valley(dice, 0.2f);
    }

    /// <summary>Returns one of the cries of close combat, chosen by the take's number.</summary>
    private static Sound Shout(Dice dice, Take take) => take.Of<Func<Dice, Take, Sound>>(
        Voices.ThrallPain, Voices.HeroPain, Voices.WarCry, Voices.ThrallPain, Voices.ThrallDeath)(dice, new Take(take.Number));

    /// <summary>Makes some takes of a sound, dulled as if heard from the camera.</summary>
    /// <param name="cutoff">Hertz above which they are dulled, which differs a little from take to take.</param>
    private static Sound[] MakeTakes(Dice dice, int count, Func<Take, Sound> make, float cutoff) =>
        [.. Enumerable.Range(0, count).Select(i => make(new Take(i)).LowPass(dice.Vary(cutoff, 0.3f)))];

    /// <summary>
    /// Adds a lower and a higher copy of each sound, since steel repeated a hundred times at one pitch would become a whistle.
    /// </summary>
    private static Sound[] WithOtherPitches(Dice dice, Sound[] takes) =>
    [
        .. takes, .. takes.Select(take => take.Copy().ChangeSpeed(dice.Between(0.78f, 0.96f))),
        .. takes.Select(take => take.Copy().ChangeSpeed(dice.Between(1.05f, 1.3f))),
    ];

    /// <summary>
    /// Adds one of the takes to a loop. The loop is divided into as many parts as there are sounds to add, and each falls on a random
    /// moment of its own part, so that they are spread evenly.
    /// </summary>
    private static void AddOne(Dice dice, Sound loop, Sound[] takes, int part, int parts, float softest, float loudest)
    {
        // Most are far away and soft, which the third power of the random number achieves.
        loop.AddLooped(takes[dice.Below(takes.Length)], softest + (loudest - softest) * MathF.Pow(dice.Next(), 3),
            loop.Seconds * (part + dice.Next()) / parts);
    }
}
