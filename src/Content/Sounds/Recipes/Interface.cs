using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of chests, coins, and the interface's panels of limestone and bronze.</summary>
public static class Interface
{
    /// <summary>Boxwood held between two fingers, which knocks without ringing.</summary>
    private static readonly Material Boxwood = Material.Wood with { Quality = 9 };

    public static Sound Click(Dice dice, Take take) => new Sound(0.1f)
        .Add(Ringing.Strike(dice, Boxwood, dice.Vary(take.Of(620f, 500f, 760f), 0.04f), hardness: 3600, seconds: 0.08f), 0.8f)
        .Add(Ringing.Strike(dice, Material.Stone, dice.Vary(take.Of(1900f, 2700f, 1400f), 0.1f), 6000, 0.05f), 0.5f)
        .Add(Air.Puff(dice, centre: 2400, sharpness: 0.7f, rise: 0.0008f, fall: 0.012f), 0.25f)
        .HighPass(220);

    public static Sound Confirm(Dice dice) => new Sound(0.6f)
        .Add(Click(dice, default), 0.45f)
        .Add(WarSignals.Lute(dice, note: 294, fall: 0.55f, softness: 0.45f, seconds: 0.5f), peak: 0.6f, startSeconds: 0.01f)
        .Add(WarSignals.Lute(dice, 392, 0.5f, 0.4f, 0.45f), 0.5f, 0.085f)
        .Near(dice, 0.1f);

    /// <summary>A bronze bowl is struck, strings run up over it, and the bowl goes on humming.</summary>
    public static Sound BoonPick(Dice dice)
    {
        var sound = new Sound(1.7f)
            .Add(WarSignals.Bowl(dice, note: 294, seconds: 1.6f), 0.55f)
            .Add(WarSignals.Bowl(dice, 587, 1.4f), 0.4f, 0.09f)
            .Add(WarSignals.Bowl(dice, 880, 1.2f), 0.25f, 0.21f);
        var notes = (ReadOnlySpan<float>)[294, 440, 587, 740, 880];
        for (var i = 0; i < notes.Length; i++)
            sound.Add(WarSignals.Lute(dice, notes[i], 0.9f, 0.3f, 1), 0.42f - 0.03f * i, 0.055f * i + 0.006f * dice.Next());
        var glitter = Grains.Pour(dice, seconds: 0.5f, count: 26, Envelope.Swell(0.22f, 0.5f, 1), Material.Coin, (4200, 7600), hardness: 14000);
        return sound.Add(glitter, 0.07f, 0.1f).Shape(Envelope.Line((0, 1), (0.6f, 0.85f), (1.7f, 0))).Near(dice, 0.14f);
    }

    public static Sound Latch(Dice dice) => new Sound(0.4f)
        .Add(Ringing.Strike(dice, Material.Iron, 1050, 7000, 0.16f), 0.5f)
        .Add(Ringing.Strike(dice, Material.Iron, 720, 6000, 0.22f), 0.75f, 0.085f)
        .Add(Ringing.Strike(dice, Material.Board, 190, 1400, 0.26f), 0.7f, 0.087f)
        .Add(Friction.Scrape(dice, seconds: 0.08f, pitch: 3800, Envelope.Swell(0.05f, 0.08f, 1)), 0.14f, 0.005f)
        .Near(dice, 0.12f);

    /// <summary>A heavy lid moves on dry iron hinges: it sticks, groans up a third, catches once more, and comes to rest on its chain.</summary>
    public static Sound Creak(Dice dice)
    {
        const float length = 0.95f;
        var rate = Envelope.Line((0, 18), (0.12f, 46), (0.2f, 150), (0.36f, 205), (0.42f, 120), (0.47f, 190), (0.66f, 262),
            (0.74f, 90), (length, 20));
        var force = Envelope.Line((0, 0.5f), (0.18f, 0.8f), (0.34f, 1), (0.43f, 0.45f), (0.6f, 0.9f), (0.74f, 0.5f), (length, 0));
        var hinge = Friction.Slips(dice, length, rate * Envelope.Unsteady(dice, 0.07f, 9, length), 0.28f,
            force * Envelope.Unsteady(dice, 0.3f, 21, length));
        var lid = hinge.Copy().Through(Material.Board.Piece(dice, lowest: 240, hardness: 2500));
        var iron = hinge.Copy().Through(Material.Iron.Piece(dice, 1450, 9000));
        var air = Air.White(dice, length).Band(Envelope.Line((0, 700), (length, 1500)), 0.6f)
            .Shape(force * Envelope.Unsteady(dice, 0.5f, 40, length));
        return new Sound(length + 0.2f)
            .Add(hinge.Through(Material.Wood.Piece(dice, 760, 7000)), 0.75f).Add(lid, 0.45f).Add(iron, 0.2f).Add(air, 0.07f)
            .Add(Ringing.Strike(dice, Material.Board, 170, 900, 0.25f), 0.35f, length - 0.1f)
            .Add(Grains.Pour(dice, 0.1f, 7, Envelope.Hit(0.01f, 0.2f), Material.Iron, (1300, 2600), 7000), 0.16f, length - 0.09f)
            .Near(dice, 0.16f);
    }

    public static Sound Coins(Dice dice) => new Sound(1.05f)
        .Add(Grains.Pour(dice, 0.62f, 110, Envelope.Line((0, 1), (0.2f, 0.6f), (0.62f, 0.05f)), Material.Coin,
            (3400, 8200), 16000), 0.75f)
        .Add(BodyImpacts.Cloth(dice, 0.2f), 0.16f)
        .Add(BodyImpacts.Tick(dice, lowest: 240, seconds: 0.1f), 0.2f, 0.03f);
}
