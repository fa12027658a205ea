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

    public static Sound TowerHit(Dice dice) => new Sound(0.8f)
        .Add(Rubble.Knock(dice).Bend(dice.Between(0.6f, 0.85f)), 0.8f)
        .Add(Giants.Slam(dice), 0.4f)
        .Add(Grains.Pour(dice, 0.6f, 50, Course.Hit(0.05f, 0.8f), Material.Stone, (500, 3000), 6000), 0.35f, 0.05f);

    public static Sound Artillery(Dice dice) => new Sound(1.7f)
        .Add(Blast(dice, 1.1f, dice.Vary(58, 0.2f)), 0.9f)
        .Add(Rubble.Crack(dice), 0.4f, 0.01f)
        .Add(Grains.Pour(dice, 1.2f, 90, Course.Hit(0.15f, 1.4f), Material.Stone, (450, 3000), 6000), 0.35f, 0.1f)
        .Valley(dice, 0.16f);

    private static Sound Blast(Dice dice, float seconds, float lowest) => new Sound(seconds)
        .Add(Ringing.Strike(dice, Material.Earth with { Quality = 5 }, lowest, 300, seconds)
            .Bend(Course.Slide(2.2f, 1, 0.1f)), 0.9f)
        .Add(Air.White(dice, seconds).Low(Course.Slide(5200, 200, seconds * 0.45f))
            .Shape(Course.Hit(0.002f, seconds) * Course.Unsteady(dice, 0.35f, 22, seconds)), 0.8f);
}
