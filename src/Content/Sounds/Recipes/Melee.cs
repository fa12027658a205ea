using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of swords and axes as heard from above: short strokes, each with its own place in the mix.</summary>
public static class Melee
{
    /// <summary>
    /// Cutoff frequency in Hz. The camera never comes nearer than a tower's top, and the air between takes the highest tones away.
    /// </summary>
    internal const float FromAbove = 4600;

    private static readonly Material Hide = Material.Board with { Quality = 13 };

    /// <summary>
    /// A blow of one of ten kinds: blade on blade or shield, axe in wood, a cut into a body. The takes follow this plan, so that
    /// neighbours never sound alike.
    /// </summary>
    public static Sound Blow(Dice dice, Take take) =>
        take.Of<Func<Dice, Sound>>(Clash, OnShield, Cut, AxeInShield, Glance, OnShield, AxeOnIron, Cut, Clash, AxeInShield)(dice)
            .Near(dice, 0.1f).LowPass(FromAbove, 0.55f);

    private static Sound Clash(Dice dice) => new Sound(0.6f)
        .Add(Blades.Clang(dice, dice.Vary(840, 0.25f), seconds: 0.6f, ring: 0.9f), 1)
        .Add(Blades.Clang(dice, dice.Vary(1180, 0.2f), 0.6f, 0.8f), 0.75f, dice.Between(0.001f, 0.005f))
        .Add(Air.Puff(dice, centre: 4800, sharpness: 0.5f, rise: 0.0004f, fall: 0.02f), 0.25f)
        .Add(BodyImpacts.Thump(dice, dice.Vary(120, 0.2f), 0.3f), 0.14f)
        .Shape(Envelope.Hit(0, 1.6f));

    /// <summary>Two blades touch lightly and slide apart.</summary>
    private static Sound Glance(Dice dice) => new Sound(0.5f)
        .Add(Blades.Clang(dice, dice.Vary(1500, 0.15f), 0.5f, 0.8f), 0.7f)
        .Add(Friction.Scrape(dice, 0.2f, Envelope.Slide(3200, 6400, 0.18f), Envelope.Hit(0.01f, 0.26f)), 0.5f)
        .Add(BodyImpacts.Thump(dice, lowest: 130, seconds: 0.26f), 0.12f);

    /// <summary>A blow hits a shield of hide over limewood: it booms, and the iron rim answers.</summary>
    private static Sound OnShield(Dice dice) => new Sound(0.42f)
        .Add(Ringing.Strike(dice, Hide, dice.Vary(290, 0.25f), hardness: 3400, seconds: 0.3f), 0.8f)
        .Add(Ringing.Strike(dice, Hide, dice.Vary(450, 0.2f), 3400, 0.24f), peak: 0.5f, startSeconds: 0.002f)
        .Add(BodyImpacts.Thump(dice, dice.Vary(115, 0.2f), 0.3f), 0.24f)
        .Add(Ringing.Strike(dice, Material.Iron, dice.Vary(900, 0.2f), 6000, 0.2f), 0.45f, 0.002f)
        .Add(Air.Puff(dice, 2600, 0.5f, 0.0006f, 0.02f), 0.2f)
        .Saturate(1.4f);

    private static Sound Cut(Dice dice) => new Sound(0.4f)
        .Add(Blades.SabreHit(dice, new Take(dice.Below(3))), 0.9f)
        .Add(BodyImpacts.Thump(dice, dice.Vary(96, 0.2f), 0.34f), 0.6f, 0.004f)
        .Add(BodyImpacts.Cloth(dice, 0.16f), 0.14f, 0.05f);

    /// <summary>An axe bites into a shield and is wrenched free.</summary>
    private static Sound AxeInShield(Dice dice) => new Sound(0.6f)
        .Add(Ringing.Strike(dice, Material.Wood, dice.Vary(260, 0.2f), 5000, 0.2f), 0.9f)
        .Add(Ringing.Strike(dice, Material.Board, dice.Vary(130, 0.2f), 1400, 0.3f), 0.7f)
        .Add(Grains.Pour(dice, seconds: 0.08f, count: 12, Envelope.Hit(0.001f, 0.1f), Material.Wood, (900, 2600), hardness: 9000), 0.4f, 0.002f)
        .Add(Friction.Slips(dice, seconds: 0.12f, Envelope.Line((0, 60), (0.12f, 190)), unrest: 0.6f, Envelope.Swell(0.08f, 0.12f, 1))
            .Through(Material.Wood.Piece(dice, lowest: 620, hardness: 5000)), 0.22f, dice.Between(0.26f, 0.34f))
        .Saturate(1.3f);

    private static Sound AxeOnIron(Dice dice) => new Sound(0.5f)
        .Add(Ringing.Strike(dice, Material.Iron, dice.Vary(480, 0.2f), 6500, 0.4f), 0.8f)
        .Add(Ringing.Strike(dice, Material.Iron, dice.Vary(730, 0.2f), 6000, 0.3f), 0.5f, 0.004f)
        .Add(BodyImpacts.Thump(dice, dice.Vary(125, 0.2f), 0.26f), 0.2f)
        .Add(Air.Puff(dice, 3600, 0.5f, 0.0005f, 0.02f), 0.25f)
        .Saturate(1.4f);
}
