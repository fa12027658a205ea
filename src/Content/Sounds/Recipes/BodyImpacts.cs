using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of bodies, of the felt and leather that fighters wear, and of the heart.</summary>
public static class BodyImpacts
{
    /// <summary>A body is mostly water behind a drum of ribs: it gives way, and swings a moment longer than its skin.</summary>
    private static readonly Material Chest = Material.Earth with { Quality = 16, MaxRingSeconds = 0.5f };

    /// <summary>Returns a dull blow on a body, of which every hit is made.</summary>
    public static Sound Thump(Dice dice, float lowest, float seconds) => new Sound(seconds)
        .Add(Ringing.Strike(dice, Chest, lowest * 0.72f, lowest * 1.5f, seconds).ChangeSpeed(Envelope.Slide(1.9f, 1, 0.05f)), 0.8f)
        .Add(Ringing.Strike(dice, Material.Flesh, lowest, lowest * 3, seconds).ChangeSpeed(Envelope.Slide(1.5f, 1, 0.05f)), 1)
        .Add(Air.White(dice, seconds).Band(Envelope.Slide(lowest * 5, lowest * 1.4f, 0.1f), 0.7f)
            .Shape(Envelope.Hit(0.003f, seconds * 0.95f)), 0.45f);

    /// <summary>Returns the sound of sinew and small bones that give way one after another.</summary>
    public static Sound Gristle(Dice dice, float seconds, int count) =>
        Grains.Pour(dice, seconds, count, Envelope.Hit(0.002f, seconds * 1.6f),
            Material.Flesh with { Quality = 8 }, (280, 1100), 3000);

    public static Sound Tick(Dice dice, float lowest, float seconds) =>
        Ringing.Strike(dice, Material.Wood, lowest, lowest * 5, seconds);

    public static Sound Thud(Dice dice)
    {
        var lowest = dice.Vary(112, 0.34f);
        return new Sound(0.42f)
            .Add(Thump(dice, lowest, 0.4f), 0.85f)
            .Add(Ringing.Strike(dice, Material.Board, lowest * dice.Between(2.2f, 3), hardness: 900, seconds: 0.2f), dice.Between(0.05f, 0.5f))
            .Add(Air.White(dice, 0.3f).Band(Envelope.Slide(dice.Vary(640, 0.4f), 200, 0.1f), 0.7f)
                .Shape(Envelope.Hit(0.003f, 0.26f)), dice.Between(0.1f, 0.5f))
            .Saturate(1.2f);
    }

    public static Sound HeavyThump(Dice dice) => new Sound(0.55f)
        .Add(Ringing.Strike(dice, Material.Earth with { Quality = 24 }, 58, 220, 0.5f).ChangeSpeed(Envelope.Slide(1.8f, 1, 0.09f)), 1)
        .Add(Air.Puff(dice, centre: 240, sharpness: 0.6f, rise: 0.003f, fall: 0.24f), 0.45f)
        .Add(Air.Puff(dice, 1300, 0.5f, 0.001f, 0.04f), 0.2f)
        .Saturate(1.6f);

    /// <summary>Felt and wool rub against themselves: folds open one after another.</summary>
    public static Sound Cloth(Dice dice) => Cloth(dice, dice.Between(0.3f, 0.42f));

    public static Sound Cloth(Dice dice, float seconds)
    {
        var sound = new Sound(seconds + 0.06f);
        var folds = (int)(seconds * 75);
        var arms = (First: dice.Between(0.15f, 0.3f), Second: dice.Between(0.55f, 0.75f));
        for (var i = 0; i < folds; i++)
        {
            var arm = dice.Next() < 0.6f ? arms.First : arms.Second;
            var time = Math.Clamp(arm + 0.16f * dice.Bell(), 0, 1) * seconds;
            var fold = Air.Puff(dice, dice.Between(320, 2100), dice.Between(0.6f, 1.6f), dice.Between(0.004f, 0.016f),
                dice.Between(0.02f, 0.07f));
            sound.Add(fold, 0.15f + dice.Next() * dice.Next(), time);
        }
        return sound.Add(Air.Puff(dice, 240, 0.7f, seconds * 0.25f, seconds * 0.7f), 0.35f);
    }

    public static Sound Belt(Dice dice)
    {
        var creak = Friction.Slips(dice, seconds: 0.2f, Envelope.Line((0, 90), (0.2f, 150)), unrest: 0.5f, Envelope.Swell(0.08f, 0.2f, 1))
            .Through(Material.Board.Piece(dice, lowest: 520, hardness: 3000));
        var buckle = Grains.Pour(dice, seconds: 0.16f, count: 5, Envelope.Hit(0.01f, 0.3f), Material.Iron, (1500, 2600), hardness: 7000);
        return new Sound(0.4f).Add(creak, 0.4f).Add(Cloth(dice, 0.2f), 0.3f).Add(buckle, peak: 0.6f, startSeconds: 0.06f)
            .Add(Tick(dice, lowest: 380, seconds: 0.08f), 0.4f, 0.065f);
    }

    public static Sound HeavyCharge(Dice dice) => Strain(dice, length: 1.7f, lowest: 620);

    /// <summary>
    /// Returns the sound of wood, horn and sinew under growing strain: ticks that come ever faster, and a fibre that sings between
    /// them.
    /// </summary>
    public static Sound Strain(Dice dice, float length, float lowest)
    {
        var force = Envelope.Line((0, 0.15f), (length * 0.15f, 0.45f), (length * 0.88f, 1), (length, 0));
        var rise = Envelope.Line((0, 0.85f), (length, 1.35f));
        var ticks = Friction.Slips(dice, length, Envelope.Line((0, 9), (length * 0.5f, 17), (length, 42)), 0.95f, force)
            .Through(Material.Wood.Piece(dice, lowest, 7000)).ChangeSpeed(rise);
        var fibre = Friction.Slips(dice, length, Envelope.Line((0, 170), (length, 390)), 0.2f,
            force * force * Envelope.Swell(0.5f, 1, 2).Every(length * dice.Between(0.2f, 0.27f)))
            .Through(Material.Wood.Piece(dice, lowest * 1.4f, 6000));
        var weight = Air.White(dice, length).LowPass(Envelope.Line((0, 110), (length, 240)))
            .Shape(force * Envelope.Unsteady(dice, 0.3f, 8, length));
        return new Sound(length + 0.06f).Add(ticks.Extend(0.06f), 0.8f).Add(fibre, 0.34f).Add(weight, 0.08f)
            .Shape(Envelope.Line((length - 0.05f, 1), (length + 0.06f, 0)));
    }

    /// <summary>A heart beats: its first valve closes with a deep sound, the second with a shorter and higher one.</summary>
    public static Sound Heartbeat(Dice dice)
    {
        Sound Beat(float lowest, float seconds) => new Sound(seconds)
            .Add(Ringing.Strike(dice, Material.Flesh, lowest, 170, seconds).ChangeSpeed(Envelope.Slide(1.6f, 1, 0.06f)), 1)
            .Add(Air.White(dice, seconds).LowPass(210, 1).Shape(Envelope.Hit(0.012f, seconds * 0.8f)), 0.35f)
            .Shape(Envelope.Line((0, 0), (0.014f, 1)));
        return new Sound(0.62f).Add(Beat(62, 0.3f), 0.9f).Add(Beat(78, 0.22f), 0.6f, 0.27f).Saturate(2.2f).LowPass(420);
    }
}
