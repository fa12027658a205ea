using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Chests, coins and the panels of limestone and bronze.</summary>
public static class Interface
{
    /// <summary>A piece held between two fingers: it answers without singing.</summary>
    private static readonly Material Boxwood = Material.Wood with { Quality = 9 };

    public static Sound Click(Dice dice, Take take) => new Sound(0.1f)
        .Add(Ringing.Strike(dice, Boxwood, dice.Vary(take.Of(620f, 500f, 760f), 0.04f), 3600, 0.08f), 0.8f)
        .Add(Ringing.Strike(dice, Material.Stone, dice.Vary(1900, 0.25f), 6000, 0.05f), 0.5f)
        .Add(Air.Puff(dice, 2400, 0.7f, 0.0008f, 0.012f), 0.25f);

    public static Sound Confirm(Dice dice) => new Sound(0.5f)
        .Add(Click(dice, default), 0.45f)
        .Add(Signals.Lute(dice, 294, 0.5f, 0.7f, 0.45f), 0.6f, 0.01f)
        .Add(Signals.Lute(dice, 440, 0.5f, 0.7f, 0.4f), 0.6f, 0.085f);

    public static Sound BoonPick(Dice dice) => new Sound(1.3f)
        .Add(Ringing.Strike(dice, Material.Bronze, 587, 3800, 1.2f), 0.6f)
        .Add(Ringing.Strike(dice, Material.Bronze, 880, 3800, 1.1f), 0.4f, 0.1f)
        .Add(Signals.Lute(dice, 294, 1, 0.4f, 1), 0.4f)
        .Add(Signals.Lute(dice, 587, 0.9f, 0.35f, 1), 0.35f, 0.05f)
        .Add(Signals.Lute(dice, 740, 0.9f, 0.35f, 1), 0.35f, 0.15f)
        .Shape(Course.Line((0, 1), (0.5f, 0.8f), (1.3f, 0))).Near(dice, 0.14f);

    public static Sound Latch(Dice dice) => new Sound(0.4f)
        .Add(Ringing.Strike(dice, Material.Iron, 1050, 7000, 0.16f), 0.5f)
        .Add(Ringing.Strike(dice, Material.Iron, 720, 6000, 0.22f), 0.75f, 0.085f)
        .Add(Ringing.Strike(dice, Material.Board, 190, 1400, 0.26f), 0.7f, 0.087f)
        .Add(Friction.Scrape(dice, 0.08f, 3800, Course.Swell(0.05f, 0.08f, 1)), 0.14f, 0.005f)
        .Near(dice, 0.12f);

    /// <summary>A dry hinge: single ticks at first, then so many that they sing, and the lid comes to rest in ticks again.</summary>
    public static Sound Creak(Dice dice)
    {
        const float length = 0.85f;
        var rate = Course.Line((0, 22), (0.16f, 60), (0.24f, 210), (0.46f, 330), (0.6f, 250), (0.68f, 70), (length, 24));
        var force = Course.Line((0, 0.5f), (0.2f, 0.7f), (0.42f, 1), (0.62f, 0.6f), (length, 0));
        var hinge = Friction.Slips(dice, length, rate * Course.Unsteady(dice, 0.06f, 7, length), 0.3f, force);
        var lid = hinge.Copy().Through(Material.Board.Piece(dice, 310, 2500));
        return new Sound(length + 0.15f).Add(hinge.Through(Material.Wood.Piece(dice, 980, 7000)), 0.8f).Add(lid, 0.4f).Near(dice, 0.16f);
    }

    public static Sound Coins(Dice dice) => new Sound(1.05f)
        .Add(Grains.Pour(dice, 0.62f, 110, Course.Line((0, 1), (0.2f, 0.6f), (0.62f, 0.05f)), Material.Coin, (2600, 6400), 14000), 0.75f)
        .Add(Thumps.Cloth(dice, 0.2f), 0.16f)
        .Add(Thumps.Tick(dice, 240, 0.1f), 0.2f, 0.03f);
}
