using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of bows and slings, alone or by the rank, and of what their shots hit.</summary>
public static class Volleys
{
    /// <summary>One bow shoots: its string, its limbs, and the arrow that flies off.</summary>
    public static Sound Single(Dice dice) => Bows.Loose(dice).Near(dice, 0.08f).LowPass(Melee.FromAbove, 0.55f);

    /// <summary>A rank shoots at one command, but never quite in time.</summary>
    public static Sound Rank(Dice dice)
    {
        var sound = new Sound(1.1f);
        for (var i = 0; i < 5; i++)
            sound.Add(Bows.Loose(dice), dice.Between(0.4f, 0.85f), i == 0 ? 0 : 0.18f * dice.Next());
        for (var i = 0; i < 9; i++)
            sound.Add(Bows.Feathers(dice, dice.Between(0.5f, 0.9f)), dice.Between(0.12f, 0.3f), 0.2f * dice.Next());
        return sound.Near(dice, 0.1f).LowPass(Melee.FromAbove, 0.55f);
    }

    public static Sound InEarth(Dice dice) => new Sound(0.34f)
        .Add(BodyImpacts.Thump(dice, dice.Vary(172, 0.24f), 0.2f), 0.9f)
        .Add(Air.White(dice, 0.14f).Band(Envelope.Slide(dice.Vary(1150, 0.25f), 300, 0.05f), 0.6f)
            .Shape(Envelope.Hit(0.001f, 0.11f)), 0.32f)
        .Add(Grains.Pour(dice, seconds: 0.12f, count: 14, Envelope.Hit(0.01f, 0.16f), Material.Stone, (1400, 4800), hardness: 7000), peak: 0.07f,
            startSeconds: 0.01f)
        .Add(Quiver(dice, dice.Vary(150, 0.2f)), 0.14f, 0.006f);

    public static Sound InWood(Dice dice) => new Sound(0.46f)
        .Add(Ringing.Strike(dice, Material.Wood, dice.Vary(470, 0.25f), hardness: 6000, seconds: 0.16f), 0.85f)
        .Add(Ringing.Strike(dice, Material.Board, dice.Vary(290, 0.2f), 1600, 0.26f), 0.6f)
        .Add(Air.Puff(dice, centre: 2600, sharpness: 0.5f, rise: 0.0005f, fall: 0.014f), 0.16f)
        .Add(Grains.Pour(dice, 0.05f, 9, Envelope.Hit(0.001f, 0.06f), Material.Wood, (1100, 3400), 9000), 0.16f, 0.002f)
        .Add(Quiver(dice, dice.Vary(255, 0.2f)), 0.28f, 0.004f)
        .Near(dice, 0.1f);

    /// <summary>An arrow hits felt, then flesh. The cry that follows is a sound of its own.</summary>
    public static Sound InBody(Dice dice) => new Sound(0.34f)
        .Add(BodyImpacts.Thump(dice, dice.Vary(128, 0.2f), 0.26f), 0.9f)
        .Add(Air.White(dice, 0.12f).Band(Envelope.Slide(1300, 420, 0.05f), 0.6f).Shape(Envelope.Hit(0.001f, 0.1f)), 0.3f)
        .Add(BodyImpacts.Gristle(dice, seconds: 0.05f, count: 10), 0.3f, 0.003f)
        .Add(Blades.Wet(dice, seconds: 0.12f, bubbles: 14), 0.14f, 0.02f)
        .Saturate(1.3f);

    /// <summary>An arrow hits a shield: hide over limewood booms like a drum, and the iron boss rings.</summary>
    public static Sound InShield(Dice dice) => new Sound(0.42f)
        .Add(Ringing.Strike(dice, Material.Skin with { Quality = 20 }, dice.Vary(265, 0.2f), 2600, 0.3f), 0.85f)
        .Add(Ringing.Strike(dice, Material.Board with { Quality = 8 }, dice.Vary(430, 0.2f), 3600, 0.2f), 0.6f, 0.001f)
        .Add(Ringing.Strike(dice, Material.Iron with { MaxRingSeconds = 0.16f }, dice.Vary(1150, 0.2f), 6000, 0.2f), 0.16f, 0.001f)
        .Add(Air.Puff(dice, 3000, 0.5f, 0.0005f, 0.014f), 0.16f)
        .Saturate(1.3f).Near(dice, 0.1f);

    /// <summary>An arrow's head skids off masonry, and its shaft clatters down after it.</summary>
    public static Sound OnWall(Dice dice)
    {
        var sound = new Sound(0.62f)
            .Add(Ringing.Strike(dice, Material.Iron with { MaxRingSeconds = 0.1f }, dice.Vary(2300, 0.2f), 9000, 0.12f), 0.5f)
            .Add(Ringing.Strike(dice, Material.Stone, dice.Vary(1400, 0.2f), 8000, 0.12f), 0.8f)
            .Add(Grains.Pour(dice, 0.16f, 14, Envelope.Hit(0.004f, 0.2f), Material.Stone, (1800, 5600), 8000), 0.25f, 0.006f);
        var time = dice.Between(0.13f, 0.2f);
        for (var knock = 0; knock < 3; knock++, time += dice.Between(0.05f, 0.12f))
            sound.Add(Ringing.Strike(dice, Material.Wood with { Quality = 24 }, dice.Vary(760, 0.25f), 4200, 0.1f), 0.28f - 0.07f * knock, time);
        return sound.Near(dice, 0.14f);
    }

    /// <summary>A sling is shot: a turn overhead, the snap of its cord, and the stone that hums away.</summary>
    public static Sound Sling(Dice dice)
    {
        const float leaves = 0.05f;
        return new Sound(0.55f)
            .Add(Air.Cut(dice, seconds: 0.2f, Envelope.Swell(leaves, 0.2f, 0.9f), dice.Vary(520, 0.15f), edge: 0.3f), 0.7f)
            .Add(Ringing.Strike(dice, Material.Skin with { Quality = 9 }, dice.Vary(640, 0.2f), 5200, 0.07f), 0.5f, leaves)
            .Add(Air.Puff(dice, 3400, 0.6f, 0.0006f, 0.025f), 0.55f, leaves)
            .Add(Air.White(dice, 0.46f).Band(Envelope.Slide(dice.Vary(1250, 0.15f), 620, 0.4f), 9)
                .Shape(Envelope.Hit(0.03f, 0.5f) * Envelope.Unsteady(dice, 0.5f, 34, 0.46f)), 0.45f, leaves)
            .Near(dice, 0.08f).LowPass(Melee.FromAbove, 0.55f);
    }

    /// <summary>A sling stone hits a coat or grass.</summary>
    public static Sound PebbleInSoft(Dice dice) => new Sound(0.28f)
        .Add(BodyImpacts.Thump(dice, dice.Vary(165, 0.2f), 0.2f), 0.9f)
        .Add(Ringing.Strike(dice, Material.Flesh, dice.Vary(340, 0.2f), 1300, 0.1f), 0.5f)
        .Add(Air.Puff(dice, 800, 0.5f, 0.001f, 0.04f), 0.24f)
        .Add(BodyImpacts.Cloth(dice, 0.14f), 0.12f, 0.02f);

    /// <summary>A sling stone hits a wall and bounces a few times.</summary>
    public static Sound PebbleOnHard(Dice dice)
    {
        var sound = new Sound(0.7f);
        var (time, force) = (0f, 0.9f);
        for (var knock = 0; knock < 4; knock++, time += dice.Between(0.07f, 0.15f), force *= dice.Between(0.25f, 0.45f))
            sound.Add(Ringing.Strike(dice, Material.Stone, dice.Vary(1050, 0.18f), 6400, 0.1f), force, time);
        return sound.Add(Grains.Pour(dice, 0.2f, 16, Envelope.Hit(0.01f, 0.24f), Material.Stone, (1500, 5000), 7000), 0.22f, 0.01f)
            .Near(dice, 0.14f);
    }

    /// <summary>Returns the trembling of an arrow's shaft after it has hit.</summary>
    private static Sound Quiver(Dice dice, float lowest)
    {
        var tremble = dice.Between(24, 34);
        return Ringing.Strike(dice, Material.Wood with { Quality = 52 }, lowest, 1600, 0.4f)
            .Shape(new(time => 0.55f + 0.45f * MathF.Sin(MathF.Tau * tremble * time)));
    }
}
