using Content.Sounds.Synthesis;
using Content.Strongholds.Siege;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>
/// Sounds of ballista, trebuchet and cannon cart. The clips of the first two begin with the weapon's cycle and keep to its times, so
/// that the shot is heard when it is seen.
/// </summary>
public static class SiegeSounds
{
    /// <summary>Seconds into their clips at which the weapons shoot.</summary>
    public const float BallistaRelease = ArtilleryMotion.BallistaRelease, TrebuchetRelease = ArtilleryMotion.TrebuchetRelease;

    /// <summary>Seconds that a falling shell is heard.</summary>
    public const float ShellFall = 1.3f;

    /// <summary>Seconds between which the ballista is wound back, in the longest cycle that <see cref="ArtilleryMotion"/> allows.</summary>
    private const float WindingFrom = ArtilleryMotion.WindingFrom, WindingTo = 2.4f;

    /// <summary>Number of clicks that are heard meanwhile.</summary>
    private const int Clicks = ArtilleryMotion.Clicks;

    /// <summary>Heavy timber of which the weapons are built.</summary>
    private static readonly Material Frame = Material.Board with { Quality = 14 };

    public static Sound Ballista(Dice dice)
    {
        var sound = new Sound(WindingTo)
            .Add(Ringing.Strike(dice, Material.Iron, dice.Vary(1250, 0.1f), hardness: 6000, seconds: 0.06f), 0.12f)
            .Add(Ringing.Strike(dice, Frame, dice.Vary(104, 0.12f), 2400, 0.4f), 1, BallistaRelease)
            .Add(BodyImpacts.Thump(dice, dice.Vary(72, 0.1f), 0.4f), 0.9f, BallistaRelease)
            .Add(Strings.Pluck(dice, dice.Vary(66, 0.1f), fall: 0.4f, softness: 0.5f, seconds: 0.6f), 0.5f, BallistaRelease)
            .Add(Air.Puff(dice, centre: 2800, sharpness: 0.5f, rise: 0.0005f, fall: 0.07f), 1, BallistaRelease)
            .Add(Air.Cut(dice, seconds: 0.5f, Envelope.Swell(0.06f, 0.5f, 0.8f), pitch: 620, edge: 0.4f), 0.3f, BallistaRelease)
            .Saturate(1.5f);
        for (var i = 0; i < Clicks; i++)
        {
            var time = WindingFrom + (WindingTo - WindingFrom) * (i + 0.65f) / Clicks;
            sound.Add(Ringing.Strike(dice, Material.Iron, dice.Vary(760, 0.05f), 5000, 0.07f), 0.05f + 0.002f * i, time)
                .Add(Ringing.Strike(dice, Material.Wood, dice.Vary(330, 0.05f), 2600, 0.09f), 0.07f, time);
        }
        return sound.Near(dice, 0.12f);
    }

    /// <summary>The arm groans, flies up and throws, and the box of stones swings until it rests.</summary>
    public static Sound Trebuchet(Dice dice)
    {
        const float rest = 3.2f;
        var swing = new Envelope(time => time < TrebuchetRelease ? MathF.Pow(time / TrebuchetRelease, 2) : 0);
        var groan = Friction.Slips(dice, TrebuchetRelease, Envelope.Line((0, 34), (TrebuchetRelease, 150)), 0.6f,
            Envelope.Line((0, 0.7f), (0.3f, 1), (TrebuchetRelease, 0.4f))).Through(Frame.Piece(dice, dice.Vary(310, 0.15f), 4200));
        var settle = Friction.Slips(dice, seconds: 2.1f, Envelope.Line((0, 70), (2.1f, 20)), unrest: 0.7f,
            Envelope.Line((0, 0.6f), (0.8f, 0.7f), (2.1f, 0))).Through(Frame.Piece(dice, dice.Vary(250, 0.15f), 3200));
        return new Sound(rest)
            .Add(groan, 0.42f)
            .Add(Air.Cut(dice, TrebuchetRelease + 0.05f, swing, dice.Vary(380, 0.1f), 0.5f), 0.5f)
            .Add(Ringing.Strike(dice, Frame, dice.Vary(96, 0.12f), 3200, 0.5f), 1, TrebuchetRelease)
            .Add(Ringing.Strike(dice, Material.Wood, dice.Vary(410, 0.12f), 4800, 0.2f), 0.6f, TrebuchetRelease)
            .Add(BodyImpacts.Thump(dice, dice.Vary(64, 0.1f), 0.5f), 0.6f, TrebuchetRelease)
            .Add(Air.Puff(dice, 3000, 0.5f, 0.0006f, 0.045f), 0.6f, TrebuchetRelease)
            .Add(Air.Cut(dice, 0.7f, Envelope.Swell(0.08f, 0.7f, 0.7f), 300, 0.3f), 0.3f, TrebuchetRelease)
            .Add(Grains.Pour(dice, seconds: 0.8f, count: 60, Envelope.Hit(0.05f, 0.9f), Material.Stone, (320, 1800), hardness: 3000), 0.3f,
                TrebuchetRelease + 0.05f)
            .Add(settle, 0.16f, TrebuchetRelease + 0.25f)
            .Saturate(1.3f).Near(dice, 0.12f);
    }

    /// <summary>Black powder explodes in a bronze barrel, the cart jumps back on its wheels, and the rammer is heard.</summary>
    public static Sound Cannon(Dice dice)
    {
        var sound = new Sound(2)
            .Add(Boom(dice, dice.Vary(54, 0.12f), 1.1f), 1)
            .Add(Air.Puff(dice, 2200, 0.4f, 0.0004f, 0.3f), 1)
            .Add(Ringing.Strike(dice, Material.Bronze with { MaxRingSeconds = 0.5f }, dice.Vary(310, 0.1f), 2600, 0.5f), peak: 0.16f,
                startSeconds: 0.003f)
            .Saturate(4);
        foreach (var time in (ReadOnlySpan<float>)[0.1f, 0.26f, 0.47f])
            sound.Add(Ringing.Strike(dice, Material.Board, dice.Vary(170, 0.2f), 1800, 0.2f), 0.3f - 0.4f * time, time)
                .Add(Ringing.Strike(dice, Material.Iron, dice.Vary(620, 0.2f), 4000, 0.14f), 0.12f - 0.14f * time, time + 0.01f);
        foreach (var time in (ReadOnlySpan<float>)[1.25f, 1.52f])
            sound.Add(Ringing.Strike(dice, Material.Bronze with { MaxRingSeconds = 0.2f }, dice.Vary(420, 0.05f), 1800, 0.2f),
                0.05f, time)
                .Add(BodyImpacts.Tick(dice, lowest: 260, seconds: 0.1f), 0.09f, time);
        return sound.Valley(dice, 0.3f);
    }

    /// <summary>A stone of fifty kilos hits the ground.</summary>
    public static Sound StoneInEarth(Dice dice) => new Sound(1.1f)
        .Add(Boom(dice, dice.Vary(66, 0.15f), 1), 1)
        .Add(Ringing.Strike(dice, Material.Stone, dice.Vary(260, 0.25f), 1800, 0.2f), 0.3f)
        .Add(Grains.Pour(dice, 0.9f, 130, Envelope.Swell(0.16f, 0.9f, 0.8f), Material.Stone, (320, 2600), 4000), 0.4f, 0.05f)
        .Saturate(2.5f).Near(dice, 0.14f);

    /// <summary>A stone of fifty kilos hits a wall, which cracks and sheds pieces.</summary>
    public static Sound StoneInWall(Dice dice) => new Sound(1.2f)
        .Add(Rubble.Crack(dice), 0.8f)
        .Add(Boom(dice, dice.Vary(82, 0.15f), 0.7f), 0.7f)
        .Add(Grains.Pour(dice, 0.9f, 160, Envelope.Line((0, 0.4f), (0.14f, 1), (0.9f, 0)), Material.Stone, (380, 2600), 5000),
            0.7f, 0.04f)
        .Saturate(2.5f).Near(dice, 0.14f);

    /// <summary>A shell comes down: its tone sinks until it hits the ground.</summary>
    public static Sound ShellFalls(Dice dice)
    {
        const float length = ShellFall;
        var pitch = dice.Vary(1500, 0.12f);
        var fall = Envelope.Line((0, pitch), (length, pitch * 0.42f));
        var rush = Envelope.Line((0, 0), (length * 0.9f, 1), (length, 0));
        return new Sound(length)
            .Add(Air.White(dice, length).Band(fall, 22).Shape(rush * rush), 0.8f)
            .Add(Air.White(dice, length).Band(fall * 0.5f, 3).Shape(rush * rush * rush), 0.7f);
    }

    /// <summary>Iron tyres and dry axles roll on a track.</summary>
    public static Sound CartRolls(Dice dice)
    {
        const float length = 4.4f;
        const int turns = 5;
        var limp = new Envelope(time => 0.7f + 0.3f * MathF.Sin(MathF.Tau * turns * time / length));
        var loop = new Sound(length)
            .Add(Outdoors.Loop(dice, length, air => air.Band(260, 0.5f).Shape(limp * Envelope.Unsteady(dice, 0.3f, 8, length))),
                0.7f)
            .Add(Outdoors.Loop(dice, length, air => air.Band(900, 0.6f).Shape(limp * Envelope.Unsteady(dice, 0.5f, 26, length))),
                0.2f);
        for (var i = 0; i < 34; i++)
            loop.AddLooped(Ringing.Strike(dice, Material.Board, dice.Between(160, 420), 2600, 0.2f), dice.Between(0.1f, 0.6f),
                length * (i + dice.Next()) / 34);
        for (var i = 0; i < turns; i++)
            loop.AddLooped(Friction.Slips(dice, 0.4f, Envelope.Line((0, 120), (0.2f, 210), (0.4f, 140)), 0.35f,
                Envelope.Swell(0.2f, 0.4f, 1))
                .Through(Material.Wood.Piece(dice, lowest: 540, hardness: 4200)), dice.Between(0.1f, 0.2f), length * (i + 0.4f) / turns);
        return loop;
    }

    /// <summary>Returns the ground's answer to something heavy: a blow, the air that it drives away, and a rumble below.</summary>
    internal static Sound Boom(Dice dice, float lowest, float seconds)
    {
        var fade = Envelope.Hit(0.004f, 2.2f * seconds) * Envelope.Line((0.6f * seconds, 1), (seconds, 0));
        return new Sound(seconds)
            .Add(Ringing.Strike(dice, Material.Earth with { Quality = 9, MaxRingSeconds = 1.2f }, lowest, 320, seconds)
                .ChangeSpeed(Envelope.Slide(2.2f, 1, 0.09f)), 0.8f)
            .Add(Air.White(dice, seconds).LowPass(Envelope.Slide(2400, 170, seconds * 0.5f))
                .Shape(fade * Envelope.Unsteady(dice, 0.35f, 22, seconds)), 0.7f)
            .Add(Air.White(dice, seconds).LowPass(95, 1).Shape(fade), 0.45f);
    }
}
