using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Steps of one soft leather boot, heel first, on five grounds.</summary>
public static class Footsteps
{
    /// <summary>Paving slab, which rings less because it lies in earth.</summary>
    private static readonly Material Flag = Material.Stone with { Quality = 11 };

    /// <summary>Fade-in of a step: felt and leather under the sole take away the click of hard ground.</summary>
    private static readonly Envelope Soft = Envelope.Line((0, 0), (0.005f, 1));

    public static Sound Grass(Dice dice) => new Sound(0.4f)
        .Add(Boot(dice, dice.Vary(105, 0.3f), 500), dice.Between(0.45f, 1))
        .Add(Stalks(dice, dice.Between(0.18f, 0.32f)), dice.Between(0.3f, 0.8f), 0.004f)
        .Near(dice, 0.07f);

    public static Sound Dirt(Dice dice) => new Sound(0.3f)
        .Add(Boot(dice, dice.Vary(128, 0.3f), 900), dice.Between(0.2f, 0.8f))
        .Add(Roll(dice, seconds: 0.2f, grains: 48, (900, 4200), hardness: 6000), dice.Between(0.2f, 0.7f), 0.004f)
        .Add(Air.Puff(dice, dice.Vary(1050, 0.4f), sharpness: 0.6f, rise: 0.008f, fall: 0.14f), dice.Between(0.3f, 0.8f))
        .Add(Air.Puff(dice, dice.Vary(1500, 0.25f), 0.6f, 0.02f, 0.12f), 0.3f, dice.Between(0.06f, 0.1f));

    public static Sound Stone(Dice dice) => new Sound(0.26f)
        .Add(Ringing.Strike(dice, Flag, dice.Vary(330, 0.25f), hardness: 1300, seconds: 0.12f), 0.5f)
        .Add(Air.Puff(dice, dice.Vary(700, 0.25f), 0.7f, 0.006f, 0.13f), 0.75f)
        .Add(Ringing.Strike(dice, Flag, dice.Vary(420, 0.25f), 1000, 0.1f).Shape(Soft), 0.24f, dice.Between(0.07f, 0.1f))
        .Add(Roll(dice, 0.16f, 16, (1800, 5000), 6000), peak: 0.18f, startSeconds: 0.02f)
        .Add(Air.Puff(dice, 2300, 0.6f, 0.03f, 0.1f), 0.1f, 0.03f)
        .HighPass(110).Shape(Soft).Near(dice, 0.14f);

    public static Sound Wood(Dice dice, Take take) => new Sound(0.34f)
        .Add(Ringing.Strike(dice, Material.Board, dice.Vary(take.Of(168f, 138f, 205f), 0.05f), 1300, 0.3f), 0.6f)
        .Add(Ringing.Strike(dice, Material.Board, dice.Vary(215, 0.2f), 1100, 0.22f).Shape(Soft), 0.28f,
            dice.Between(0.075f, 0.11f))
        .Add(Air.Puff(dice, 700, 0.6f, 0.006f, 0.12f), 0.5f)
        .HighPass(95).Shape(Soft).Near(dice, 0.12f);

    public static Sound Mud(Dice dice)
    {
        var suck = Air.White(dice, 0.2f).Band(Envelope.Line((0, 420), (0.13f, 1500), (0.2f, 2300)), 2.2f)
            .Shape(Envelope.Swell(0.12f, 0.2f, 1) * Envelope.Unsteady(dice, 0.6f, 45, 0.2f));
        return new Sound(0.5f)
            .Add(Boot(dice, dice.Vary(110, 0.2f), 500), 0.6f)
            .Add(Air.White(dice, 0.14f).Band(Envelope.Slide(2600, 700, 0.12f), 0.8f).Shape(Envelope.Hit(0.006f, 0.16f)), 0.5f)
            .Add(Blades.Wet(dice, seconds: 0.22f, bubbles: 26), 0.5f, 0.02f)
            .Add(suck, 0.4f, dice.Between(0.13f, 0.17f))
            .Near(dice, 0.07f);
    }

    /// <summary>Returns a boot's step: the heel lands, then the sole rolls down more softly.</summary>
    private static Sound Boot(Dice dice, float lowest, float hardness) => new Sound(0.24f)
        .Add(Ringing.Strike(dice, Material.Earth, lowest, hardness, 0.2f).ChangeSpeed(Envelope.Slide(1.4f, 1, 0.04f)), 1)
        .Add(Ringing.Strike(dice, Material.Earth, lowest * 1.3f, hardness * 0.6f, 0.14f).Shape(Soft), 0.34f,
            dice.Between(0.06f, 0.1f));

    private static Sound Roll(Dice dice, float seconds, int grains, (float, float) size, float hardness)
    {
        var sole = dice.Between(0.3f, 0.5f) * seconds;
        var press = Envelope.Hit(0.002f, 0.09f) + Envelope.Hit(0.02f, 0.14f).From(sole) * 0.6f;
        return Grains.Pour(dice, seconds, grains, press, Material.Stone, size, hardness);
    }

    /// <summary>Returns the rustle of dry stalks that bend, brush the boot and spring back.</summary>
    private static Sound Stalks(Dice dice, float seconds)
    {
        var sound = new Sound(seconds + 0.05f);
        for (var i = 0; i < 26; i++)
            sound.Add(Air.Puff(dice, dice.Between(1100, 5200), 0.8f, dice.Between(0.002f, 0.012f), dice.Between(0.012f, 0.05f)),
                (0.1f + dice.Next() * dice.Next()) * (1 - 0.5f * i / 26), seconds * MathF.Pow((i + dice.Next()) / 26, 1.3f));
        return sound.Add(Air.Puff(dice, 1300, 0.5f, 0.03f, seconds * 0.8f), 0.4f);
    }
}
