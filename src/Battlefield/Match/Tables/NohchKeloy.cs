namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>Two camps bring a boss each, a third wakes with the eighth tower level.</summary>
    private static BattleTable NohchKeloy => new("NohchKeloy")
    {
        Village = new(1850, 5, .012f, 100),
        PointsPerWaveMultiplier = 6,
        Camps =
        [
            new("middle", new(11, 20))
            {
                Spawner = Sends(30, 40,
                    Wave(1, Thralls(6, 190, 8)),
                    Wave(6, Thralls(8, 355, 10), Slingers(3, 250, 11, 6)),
                    Wave(11, Thralls(10, 660, 12), Slingers(4, 460, 13, 7), Reapers(2, 2650, 29, 38)),
                    Wave(16, Boss(176750), Thralls(14, 1250, 13), Slingers(5, 860, 15, 8), Reapers(2, 4950, 34, 44)),
                    Wave(23, Boss(176750), Thralls(18, 2950, 16), Slingers(7, 2050, 18, 10), Reapers(2, 11750, 40, 52), Cannons(1, 11750))),
            },
            new("eastern", new(22, 20))
            {
                Spawner = Sends(50, 40,
                    Wave(1, Thralls(6, 190, 8)),
                    Wave(6, Thralls(8, 355, 10), Slingers(3, 250, 11, 6)),
                    Wave(11, Thralls(10, 660, 12), Slingers(4, 460, 13, 7), Reapers(2, 2650, 29, 38)),
                    Wave(16, Boss(176750), Thralls(14, 1250, 13), Slingers(5, 860, 15, 8), Reapers(2, 4950, 34, 44)),
                    Wave(23, Boss(176750), Thralls(18, 2950, 16), Slingers(7, 2050, 18, 10), Reapers(2, 11750, 40, 52), Cannons(1, 11750))),
            },
            new("western", new(3, 19))
            {
                AggroTowerLevels = 8,
                IsFlank = true,
                Garrison = new(6, 6, 12),
                Spawner = SendsOnceWoken(30, 42,
                    Wave(1, Thralls(6, 190, 8)),
                    Wave(6, Thralls(10, 475, 11), Slingers(3, 330, 12, 7)),
                    Wave(11, Thralls(13, 1200, 13), Slingers(5, 830, 15, 8), Reapers(2, 4750, 33, 43)),
                    Wave(16, Thralls(18, 2950, 16), Slingers(7, 2050, 18, 10), Reapers(3, 11750, 40, 52))),
            },
        ],
    };
}
