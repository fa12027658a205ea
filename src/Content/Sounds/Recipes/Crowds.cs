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
    public static Sound Skirmish(Dice dice) => Fight(dice, 13, blows: 40, shouts: 9, ground: 0.2f);

    /// <summary>Hundreds of men fight: no stroke stands out, and the whole field hums.</summary>
    public static Sound Battle(Dice dice) => Fight(dice, 11, blows: 330, shouts: 70, ground: 0.6f);

    private static Sound Fight(Dice dice, float length, int blows, int shouts, float ground)
    {
        var loop = new Sound(length);
        var strokes = Spread(dice, Few(dice, count: 14, take => Melee.Blow(dice, take), cutoff: 3600));
        for (var i = 0; i < blows; i++) Lay(dice, loop, strokes, i, blows, softest: 0.12f, loudest: 0.6f);
        var voices = Few(dice, 12, take => Shout(dice, take), 2600);
        for (var i = 0; i < shouts; i++) Lay(dice, loop, voices, i, shouts, 0.14f, 0.65f);
        var surge = Envelope.Unsteady(dice, 0.3f, 0.7f, length);
        return loop
            .Add(Outdoors.Loop(dice, length, air => air.Band(95, 0.5f)
                .Shape(surge * Envelope.Unsteady(dice, 0.4f, 7, length))), ground)
            .Add(Outdoors.Loop(dice, length, air => air.Band(700, 0.5f)
                .Shape(surge * Envelope.Unsteady(dice, 0.5f, 12, length))), ground * 0.3f);
    }

    /// <summary>Some twenty men march with their gear on a dry track, loosely in step.</summary>
    public static Sound March(Dice dice)
    {
        const float beat = 0.53f;
        const int beats = 14;
        var loop = new Sound(beats * beat);
        var steps = Few(dice, 12, _ => Footsteps.Dirt(dice), 3800);
        var gear = Few(dice, 6, _ => Grains.Pour(dice, seconds: 0.16f, count: 12, Envelope.Hit(0.02f, 0.2f), Material.Ring, (2300, 5200),
            hardness: 9000), 5200);
        for (var at = 0; at < beats; at++)
        {
            // Two in three keep step, the others walk at random moments.
            for (var man = 0; man < 22; man++)
                loop.AddLooped(steps[dice.Below(steps.Length)], dice.Between(0.12f, 0.45f),
                    beat * (at + 1 + (man % 3 > 0 ? 0.13f * dice.Bell() : dice.Next())));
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
            for (var copy = 0; copy < 3; copy++)
                sound.Add(copy == 0 ? call : call.Copy().ChangeSpeed(dice.Between(0.86f, 1.14f)), dice.Between(0.35f, 0.8f),
                    0.24f * dice.Next() + 0.42f * copy * dice.Next());
        }
        return sound.Saturate(1.2f).Valley(dice, 0.2f);
    }

    private static Sound Shout(Dice dice, Take take) => take.Of<Func<Dice, Take, Sound>>(
        Voices.ThrallPain, Voices.HeroPain, Voices.WarCry, Voices.ThrallPain, Voices.ThrallDeath)(dice, new Take(take.Number));

    /// <summary>Makes a few variants of a sound, dulled as if heard from the camera.</summary>
    private static Sound[] Few(Dice dice, int count, Func<Take, Sound> make, float cutoff) =>
        [.. Enumerable.Range(0, count).Select(i => make(new Take(i)).LowPass(dice.Vary(cutoff, 0.3f)))];

    /// <summary>
    /// Adds a lower and a higher copy of each sound, since steel repeated a hundred times at one pitch would become a whistle.
    /// </summary>
    private static Sound[] Spread(Dice dice, Sound[] few) =>
    [
        .. few, .. few.Select(one => one.Copy().ChangeSpeed(dice.Between(0.78f, 0.96f))),
        .. few.Select(one => one.Copy().ChangeSpeed(dice.Between(1.05f, 1.3f))),
    ];

    private static void Lay(Dice dice, Sound loop, Sound[] few, int turn, int turns, float softest, float loudest) =>
        loop.AddLooped(few[dice.Below(few.Length)], softest + (loudest - softest) * MathF.Pow(dice.Next(), 3),
            loop.Seconds * (turn + dice.Next()) / turns);
}
