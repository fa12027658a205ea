using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of the battlefield as heard from above: shorter and broader than those of close combat.</summary>
public static class Battle
{
    public static Sound EnemyDeath(Dice dice, Take take) => new Sound(1.2f)
        .Add(Voices.ThrallDeath(dice, take), 0.8f)
        .Add(BodyImpacts.Thud(dice), peak: 0.5f, startSeconds: 0.5f);

    public static Sound WarriorDeath(Dice dice, Take take) => new Sound(1.25f)
        .Add(Voices.HeroPain(dice, take).ChangeSpeed(0.86f), 0.8f)
        .Add(BodyImpacts.Thud(dice), 0.55f, 0.42f)
        .Add(Mail.Clatter(dice, seconds: 0.5f, lowest: 1150, bounces: 4), 0.2f, 0.48f);

    public static Sound TowerHit(Dice dice) => new Sound(0.8f)
        .Add(Rubble.Knock(dice).ChangeSpeed(dice.Between(0.6f, 0.85f)), 0.8f)
        .Add(Giants.Slam(dice), 0.4f)
        .Add(Grains.Pour(dice, seconds: 0.6f, count: 100, Envelope.Hit(0.05f, 1.2f), Material.Stone, (500, 3000), hardness: 6000), 0.7f, 0.03f)
        .Saturate(1.8f);

    public static Sound Artillery(Dice dice) => new Sound(1.7f)
        .Add(SiegeSounds.Boom(dice, dice.Vary(58, 0.2f), 1.3f), 1)
        .Add(Rubble.Crack(dice), 0.4f, 0.01f)
        .Add(Grains.Pour(dice, 1.2f, 150, Envelope.Swell(0.3f, 1.2f, 0.8f), Material.Stone, (450, 3000), 6000), 0.4f, 0.1f)
        .Saturate(3).Valley(dice, 0.16f);
}
