using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>
/// Sounds that answer the player's orders: men recruited, loot and favours, abilities, and the interface's panels of limestone.
/// </summary>
public static class CommandSounds
{
    /// <summary>A builder is recruited, and shoulders his hammer.</summary>
    public static Sound Builder(Dice dice, Take take) => Recruit(dice, take, time: 0.1f,
        Ringing.Strike(dice, Material.Iron, dice.Vary(640, 0.1f), hardness: 5000, seconds: 0.24f), level: 0.6f,
        Ringing.Strike(dice, Material.Board, dice.Vary(190, 0.1f), 1500, 0.24f));

    /// <summary>An archer is recruited, and tries his string.</summary>
    public static Sound Archer(Dice dice, Take take) => Recruit(dice, take, 0.12f,
        Strings.Pluck(dice, dice.Vary(175, 0.08f), fall: 0.4f, softness: 0.4f, seconds: 0.45f), 0.85f,
        Ringing.Strike(dice, Material.Wood, dice.Vary(340, 0.1f), 2400, 0.16f));

    /// <summary>A swordsman is recruited, and beats his blade against the shield.</summary>
    public static Sound Swordsman(Dice dice, Take take) => Recruit(dice, take, 0.14f,
        Blades.Clang(dice, dice.Vary(1020, 0.08f), seconds: 0.6f, ring: 0.7f), 0.7f,
        Ringing.Strike(dice, Material.Board, dice.Vary(165, 0.1f), 1800, 0.28f));

    public static Sound Loot(Dice dice) => new Sound(1.3f)
        .Add(Interface.Latch(dice), 0.5f)
        .Add(Interface.Coins(dice), peak: 0.8f, startSeconds: 0.12f)
        .Add(WarSignals.Bowl(dice, note: 440, seconds: 1), 0.24f, 0.2f)
        .Near(dice, 0.1f);

    /// <summary>A favour is gained: strings climb, with felt and bronze around them.</summary>
    public static Sound Favour(Dice dice) => new Sound(1.5f)
        .Add(WarSignals.Lute(dice, note: 294, fall: 0.8f, softness: 0.4f, seconds: 0.9f), 0.5f)
        .Add(WarSignals.Lute(dice, 392, 0.8f, 0.4f, 0.9f), 0.5f, 0.07f)
        .Add(WarSignals.Lute(dice, 587, 0.9f, 0.35f, 1), 0.55f, 0.14f)
        .Add(WarSignals.Bowl(dice, 587, 1.2f), 0.34f, 0.14f)
        .Add(BodyImpacts.Cloth(dice, 0.3f), 0.1f)
        .Near(dice, 0.12f);

    /// <summary>A favour ends: its strings sink again.</summary>
    public static Sound FavourEnds(Dice dice) => new Sound(0.9f)
        .Add(WarSignals.Lute(dice, 392, 0.5f, 0.6f, 0.6f), 0.5f)
        .Add(WarSignals.Lute(dice, 294, 0.6f, 0.7f, 0.7f), 0.5f, 0.11f)
        .Near(dice, 0.12f);

    /// <summary>A barrage is ordered from the guns beyond the ridge: a drum roll and a short horn.</summary>
    public static Sound Barrage(Dice dice)
    {
        var sound = new Sound(1.7f);
        for (var i = 0; i < 7; i++)
            sound.Add(WarSignals.Drum(dice, lowest: 138, hardness: 1500, seconds: 0.4f), 0.6f + 0.05f * i, 0.07f * i);
        return sound.Add(WarSignals.Drum(dice, 62, 520, 1), 1, 0.5f)
            .Add(Calls.Horn(dice, length: 1.1f, note: 196, Calls.Bright, end: 0.95f, (0, 1), (0.12f, 1), (0.17f, 1.5f), (1, 1.5f)), 0.8f, 0.4f)
            .Saturate(1.5f).Valley(dice, 0.14f);
    }

    /// <summary>Thorns push through the ground, creak and close.</summary>
    public static Sound Thicket(Dice dice)
    {
        const float length = 1.5f;
        var growth = Envelope.Line((0, 0.3f), (0.5f, 1), (1.1f, 0.6f), (length, 0));
        var wood = Friction.Slips(dice, length, Envelope.Line((0, 22), (0.7f, 64), (length, 30)), 0.85f, growth)
            .Through(Material.Wood.Piece(dice, lowest: 700, hardness: 7000));
        return new Sound(length + 0.2f)
            .Add(SiegeSounds.Boom(dice, lowest: 82, seconds: 0.5f), 0.5f)
            .Add(wood, 0.8f)
            .Add(Grains.Pour(dice, length, count: 150, growth, Material.Wood, (900, 4200), hardness: 9000), 0.5f)
            .Add(Air.White(dice, length).Band(2600, 0.5f).Shape(growth * Envelope.Unsteady(dice, 0.7f, 40, length)), 0.3f)
            .Near(dice, 0.12f);
    }

    /// <summary>A pebble is set down on limestone.</summary>
    public static Sound Tick(Dice dice, Take take) => new Sound(0.09f)
        .Add(Ringing.Strike(dice, Material.Stone, dice.Vary(take.Of(1150f, 1350f, 980f), 0.04f), 5200, 0.06f), 0.8f)
        .Add(Ringing.Strike(dice, Material.Wood with { Quality = 9 }, dice.Vary(take.Of(430f, 500f, 380f), 0.04f), 2400, 0.07f),
            0.5f)
        .HighPass(260);

    /// <summary>Wood knocks twice on felt, for an order that isn't possible now.</summary>
    public static Sound Refuse(Dice dice) => new Sound(0.34f)
        .Add(Ringing.Strike(dice, Material.Board, 290, 1400, 0.14f), 0.8f)
        .Add(Ringing.Strike(dice, Material.Board, 245, 1300, 0.18f), 0.9f, 0.12f)
        .Add(Air.Puff(dice, centre: 420, sharpness: 0.6f, rise: 0.004f, fall: 0.06f), 0.3f, 0.12f);

    /// <summary>Returns the sound of a recruit: a step, his gear, the sound of his trade, and a short "hup".</summary>
    private static Sound Recruit(Dice dice, Take take, float time, Sound token, float level, Sound body)
    {
        var pitch = take.Of(150f, 182f, 132f);
        var hup = new VocalTract(take.Of(1.03f, 0.97f, 1.1f), Roughness: 0.4f, Breath: 0.5f).Call(dice, 0.2f,
            Envelope.Glide((0, pitch), (0.05f, pitch * 1.25f), (0.2f, pitch * 0.8f)),
            Envelope.Line((0, 0), (0.025f, 0.85f), (0.1f, 0.7f), (0.2f, 0)), (0, Vowel.Uh), (0.08f, Vowel.A), (0.2f, Vowel.Uh));
        return new Sound(0.8f)
            .Add(Footsteps.Dirt(dice), 0.3f)
            .Add(BodyImpacts.Cloth(dice, 0.26f), 0.16f)
            .Add(token, level, time)
            .Add(body, 0.5f, time)
            .Add(hup, 0.3f, time + 0.16f)
            .Near(dice, 0.12f);
    }
}
