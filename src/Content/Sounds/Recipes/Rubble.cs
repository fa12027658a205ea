using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of thrown boulders, and of stone, wood and clay that break.</summary>
public static class Rubble
{
    public static Sound Throw(Dice dice)
    {
        var length = dice.Between(0.55f, 0.66f);
        return Air.Cut(dice, length, Envelope.Swell(length * 0.35f, length, 0.7f), dice.Vary(210, 0.14f), 0.22f)
            .Add(Air.Puff(dice, centre: 120, sharpness: 0.8f, rise: 0.06f, fall: 0.3f), peak: 0.6f, startSeconds: 0.05f)
            .Add(Grains.Pour(dice, seconds: 0.3f, count: 16, Envelope.Hit(0.05f, 0.5f), Material.Stone, (900, 3000), hardness: 6000), 0.13f, 0.06f);
    }

    /// <summary>A knife or a sling stone turns over in the air. Each turn shows its flat side once.</summary>
    public static Sound LightThrow(Dice dice)
    {
        var length = dice.Between(0.36f, 0.44f);
        var turns = dice.Between(15, 22);
        var flat = new Envelope(time => 0.55f + 0.45f * MathF.Sin(MathF.Tau * turns * time));
        return Air.Cut(dice, length, Envelope.Swell(length * 0.3f, length, 0.6f), dice.Vary(1150, 0.16f), 0.3f).Shape(flat);
    }

    public static Sound Knock(Dice dice) => new Sound(0.34f)
        .Add(Ringing.Strike(dice, Material.Stone, lowest: 620, hardness: 5000, seconds: 0.25f), 0.8f)
        .Add(Ringing.Strike(dice, Material.Stone, 880, 5000, 0.2f), 0.4f, 0.011f)
        .Add(Ringing.Strike(dice, Material.Earth, 120, 400, 0.3f), 0.16f)
        .Add(Air.White(dice, 0.2f).Band(Envelope.Slide(2800, 900, 0.08f), 0.6f).Shape(Envelope.Hit(0.001f, 0.1f)), 0.25f)
        .Add(Grains.Pour(dice, 0.22f, 20, Envelope.Hit(0.02f, 0.3f), Material.Stone, (1200, 4500), 8000), 0.2f, 0.02f)
        .Saturate(1.8f).Near(dice, 0.14f);

    public static Sound Fall(Dice dice)
    {
        var length = dice.Between(1.35f, 1.65f);
        var slide = Envelope.Line((0, 0.5f), (0.12f, 1), (length * 0.45f, 0.6f), (length * 0.9f, 0.06f), (length, 0));
        var rumble = Air.White(dice, length).LowPass(Envelope.Line((0, 420), (length, 150)))
            .Shape(slide * Envelope.Unsteady(dice, 0.45f, 11, length));
        return new Sound(length + 0.1f)
            .Add(Grains.Pour(dice, length, 44, slide, Material.Stone, (130, 480), 1500), 0.8f)
            .Add(Grains.Pour(dice, length, 380, slide, Material.Stone, (450, 3600), 5000), 0.55f)
            .Add(Air.White(dice, length).Band(Envelope.Line((0, 1500), (length, 700)), 0.5f)
                .Shape(slide * Envelope.Unsteady(dice, 0.4f, 24, length)), 0.2f)
            .Add(rumble, 0.65f).Near(dice, 0.14f);
    }

    public static Sound Crack(Dice dice)
    {
        var sound = new Sound(0.62f);
        var time = 0f;
        for (var i = 0; i < 4; i++)
        {
            sound.Add(Ringing.Strike(dice, Material.Stone, dice.Between(280, 620), 7000, 0.16f), 0.9f - 0.2f * i, time)
                .Add(Air.Puff(dice, dice.Between(2000, 4200), 0.5f, 0.0005f, 0.05f), 0.6f - 0.13f * i, time);
            time += dice.Between(0.012f, 0.05f);
        }
        return sound.Add(Ringing.Strike(dice, Material.Earth, dice.Vary(88, 0.2f), 380, 0.4f), 0.5f)
            .Add(Grains.Pour(dice, 0.5f, 110, Envelope.Hit(0.03f, 1), Material.Stone, (600, 3400), 7000), 0.7f, 0.03f)
            .Saturate(2.5f).Near(dice, 0.14f);
    }

    /// <summary>A board bends until its fibres tear, and its pieces fall and roll.</summary>
    public static Sound Planks(Dice dice)
    {
        const float tear = 0.34f;
        var sound = new Sound(0.95f);
        // Fibres snap one after another, each with a brighter sound than the plank itself.
        for (var i = 0; i < 22; i++)
        {
            var time = 0.28f * MathF.Pow(dice.Next(), 1.3f);
            sound.Add(Ringing.Strike(dice, Material.Wood, dice.Between(420, 1500), 10000, 0.14f),
                dice.Between(0.25f, 0.75f), i == 0 ? 0 : time);
        }
        var fibres = Friction.Slips(dice, tear, Envelope.Line((0, 520), (0.14f, 300), (tear, 90)), 0.95f,
            Envelope.Hit(0.002f, tear * 1.3f))
            .Through(Material.Wood.Piece(dice, dice.Vary(820, 0.2f), 11000));
        var splinters = Air.White(dice, tear).HighPass(2200).Shape(Envelope.Hit(0.001f, tear) * Envelope.Unsteady(dice, 0.8f, 110, tear));
        sound.Add(fibres, 0.5f).Add(splinters, 0.34f)
            .Add(Ringing.Strike(dice, Material.Board, dice.Vary(135, 0.2f), 900, 0.3f), 0.75f);
        for (var piece = 0; piece < 3; piece++)
        {
            var (time, lowest, force) = (dice.Between(0.3f, 0.55f), dice.Between(230, 560), dice.Between(0.3f, 0.55f));
            for (var bounce = 0; bounce < 3; bounce++, time += dice.Between(0.04f, 0.09f), force *= 0.5f)
                sound.Add(Ringing.Strike(dice, Material.Board, dice.Vary(lowest, 0.1f), 3600, 0.18f), force, time);
        }
        var dust = Air.White(dice, 0.7f).Band(Envelope.Line((0, 1500), (0.7f, 500)), 0.5f)
            .Shape(Envelope.Hit(0.02f, 0.8f) * Envelope.Unsteady(dice, 0.6f, 26, 0.7f));
        return sound.Add(dust, 0.1f, 0.02f).Saturate(2.4f).Near(dice, 0.14f);
    }

    public static Sound Jar(Dice dice) => new Sound(0.75f)
        .Add(Ringing.Strike(dice, Material.Clay, dice.Vary(390, 0.18f), 5000, 0.2f), 0.8f)
        .Add(Air.Puff(dice, 2600, 0.5f, 0.0006f, 0.05f), 0.5f)
        .Add(Grains.Pour(dice, 0.6f, 70, Envelope.Hit(0.03f, 1.1f), Material.Clay, (1200, 4600), 9000), 0.9f, 0.012f)
        .Near(dice, 0.12f);
}
