using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of a tower: builders, a new level, fire, and its fall.</summary>
public static class TowerSounds
{
    /// <summary>One stroke of work: chisel, mallet, a stone set into mortar, or a saw.</summary>
    public static Sound Stroke(Dice dice, Take take) =>
        take.Of<Func<Dice, Sound>>(Chisel, Mallet, Chisel, StoneSet, Mallet, Saw, Chisel, Mallet)(dice).Near(dice, 0.14f);

    /// <summary>A tower gains a level: the rope runs, stones are set one on another, and the last closes the ring.</summary>
    public static Sound Rises(Dice dice)
    {
        var sound = new Sound(2.9f);
        var rope = Friction.Slips(dice, seconds: 1.1f, Envelope.Line((0, 40), (1.1f, 105)), unrest: 0.6f, Envelope.Swell(0.6f, 1.1f, 0.8f))
            .Through(Material.Wood.Piece(dice, lowest: 480, hardness: 4200));
        sound.Add(rope, 0.2f);
        for (var i = 0; i < 5; i++)
            sound.Add(Ringing.Strike(dice, Material.Stone, 300 * MathF.Pow(1.122f, i), hardness: 2600, seconds: 0.16f), 0.4f + 0.05f * i,
                0.1f + 0.2f * i)
                .Add(Ringing.Strike(dice, Material.Earth, 105 + 6 * i, 500, 0.2f), 0.35f, 0.1f + 0.2f * i);
        return sound
            .Add(SiegeSounds.Boom(dice, lowest: 70, seconds: 0.6f), peak: 0.8f, startSeconds: 1.2f)
            .Add(Ringing.Strike(dice, Material.Stone, 250, 3000, 0.24f), 0.7f, 1.2f)
            .Add(WarSignals.Lute(dice, note: 294, fall: 1.1f, softness: 0.4f, seconds: 1.3f), 0.34f, 1.23f)
            .Add(WarSignals.Lute(dice, 440, 1.1f, 0.4f, 1.3f), 0.34f, 1.31f)
            .Add(WarSignals.Lute(dice, 587, 1.1f, 0.35f, 1.3f), 0.32f, 1.39f)
            .Add(WarSignals.Bowl(dice, note: 294, seconds: 1.5f), 0.2f, 1.23f)
            .Add(Grains.Pour(dice, seconds: 0.6f, count: 26, Envelope.Hit(0.05f, 0.7f), Material.Stone, (900, 3600), hardness: 5000), 0.12f, 1.25f)
            .Near(dice, 0.14f);
    }

    /// <summary>Beams and thatch burn: a low roar that swells and sinks, sap that bursts, and now and then a beam that breaks.</summary>
    public static Sound Burns(Dice dice)
    {
        const float length = 9;
        var breath = Envelope.Unsteady(dice, 0.35f, 2.2f, length);
        var loop = new Sound(length)
            .Add(Outdoors.Loop(dice, length, air => air.Band(95, 0.6f).Shape(breath * Envelope.Unsteady(dice, 0.35f, 8, length))),
                0.5f)
            .Add(Outdoors.Loop(dice, length, air => air.Band(360, 0.5f).Shape(breath * Envelope.Unsteady(dice, 0.5f, 13, length))),
                0.3f)
            .Add(Outdoors.Loop(dice, length, air => air.HighPass(2400).Shape(breath * Envelope.Unsteady(dice, 0.6f, 9, length))),
                0.08f);
        for (var burst = 0; burst < 60; burst++)
        {
            var time = length * dice.Next();
            for (var i = 1 + (int)(8 * dice.Next() * dice.Next()); i > 0; i--, time += dice.Between(0.004f, 0.05f))
                loop.AddLooped(Ringing.Strike(dice, Material.Wood with { Quality = 6 }, dice.Between(800, 4200), 12000, 0.03f),
                    0.05f + 0.6f * MathF.Pow(dice.Next(), 4), time);
        }
        foreach (var time in (ReadOnlySpan<float>)[1.7f, 5.2f, 7.6f])
            loop.AddLooped(Rubble.Planks(dice).LowPass(2600), dice.Between(0.3f, 0.5f), time);
        return loop;
    }

    /// <summary>A fire takes hold: air is drawn in, then it roars.</summary>
    public static Sound Catches(Dice dice) => new Sound(1.5f)
        .Add(Air.White(dice, 1.4f).Band(Envelope.Line((0, 260), (0.35f, 900), (1.4f, 300)), 0.6f)
            .Shape(Envelope.Line((0, 0), (0.3f, 1), (0.6f, 0.6f), (1.4f, 0)) * Envelope.Unsteady(dice, 0.4f, 16, 1.4f)), 0.9f)
        .Add(Air.White(dice, 1.2f).LowPass(150, 0.9f).Shape(Envelope.Line((0, 0), (0.28f, 1), (1.2f, 0))), 0.7f)
        .Add(Grains.Pour(dice, 1, 50, Envelope.Line((0, 0), (0.4f, 1), (1, 0.1f)), Material.Wood, (1200, 4000), 12000), 0.25f,
            0.2f);

    /// <summary>
    /// A tower falls: a corner gives way, the tower leans and groans, then all of it comes down and rolls out into the valley.
    /// </summary>
    public static Sound Falls(Dice dice)
    {
        const float down = 0.9f;
        var lean = Friction.Slips(dice, down, Envelope.Line((0, 26), (down, 88)), 0.7f, Envelope.Line((0, 0.3f), (down, 1)))
            .Through(Material.Board.Piece(dice, 210, 2600));
        var slide = Envelope.Line((0, 0.3f), (0.5f, 1), (1.3f, 0.7f), (2.6f, 0));
        return new Sound(4.4f)
            .Add(Rubble.Crack(dice), 0.75f)
            .Add(lean, 0.4f, 0.08f)
            .Add(Grains.Pour(dice, 0.7f, 40, Envelope.Line((0, 0.2f), (0.7f, 1)), Material.Stone, (260, 1400), 2600), 0.35f, 0.05f)
            .Add(SiegeSounds.Boom(dice, 44, 1.7f), 1, down)
            .Add(Rubble.Planks(dice), 0.4f, down - 0.05f)
            .Add(Air.White(dice, 2.6f).LowPass(Envelope.Line((0, 900), (0.4f, 700), (2.6f, 160)))
                .Shape(slide * Envelope.Unsteady(dice, 0.5f, 11, 2.6f)), 0.7f, down)
            .Add(Grains.Pour(dice, 2.6f, 90, slide, Material.Stone, (110, 420), 1400), 0.9f, down)
            .Add(Grains.Pour(dice, 2.8f, 420, slide, Material.Stone, (420, 3200), 5000), 0.6f, down + 0.05f)
            .Add(SiegeSounds.Boom(dice, 56, 0.9f), 0.8f, down + 1.2f)
            .Saturate(1.7f).Valley(dice, 0.18f);
    }

    private static Sound Chisel(Dice dice) => new Sound(0.26f)
        .Add(Ringing.Strike(dice, Material.Iron with { MaxRingSeconds = 0.16f }, dice.Vary(1750, 0.12f), 8000, 0.2f), 0.5f)
        .Add(Ringing.Strike(dice, Material.Stone, dice.Vary(620, 0.15f), 5000, 0.12f), 0.8f)
        .Add(Grains.Pour(dice, 0.14f, 12, Envelope.Hit(0.02f, 0.2f), Material.Stone, (1800, 5200), 8000), 0.25f, 0.02f);

    private static Sound Mallet(Dice dice) => new Sound(0.3f)
        .Add(Ringing.Strike(dice, Material.Wood, dice.Vary(390, 0.15f), 2400, 0.16f), 0.85f)
        .Add(Ringing.Strike(dice, Material.Board, dice.Vary(150, 0.15f), 1100, 0.26f), 0.7f)
        .Add(Air.Puff(dice, centre: 1500, sharpness: 0.6f, rise: 0.001f, fall: 0.03f), 0.24f);

    private static Sound StoneSet(Dice dice) => new Sound(0.5f)
        .Add(Friction.Scrape(dice, seconds: 0.2f, pitch: 850, Envelope.Swell(0.12f, 0.2f, 0.8f)), 0.3f)
        .Add(Ringing.Strike(dice, Material.Stone with { Quality = 14 }, dice.Vary(280, 0.12f), 2000, 0.16f), 0.85f, 0.16f)
        .Add(Ringing.Strike(dice, Material.Earth, dice.Vary(115, 0.12f), 500, 0.2f), 0.7f, 0.16f);

    private static Sound Saw(Dice dice)
    {
        var teeth = Envelope.Swell(0.16f, 0.32f, 0.7f) + Envelope.Swell(0.14f, 0.3f, 0.7f).From(0.33f) * 0.8f;
        var rasp = Friction.Slips(dice, 0.64f, Envelope.Line((0, 210), (0.16f, 330), (0.33f, 200), (0.5f, 300), (0.64f, 200)),
            0.3f, teeth);
        return new Sound(0.68f)
            .Add(rasp.Through(Material.Wood.Piece(dice, 700, 7000)), 0.6f)
            .Add(Air.White(dice, 0.64f).Band(2400, 0.7f).Shape(teeth * Envelope.Unsteady(dice, 0.5f, 60, 0.64f)), 0.4f);
    }
}
