using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>The battlefield seen from above: shorter, broader strokes than close combat needs.</summary>
public static class Battle
{
    public static Sound EnemyDeath(Dice dice, Take take) => new Sound(1.2f)
        .Add(Voices.ThrallDeath(dice, take), 0.8f)
        .Add(Thumps.Thud(dice), 0.5f, 0.5f);

    public static Sound WarriorDeath(Dice dice, Take take) => new Sound(1.25f)
        .Add(Voices.HeroPain(dice, take).Bend(0.86f), 0.8f)
        .Add(Thumps.Thud(dice), 0.55f, 0.42f)
        .Add(Mail.Clatter(dice, 0.5f, 1150, 4), 0.2f, 0.48f);

    /// <summary>Walls burst, the tower slides down, stones run out.</summary>
    public static Sound TowerFalls(Dice dice) => new Sound(2.6f)
        .Add(Blast(dice, 1.2f, 48), 0.9f)
        .Add(Rubble.Crack(dice), 0.5f)
        .Add(Rubble.Fall(dice), 0.6f, 0.12f)
        .Add(Rubble.Fall(dice), 0.45f, 0.75f)
        .Add(Rubble.Planks(dice), 0.3f, 0.2f)
        .Saturate(1.4f).Valley(dice, 0.14f);

    public static Sound TowerHit(Dice dice) => new Sound(0.8f)
        .Add(Rubble.Knock(dice).Bend(dice.Between(0.6f, 0.85f)), 0.8f)
        .Add(Giants.Slam(dice), 0.4f)
        .Add(Grains.Pour(dice, 0.6f, 50, Course.Hit(0.05f, 0.8f), Material.Stone, (500, 3000), 6000), 0.35f, 0.05f);

    public static Sound Wave(Dice dice) => Signals.Blow(dice, 2.2f, dice.Vary(165, 0.08f),
        [(0, 1), (0.3f, 1), (0.36f, 1.335f), (1.2f, 1.335f)], 1.4f);

    public static Sound Boss(Dice dice, Take take) => new Sound(2.9f)
        .Add(Signals.Drum(dice, 52, 420, 1.4f), 0.9f)
        .Add(Giants.Roar(dice, take).Bend(0.84f), 0.8f, 0.25f)
        .Add(Signals.Drum(dice, 52, 420, 1.2f), 0.7f, 0.62f)
        .Valley(dice, 0.14f);

    public static Sound Sword(Dice dice) => new Sound(0.85f)
        .Add(Blades.Swing(dice), 0.35f)
        .Add(dice.Next() < 0.6f ? Blades.Clash(dice) : Blades.Hit(dice), 0.8f, 0.12f);

    public static Sound Archer(Dice dice) => Bows.Loose(dice);

    public static Sound Horn(Dice dice) => Signals.Blow(dice, 2.4f, dice.Vary(196, 0.06f),
        [(0, 1.5f), (0.42f, 1.5f), (0.5f, 1), (1.5f, 1)], 1.65f);

    public static Sound Artillery(Dice dice) => new Sound(1.7f)
        .Add(Blast(dice, 1.1f, dice.Vary(58, 0.2f)), 0.9f)
        .Add(Rubble.Crack(dice), 0.4f, 0.01f)
        .Add(Grains.Pour(dice, 1.2f, 90, Course.Hit(0.15f, 1.4f), Material.Stone, (450, 3000), 6000), 0.35f, 0.1f)
        .Valley(dice, 0.16f);

    public static Sound ArrowImpact(Dice dice) => Bows.Strike(dice);

    public static Sound StoneImpact(Dice dice) => new Sound(0.75f)
        .Add(Rubble.Knock(dice).Bend(dice.Between(0.7f, 1.15f)), 0.7f)
        .Add(Giants.Slam(dice), 0.6f);

    private static Sound Blast(Dice dice, float seconds, float lowest) => new Sound(seconds)
        .Add(Ringing.Strike(dice, Material.Earth with { Quality = 5 }, lowest, 300, seconds)
            .Bend(Course.Slide(2.2f, 1, 0.1f)), 0.9f)
        .Add(Air.White(dice, seconds).Low(Course.Slide(5200, 200, seconds * 0.45f))
            .Shape(Course.Hit(0.002f, seconds) * Course.Unsteady(dice, 0.35f, 22, seconds)), 0.8f);
}
