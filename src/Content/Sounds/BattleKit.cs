using Content.Sounds.Recipes;

namespace Content.Sounds;

/// <summary>Every sound of the strategy game, by the set that plays it.</summary>
public static class BattleKit
{
    /// <summary>The level, in LUFS, that the mix profile's gains bring every clip to.</summary>
    public const float CommonLoudness = -24;

    public static readonly Recipe[] Recipes =
    [
        new("enemyDeathSounds", Role.Voice, 3, Battle.EnemyDeath),
        new("warriorDeathSounds", Role.Voice, 3, Battle.WarriorDeath),
        new("towerExplosionSounds", Role.Blast, 2, Battle.TowerFalls),
        new("towerDamageSounds", Role.Rubble, 3, Battle.TowerHit),
        new("waveSpawnSounds", Role.Signal, 2, Battle.Wave),
        new("bossSpawnSounds", Role.Signal, 2, Battle.Boss),
        new("swordSounds", Role.Metal, 3, Battle.Sword),
        new("archerSounds", Role.Hit, 3, Battle.Archer),
        new("hornSounds", Role.Signal, 2, Battle.Horn),
        new("artilleryStrikeSounds", Role.Blast, 3, Battle.Artillery),
        new("arrowImpactSounds", Role.Hit, 3, Battle.ArrowImpact),
        new("stoneImpactSounds", Role.Rubble, 3, Battle.StoneImpact),
        new("background", Role.Bed, 1, Outdoors.Wind, loop: true),
    ];
}
