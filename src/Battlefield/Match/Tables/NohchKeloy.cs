namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>Two camps bring a boss each, a third wakes with the eighth tower level.</summary>
    private static BattleTable NohchKeloy => new("NohchKeloy")
    {
        Village = new(4500, 5, .012f, 100),
        PointsPerWaveMultiplier = 6,
        Camps =
        [
            new("middle", new(11, 20))
            {
                Spawner = Sends(30, 40,
                    Wave(1, Thralls(6, 142, 8)),
                    Wave(6, Thralls(8, 230, 10), Slingers(3, 162, 11, 6)),
                    Wave(11, Thralls(10, 390, 12), Slingers(4, 272, 13, 7), Reapers(2, 1570, 29, 38)),
                    Wave(16, Boss(133000), Thralls(14, 850, 13), Slingers(5, 585, 15, 8), Reapers(2, 3360, 34, 44)),
                    Wave(23, Boss(133000), Thralls(18, 2210, 16), Slingers(7, 1540, 18, 10), Reapers(2, 8810, 40, 52), Cannons(1, 8810))),
            },
            new("eastern", new(22, 20))
            {
                Spawner = Sends(50, 40,
                    Wave(1, Thralls(6, 142, 8)),
                    Wave(6, Thralls(8, 230, 10), Slingers(3, 162, 11, 6)),
                    Wave(11, Thralls(10, 390, 12), Slingers(4, 272, 13, 7), Reapers(2, 1570, 29, 38)),
                    Wave(16, Boss(133000), Thralls(14, 850, 13), Slingers(5, 585, 15, 8), Reapers(2, 3360, 34, 44)),
                    Wave(23, Boss(133000), Thralls(18, 2210, 16), Slingers(7, 1540, 18, 10), Reapers(2, 8810, 40, 52), Cannons(1, 8810))),
            },
            new("western", new(3, 19))
            {
                AggroTowerLevels = 8,
                IsFlank = true,
                Garrison = new(6, 6, 12),
                Spawner = SendsOnceWoken(30, 38,
                    Wave(1, Thralls(6, 142, 8)),
                    Wave(5, Thralls(10, 356, 11), Slingers(3, 248, 12, 7)),
                    Wave(8, Thralls(13, 900, 13), Slingers(5, 622, 15, 8), Reapers(2, 3560, 33, 43)),
                    Wave(12, Thralls(18, 2210, 16), Slingers(7, 1540, 18, 10), Reapers(3, 8810, 40, 52))),
            },
        ],
    };
}
