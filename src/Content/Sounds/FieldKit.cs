using Content.Sounds.Recipes;
using static Content.Sounds.SoundEffectKind;

namespace Content.Sounds;

/// <summary>Every sound of the strategy game, from what a quiet valley needs to what ends a match.</summary>
public static class FieldKit
{
    /// <summary>Loudness, in LUFS, that the mix profile brings every clip to before it adds the sound's trim.</summary>
    public const float CommonLoudness = -25;

    public static readonly FieldSound[] Sounds =
    [
        new(Default, Trim: 0, new("background", Role.Bed, takeCount: 1, Valley.Quiet, loop: true)),
        new(Default, 0, new("nightBackground", Role.Bed, 1, Valley.Night, loop: true)),
        new(Default, -8, new("hudTicks", Role.Tap, 3, CommandSounds.Tick)),
        new(Default, -4, new("hudRefuse", Role.Interface, 1, CommandSounds.Refuse)),
        new(Default, -4, new("recruitBuilder", Role.Foley, 2, CommandSounds.Builder)),
        new(Default, -4, new("recruitArcher", Role.Foley, 2, CommandSounds.Archer)),
        new(Default, -4, new("recruitSwordsman", Role.Foley, 2, CommandSounds.Swordsman)),
        new(Default, -8, new("workSounds", Role.Hit, 8, TowerSounds.Stroke)),
        new(Default, -2, new("towerRises", Role.Signal, 2, TowerSounds.Rises)),
        new(Default, 0, new("marchLoop", Role.Bed, 1, Crowds.March, loop: true)),

        new(Wave, 0, new("waveSpawnSounds", Role.Signal, 2, Calls.Wave)),
        new(Horn, 0, new("hornSounds", Role.Signal, 2, Calls.Recall)),
        new(Sword, -1, new("swordSounds", Role.Hit, 14, Melee.Blow)),
        new(Arrow, 4, new("volleySounds", Role.Hit, 4, Volleys.Rank)),
        new(Arrow, 0, new("archerSounds", Role.Hit, 8, Volleys.Single), "volleySounds"),
        new(Arrow, 0, new("slingSounds", Role.Air, 6, Volleys.Sling)),
        new(Explosion, -15, new("arrowEarthSounds", Role.Hit, 4, Volleys.InEarth)),
        new(Explosion, -14, new("arrowWoodSounds", Role.Hit, 4, Volleys.InWood)),
        new(Explosion, -13, new("arrowBodySounds", Role.Hit, 4, Volleys.InBody)),
        new(Explosion, -14, new("arrowShieldSounds", Role.Hit, 4, Volleys.InShield)),
        new(Explosion, -14, new("arrowWallSounds", Role.Rubble, 4, Volleys.OnWall)),
        new(Explosion, -15, new("pebbleSoftSounds", Role.Hit, 4, Volleys.PebbleInSoft)),
        new(Explosion, -14, new("pebbleHardSounds", Role.Rubble, 4, Volleys.PebbleOnHard)),
        new(Death, -1, new("enemyDeathSounds", Role.Voice, 6, Battle.EnemyDeath)),
        new(Death, 0, new("warriorDeathSounds", Role.Voice, 6, Battle.WarriorDeath)),
        new(Default, 0, new("skirmishLoop", Role.Bed, 1, Crowds.Skirmish, loop: true)),
        new(Default, 0, new("battleLoop", Role.Bed, 1, Crowds.Battle, loop: true)),

        new(Explosion, -9, new("ballistaSounds", Role.Weight, 3, SiegeSounds.Ballista)),
        new(Explosion, -8, new("trebuchetSounds", Role.Weight, 3, SiegeSounds.Trebuchet)),
        new(Explosion, -5, new("cannonSounds", Role.Blast, 3, SiegeSounds.Cannon)),
        new(Default, 0, new("cartLoop", Role.Bed, 1, SiegeSounds.CartRolls, loop: true)),
        new(Explosion, -8, new("stoneEarthSounds", Role.Weight, 4, SiegeSounds.StoneInEarth)),
        new(Explosion, -8, new("stoneWallSounds", Role.Rubble, 4, SiegeSounds.StoneInWall)),
        new(TowerDamage, 0, new("towerDamageSounds", Role.Rubble, 4, Battle.TowerHit)),
        new(Explosion, -7, new("fireCatchesSounds", Role.Rubble, 2, TowerSounds.Catches)),
        new(Default, 0, new("burningLoop", Role.Bed, 1, TowerSounds.Burns, loop: true)),
        new(Explosion, 0, new("towerExplosionSounds", Role.Blast, 2, TowerSounds.Falls)),

        new(Default, 0, new("lootSounds", Role.Interface, 2, CommandSounds.Loot, hasHighTones: true)),
        new(Default, -3, new("favourGained", Role.Interface, 1, CommandSounds.Favour)),
        new(Default, -7, new("favourEnds", Role.Interface, 1, CommandSounds.FavourEnds)),
        new(Horn, -2, new("barrageCall", Role.Signal, 1, CommandSounds.Barrage)),
        new(Explosion, -8, new("shellFallsSounds", Role.Air, 3, SiegeSounds.ShellFalls)),
        new(Explosion, -4, new("artilleryStrikeSounds", Role.Blast, 3, Battle.Artillery)),
        new(Explosion, -9, new("thicketSounds", Role.Rubble, 2, CommandSounds.Thicket)),
        new(Boss, 0, new("bossSpawnSounds", Role.Signal, 2, Calls.Boss)),
        new(Horn, -1, new("campTaken", Role.Signal, 1, Calls.CampTaken)),
        new(Default, 0, new("nightFalls", Role.Interface, 1, Calls.NightFalls)),
        new(Default, 0, new("morningComes", Role.Interface, 1, Calls.MorningComes)),
        new(Horn, 1, new("victory", Role.Signal, 1, Calls.Victory)),
        new(Horn, 0, new("defeat", Role.Signal, 1, Calls.Defeat)),
    ];
}
