using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of the sword giant: riveted mail, a blade longer than a man, and the weight below both.</summary>
public static class Mail
{
    /// <summary>Seconds into the landing at which the feet hit the ground.</summary>
    public const float LandingImpact = 1.12f;

    /// <summary>Seconds into the sweep at which the blade passes.</summary>
    public const float SweepPeak = 0.29f;

    public static Sound Step(Dice dice) => new Sound(0.55f)
        .Add(BodyImpacts.Thump(dice, lowest: 92, seconds: 0.35f), 0.85f)
        .Add(Rings(dice, seconds: 0.42f, count: 60, Envelope.Hit(0.015f, 0.5f)), peak: 0.42f, startSeconds: 0.01f)
        .Add(Ringing.Strike(dice, Material.Iron, lowest: 640, hardness: 3000, seconds: 0.2f), 0.18f, 0.004f);

    public static Sound Rustle(Dice dice)
    {
        var sway = Envelope.Swell(0.14f, 0.34f, 1) + Envelope.Swell(0.13f, 0.36f, 1).From(0.24f) * 0.7f;
        return new Sound(0.66f).Add(Rings(dice, 0.6f, 120, sway), 0.8f).Add(BodyImpacts.Cloth(dice, 0.45f), 0.16f, 0.03f);
    }

    public static Sound Leap(Dice dice) => new Sound(0.9f)
        .Add(BodyImpacts.Thump(dice, 84, 0.4f), 0.8f, 0.06f)
        .Add(Grains.Pour(dice, seconds: 0.4f, count: 40, Envelope.Hit(0.02f, 0.4f), Material.Stone, (700, 3000), hardness: 6000), 0.3f, 0.07f)
        .Add(Rings(dice, 0.6f, 110, Envelope.Hit(0.06f, 0.7f)), 0.55f)
        .Add(Air.Cut(dice, seconds: 0.7f, Envelope.Swell(0.26f, 0.7f, 0.7f), pitch: 190, edge: 0.3f), 0.5f, 0.1f);

    /// <summary>The rush of air and mail grows during the fall until everything lands at once.</summary>
    public static Sound Land(Dice dice)
    {
        var fall = Envelope.Line((0, 0), (0.25f, 0.12f), (LandingImpact - 0.02f, 1), (LandingImpact, 0));
        var rush = Air.White(dice, LandingImpact).Band(Envelope.Line((0, 260), (LandingImpact, 620)), 1.4f)
            .Shape(fall * fall * Envelope.Unsteady(dice, 0.3f, 14, LandingImpact));
        return new Sound(2.3f)
            .Add(rush, 0.2f)
            .Add(Rings(dice, LandingImpact, 70, fall), 0.1f)
            .Add(Ringing.Strike(dice, Material.Earth, 62, 380, 0.7f).ChangeSpeed(Envelope.Slide(2, 1, 0.08f)), 0.95f, LandingImpact)
            .Add(Air.White(dice, 0.5f).LowPass(Envelope.Slide(4200, 240, 0.22f)).Shape(Envelope.Hit(0.001f, 0.42f)), 0.7f, LandingImpact)
            .Add(Ringing.Strike(dice, Material.Iron, 430, 4000, 0.4f), 0.3f, LandingImpact)
            .Add(Rings(dice, 0.9f, 170, Envelope.Hit(0.008f, 0.85f)), 0.5f, LandingImpact)
            .Add(Grains.Pour(dice, 1, 70, Envelope.Hit(0.1f, 1.1f), Material.Stone, (500, 2800), 6000),
                0.3f, LandingImpact + 0.04f);
    }

    public static Sound DrawSword(Dice dice) => new Sound(1.5f)
        .Add(Blades.Unsheathe(dice, pull: 0.7f, lowest: 900, ring: 0.6f), 0.85f)
        .Add(Blades.Clang(dice, lowest: 520, seconds: 0.8f).Shape(Envelope.Hit(0.05f, 1.6f)), 0.3f, 0.66f)
        .Add(Rings(dice, 0.5f, 40, Envelope.Swell(0.2f, 0.5f, 1)), 0.14f)
        .Near(dice, 0.12f);

    /// <summary>Gloves close on the grip, and the flat of the blade hums as it stops.</summary>
    public static Sound Guard(Dice dice) => new Sound(0.8f)
        .Add(Air.Cut(dice, 0.34f, Envelope.Swell(0.2f, 0.34f, 0.7f), 260, 0.3f), 0.5f)
        .Add(Rings(dice, 0.4f, 60, Envelope.Swell(0.2f, 0.4f, 1)), 0.35f, 0.03f)
        .Add(BodyImpacts.Tick(dice, lowest: 260, seconds: 0.12f), 0.5f, 0.2f)
        .Add(Blades.Clang(dice, 610, 0.55f), 0.34f, 0.2f);

    public static Sound Sweep(Dice dice)
    {
        var hum = Blades.Clang(dice, 470, 0.85f).Shape(Envelope.Swell(0.34f, 0.85f, 1));
        return Air.Cut(dice, 0.85f, Envelope.Swell(SweepPeak, 0.8f, 0.9f), 330, 0.36f).PeakAt(SweepPeak).Add(hum, 0.07f);
    }

    public static Sound HitMetal(Dice dice) => new Sound(0.6f)
        .Add(Ringing.Strike(dice, Material.Iron, 560, 6000, 0.4f), 0.7f)
        .Add(Blades.Clang(dice, 1240, 0.6f), 0.6f)
        .Add(Rings(dice, 0.4f, 90, Envelope.Hit(0.004f, 0.4f)), 0.5f)
        .Add(BodyImpacts.Thump(dice, 130, 0.25f), 0.25f)
        .Add(Air.Puff(dice, centre: 3400, sharpness: 0.5f, rise: 0.0005f, fall: 0.02f), 0.25f)
        .Saturate(1.5f);

    public static Sound HitCloth(Dice dice) => new Sound(0.42f)
        .Add(BodyImpacts.Thump(dice, 98, 0.36f), 0.9f)
        .Add(Air.White(dice, 0.14f).Band(Envelope.Slide(2800, 800, 0.12f), 0.7f).Shape(Envelope.Hit(0.002f, 0.15f)), 0.55f)
        .Add(Ringing.Strike(dice, Material.Board, 300, 1600, 0.16f), 0.35f)
        .Add(Rings(dice, 0.25f, 22, Envelope.Hit(0.02f, 0.3f)), 0.1f, 0.02f).Saturate(1.5f);

    /// <summary>The knees hit the ground, then the trunk, then the arms.</summary>
    public static Sound Collapse(Dice dice)
    {
        var sound = new Sound(1.9f);
        foreach (var (time, lowest, force) in (ReadOnlySpan<(float, float, float)>)[(0, 105, 0.5f), (0.16f, 118, 0.4f),
            (0.62f, 66, 1), (0.86f, 128, 0.4f)])
            sound.Add(Ringing.Strike(dice, Material.Earth, lowest, 420, 0.5f).ChangeSpeed(Envelope.Slide(1.7f, 1, 0.06f)), force, time)
                .Add(Air.White(dice, 0.3f).LowPass(Envelope.Slide(2600, 260, 0.16f))
                    .Shape(Envelope.Hit(0.002f, 0.26f)), force * 0.5f, time)
                .Add(Rings(dice, 0.5f, (int)(110 * force), Envelope.Hit(0.01f, 0.6f)), force * 0.5f, time + 0.004f);
        // The mail keeps sliding over itself while the giant sinks.
        sound.Add(Rings(dice, 1.2f, 130, Envelope.Line((0, 0.4f), (0.6f, 0.8f), (1.2f, 0))), 0.14f);
        return sound.Add(Grains.Pour(dice, 0.8f, 40, Envelope.Hit(0.05f, 0.9f), Material.Stone, (600, 2800), 5000), 0.2f, 0.66f)
            .Saturate(1.4f).Near(dice, 0.12f);
    }

    public static Sound SwordFalls(Dice dice) => new Sound(1.6f)
        .Add(Clatter(dice, seconds: 1.3f, lowest: 540, bounces: 8), 0.85f)
        .Add(Rings(dice, 0.9f, 90, Envelope.Hit(0.05f, 1)), 0.3f, 0.05f)
        .Near(dice, 0.14f);

    /// <summary>A blade drops on stony ground: its bounces follow ever faster, each on another spot of the steel.</summary>
    public static Sound Clatter(Dice dice, float seconds, float lowest, int bounces)
    {
        var sound = new Sound(seconds);
        float time = 0, wait = seconds * 0.27f, force = 1;
        for (var i = 0; i < bounces; i++)
        {
            sound.Add(Blades.Clang(dice, dice.Vary(lowest, 0.04f), seconds), force, time)
                .Add(Ringing.Strike(dice, Material.Stone, dice.Between(350, 700), 3500, 0.12f), force * 0.6f, time);
            time += wait * dice.Between(0.75f, 1.1f);
            wait *= 0.72f;
            force *= dice.Between(0.55f, 0.8f);
        }
        return sound;
    }

    /// <summary>Returns the sound of riveted rings that slide over each other.</summary>
    private static Sound Rings(Dice dice, float seconds, int count, Envelope density) =>
        Grains.Pour(dice, seconds, count, density, Material.Ring, (2300, 6200), 12000);
}
