namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>
    /// Middle and east take turns. The more towers stand, the sooner the west wakes, whose raiders run round the ravine by the outer
    /// road; nobody can pay at the start for those who would take that camp.
    /// </summary>
    private static BattleTable NohchKeloy => new("NohchKeloy")
    {
        Village = new(2800, 5, .0042f, 100),
        PointsPerWaveMultiplier = 9,
        TowerRequirements =
            [new(5, 1, 1), new(9, 4, 3), new(18, 8, 6), new(150, 22, 40), new(300, 50, 150), new(1000, 75, 200)],
        Camps =
        [
            new("middle", new(11, 20))
            {
                Spawner = Sends(35, 64,
                    Wave(1, Thralls(5, 120, 8)),
                    Wave(4, Thralls(9, 300, 9), Slingers(2, 200, 8, 8)),
                    Wave(8, Boss(70000), Thralls(21, 1400, 13), Slingers(6, 1000, 11, 10), Reapers(2, 5500, 31, 41)),
                    Wave(13, Thralls(32, 4400, 15), Slingers(10, 3000, 15, 12), Reapers(4, 17500, 38, 49))),
            },
            new("eastern", new(22, 20))
            {
                Spawner = Sends(67, 64,
                    Wave(1, Thralls(5, 120, 8)),
                    Wave(4, Thralls(9, 300, 9), Slingers(2, 200, 8, 8)),
                    Wave(8, Thralls(21, 1400, 13), Slingers(6, 1000, 11, 10), Reapers(2, 5500, 31, 41)),
                    Wave(13, Thralls(32, 4400, 15), Slingers(10, 3000, 15, 12), Reapers(4, 17500, 38, 49))),
            },
            new("western", new(3, 19))
            {
                AggroTowerLevels = 8,
                IsFlank = true,
                Garrison = new(10, 10, 20),
                Spawner = SendsOnceWoken(40, 50,
                    Wave(1, Runners(7, 175, 8)),
                    Wave(4, Runners(14, 580, 10)),
                    Wave(10, Runners(30, 3900, 15))),
            },
        ],
    };
}
