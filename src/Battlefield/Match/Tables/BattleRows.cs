using Battlefield.Match.Waves;
using Domain.World.Generation;

namespace Battlefield.Match.Tables;

/// <summary>
/// The rows of all battles, a file for each. Stronger waves differ in numbers, health and blows; how fast foes of a kind walk
/// and strike never changes.
/// </summary>
internal static partial class BattleRows
{
    public static BattleTable[] All { get; } =
        [Tutorial, Shatoy, Veduchi, ItumKali, NohchKeloy, KezenoyAm, PvPArena, PvPCrossroads];

    private static SpawnerSettings Sends(float grace, float interval, params WaveConfig[] waves) => new()
    {
        GracePeriod = grace,
        SpawnInterval = interval,
        Waves = waves,
        SpawnSpread = .4f,
        Offset = new(-1.8f, 1.8f),
    };

    /// <summary>The same for a camp that need not be beaten while it sleeps.</summary>
    private static SpawnerSettings SendsOnceWoken(float grace, float interval, params WaveConfig[] waves) =>
        Sends(grace, interval, waves) with { OptionalUntilActivated = true };

    /// <summary>A camp between players' villages, which turns on whoever provokes it.</summary>
    private static CampRow Between(string name, MapPoint cell) => new(name, cell)
    {
        AggroTowerLevels = 99,
        Garrison = new(5, 5, 10),
        Spawner = Sends(20, 60,
            Wave(1, Thralls(6, 90, 8)),
            Wave(6, Thralls(8, 155, 10), Slingers(3, 110, 11, 6)),
            Wave(11, Thralls(10, 265, 12), Slingers(4, 185, 14, 8), Reapers(2, 1050, 31, 40)),
            Wave(16, Thralls(13, 455, 14), Slingers(5, 320, 16, 9), Reapers(2, 1800, 36, 47)),
            Wave(20, Thralls(16, 700, 16), Slingers(6, 490, 18, 10), Reapers(2, 2800, 40, 52))),
    };

    private static WaveConfig Wave(int index, params EnemyTypeConfig[] groups) => new()
    {
        Index = index,
        EnemyTypes = [.. groups.Where(static group => group.Foe != FoeKind.Boss)],
        Boss = groups.FirstOrDefault(static group => group.Foe == FoeKind.Boss),
    };

    private static EnemyTypeConfig Thralls(int count, float health, float damage) => new()
    {
        Foe = FoeKind.Thrall, Count = count, Health = health, DamageToWarriors = damage, DamageToTowers = damage,
        DamageToVillage = 3, Speed = 3.6f, AttackSpeed = 1,
    };

    private static EnemyTypeConfig Slingers(int count, float health, float toWarriors, float toTowers) => new()
    {
        Foe = FoeKind.Slinger, Count = count, Health = health, DamageToWarriors = toWarriors, DamageToTowers = toTowers,
        DamageToVillage = 3, Speed = 3.4f, AttackSpeed = 1.8f, Evasion = .1f,
    };

    private static EnemyTypeConfig Reapers(int count, float health, float toWarriors, float toTowers) => new()
    {
        Foe = FoeKind.Reaper, Count = count, Health = health, DamageToWarriors = toWarriors, DamageToTowers = toTowers,
        DamageToVillage = 8, Speed = 2.8f, AttackSpeed = 1.6f, Armor = .2f,
    };

    /// <summary>They come slowly and strike towers from beyond bowshot.</summary>
    private static EnemyTypeConfig Cannons(int count, float health) => new()
    {
        Foe = FoeKind.Cannon, Count = count, Health = health, DamageToWarriors = 45, DamageToTowers = 150,
        DamageToVillage = 8, Speed = 1.9f, AttackSpeed = 4.5f, Armor = .2f,
    };

    private static EnemyTypeConfig Boss(float health, float toVillage = 60) => new()
    {
        Foe = FoeKind.Boss, Count = 1, Health = health, DamageToWarriors = 40, DamageToTowers = 60,
        DamageToVillage = toVillage, Speed = 2.6f, AttackSpeed = 1.8f, Armor = .2f, PointsReward = 1,
    };
}
