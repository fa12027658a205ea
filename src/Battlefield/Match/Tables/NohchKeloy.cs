namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>
    /// Middle and east take turns. The more towers stand, the sooner the west wakes, whose raiders run round the ravine by the outer
    /// road; nobody can pay at the start for those who would take that camp.
    /// </summary>
    private static BattleTable NohchKeloy => new("NohchKeloy")
    {
        Village = new(2800, 5, .0052f, 100),
        PointsPerWaveMultiplier = 9,
        TowerRequirements =
            [new(5, 1, 1), new(10, 4, 4), new(25, 8, 8), new(80, 20, 30), new(250, 45, 120), new(800, 70, 180)],
        Camps =
        [
            new("middle", new(11, 20))
            {
                Spawner = Sends(35, 64,
                    Wave(1, Thralls(7, 165, 8)),
                    Wave(4, Thralls(14, 410, 10), Slingers(3, 280, 8, 6)),
                    Wave(8, Thralls(22, 1290, 13), Slingers(7, 900, 11, 8), Reapers(3, 5000, 31, 41)),
                    Wave(13, Boss(300000), Thralls(30, 3450, 15), Slingers(10, 2400, 15, 9), Reapers(3, 13800, 38, 49))),
            },
            new("eastern", new(22, 20))
            {
                Spawner = Sends(67, 64,
                    Wave(1, Thralls(7, 165, 8)),
                    Wave(4, Thralls(14, 410, 10), Slingers(3, 280, 8, 6)),
                    Wave(8, Thralls(22, 1290, 13), Slingers(7, 900, 11, 8), Reapers(3, 5000, 31, 41)),
                    Wave(13, Thralls(30, 3450, 15), Slingers(10, 2400, 15, 9), Reapers(3, 13800, 38, 49))),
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
