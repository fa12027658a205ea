using Battlefield.Land.Maps;
using Battlefield.Match.Waves;
using Domain.World.Generation;

namespace Battlefield.Battles;

/// <summary>
/// The tables of all battles, each in a file beside the text that draws its land. Later waves have more foes, more health and more
/// damage. Except for runners, foes of one kind always walk and strike at the same speed. Every village of the campaign has an early
/// raid of a kind that no other village sends so soon.
/// </summary>
internal static partial class BattleRows
{
    /// <summary>Undergrowth that groves of several lands share.</summary>
    private static readonly string[] Heath = ["Heather", "Heather", "Tussock", "Thorn"],
        Hedge = ["Hazel", "Barberry", "Tussock", "Thorn"],
        Damp = ["Sedge", "Willow", "Sedge", "Hazel"], Stony = ["Juniper", "Tussock", "Thorn", "Juniper"];

    public static BattleTable[] All { get; } =
        [Tutorial, Shatoy, Veduchi, ItumKali, NohchKeloy, KezenoyAm, PvPArena, PvPCrossroads];

    /// <summary>
    /// Makes a battle for a land that has no table of its own. Its camps take turns to send the waves of Shatoy's camps, and nothing is
    /// earned there for good.
    /// </summary>
    public static BattleTable CreateFor(BattleMap land)
    {
        var model = Shatoy;
        return model with
        {
            Scene = land.Name, Towers = land.Towers, Gates = land.Gates, Country = land.Country, Place = null, Chapter = null,
            PointsPerWaveMultiplier = 0, HelpStartsExpanded = false,
            Camps = [.. land.Camps.Select((cell, i) => WithoutPoints(model.Camps[i % model.Camps.Count]) with { Name = $"{i + 1}", Cell = cell })],
        };
    }

    /// <summary>Returns the camp without its lasting rewards: conquest points for its capture, and points for its bosses.</summary>
    private static CampRow WithoutPoints(CampRow camp) => camp with
    {
        ConquestPoints = 0,
        Spawner = camp.Spawner with
        {
            Waves = [.. camp.Spawner.Waves.Select(static wave => wave with { Boss = wave.Boss is { } boss ? boss with { PointsReward = 0 } : null })],
        },
    };

    /// <summary>Makes the waves of a camp that must be beaten to win the battle.</summary>
    private static SpawnerSettings AttackingSpawner(float graceSeconds, float secondsBetweenWaves, params WaveConfig[] waves) => new()
    {
        GracePeriod = graceSeconds,
        SpawnInterval = secondsBetweenWaves,
        Waves = waves,
        SpawnSpread = .4f,
        Offset = new(-1.8f, 1.8f),
    };

    /// <summary>Makes the waves of a camp that must only be beaten if something has woken it.</summary>
    private static SpawnerSettings SleepingSpawner(float graceSeconds, float secondsBetweenWaves, params WaveConfig[] waves) =>
        AttackingSpawner(graceSeconds, secondsBetweenWaves, waves) with { OptionalUntilActivated = true };

    /// <summary>
    /// Makes a camp between the players' villages, which attacks the player who provokes it. Six people capture it; then it guards the
    /// road for its owner. A player who fails to take it loses some houses, not the match, and may win the loot of a boss. It gives no
    /// lasting reward, since a guest would have only the host's word for it.
    /// </summary>
    private static CampRow NeutralCamp(string name, MapPoint cell) => new(name, cell)
    {
        AggroTowerLevels = 99,
        Garrison = new(Builders: 1, Archers: 2, Swordsmen: 3),
        ArrowDamage = 35,
        ArrowCount = 6,
        ConquestPoints = 0,
        Spawner = AttackingSpawner(graceSeconds: 20, secondsBetweenWaves: 60,
            Raid(1, Thralls(3, 90, 8)),
            Raid(4, Thralls(4, 125, 9), Slingers(1, 90, 10, 5)),
            Raid(6, Champion, Thralls(5, 155, 10), Slingers(1, 110, 11, 6)),
            Raid(8, Thralls(5, 190, 11), Slingers(2, 130, 12, 7)),
            Raid(13, Thralls(6, 290, 13), Slingers(2, 200, 14, 8), Reapers(1, 1050, 31, 40)),
            Raid(20, Thralls(8, 440, 15), Slingers(3, 310, 16, 9), Reapers(1, 1800, 36, 47))),
    };

    /// <summary>The boss of a match, where no upgrades count. Ten swordsmen can beat him.</summary>
    private static EnemyTypeConfig Champion => Boss(health: 900) with { DamageToWarriors = 15, DamageToTowers = 30, PointsReward = 0 };

    /// <summary>Makes a wave in which each foe burns one house, as a warrior does.</summary>
    private static WaveConfig Raid(int index, params EnemyTypeConfig[] groups) =>
        Wave(index, [.. groups.Select(static group => group with { DamageToVillage = 1 })]);

    /// <summary>
    /// Makes a wave. If it has a boss, he comes alone, and the other groups only serve to work out the waves before and after it.
    /// </summary>
    private static WaveConfig Wave(int index, params EnemyTypeConfig[] groups) => new()
    {
        Index = index,
        EnemyTypes = [.. groups.Where(static group => group.Foe != RaiderKind.Boss)],
        Boss = groups.FirstOrDefault(static group => group.Foe == RaiderKind.Boss),
        BossSpawnInterval = index,
    };

    private static EnemyTypeConfig Thralls(int count, float health, float damage) => new()
    {
        Foe = RaiderKind.Thrall, Count = count, Health = health, DamageToWarriors = damage, DamageToTowers = damage,
        DamageToVillage = 3, Speed = 3.6f, AttackSpeed = 1,
    };

    /// <summary>Thralls without shields, fast enough to pass a tower before its second volley.</summary>
    private static EnemyTypeConfig Runners(int count, float health, float damage) => Thralls(count, health, damage) with { Speed = 6.5f };

    private static EnemyTypeConfig Slingers(int count, float health, float toWarriors, float toTowers) => new()
    {
        Foe = RaiderKind.Slinger, Count = count, Health = health, DamageToWarriors = toWarriors, DamageToTowers = toTowers,
        DamageToVillage = 3, Speed = 3.4f, AttackSpeed = 1.8f, Evasion = .1f,
    };

    private static EnemyTypeConfig Reapers(int count, float health, float toWarriors, float toTowers) => new()
    {
        Foe = RaiderKind.Reaper, Count = count, Health = health, DamageToWarriors = toWarriors, DamageToTowers = toTowers,
        DamageToVillage = 8, Speed = 2.8f, AttackSpeed = 1.6f, Armor = .2f,
    };

    /// <summary>Slow foes that hit towers from beyond the reach of arrows.</summary>
    private static EnemyTypeConfig Cannons(int count, float health) => new()
    {
        Foe = RaiderKind.Cannon, Count = count, Health = health, DamageToWarriors = 45, DamageToTowers = 150,
        DamageToVillage = 8, Speed = 1.9f, AttackSpeed = 4.5f, Armor = .2f,
    };

    private static EnemyTypeConfig Boss(float health, float toVillage = 60) => new()
    {
        Foe = RaiderKind.Boss, Count = 1, Health = health, DamageToWarriors = 40, DamageToTowers = 60,
        DamageToVillage = toVillage, Speed = 2.6f, AttackSpeed = 1.8f, Armor = .2f, PointsReward = 1,
    };
}
