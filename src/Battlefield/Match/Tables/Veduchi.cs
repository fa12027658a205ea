using Battlefield.Match.Waves;

namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>
    /// Three roads, attacked at the same moment by few, and then a long rest. Towers are founded by a handful and raised by a crowd:
    /// many low ones hold what one high one can't.
    /// </summary>
    private static BattleTable Veduchi => new("Veduchi")
    {
        Village = new(1900, 5, .0074f, 100),
        PointsPerWaveMultiplier = 9,
        TowerRequirements =
            [new(4, 2, 1), new(50, 7, 5), new(100, 14, 12), new(180, 30, 50), new(300, 50, 150), new(1000, 75, 200)],
        Camps =
        [
            new("western", new(3, 15)) { Spawner = AllAtOnce(Boss(25000, 40)) },
            new("northern", new(10, 18)) { Spawner = AllAtOnce() },
            new("eastern", new(18, 14)) { Spawner = AllAtOnce() },
        ],
    };

    private static SpawnerSettings AllAtOnce(params EnemyTypeConfig[] boss) => Sends(60, 65,
        Wave(1, Thralls(4, 37, 8)),
        Wave(2, Thralls(5, 53, 8)),
        Wave(3, Reapers(2, 450, 25, 30)),
        Wave(4, Thralls(8, 110, 9)),
        Wave(8, [.. boss, Thralls(13, 430, 12), Reapers(1, 2000, 32, 41)]),
        Wave(12, Thralls(23, 1400, 15), Reapers(3, 6000, 38, 49)));
}
