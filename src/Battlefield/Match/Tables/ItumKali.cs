namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>Two camps attack in larger waves, a third is easily taken while it sleeps.</summary>
    private static BattleTable ItumKali => new("ItumKali")
    {
        Village = new(2600, 6, .02f, 100),
        PointsPerWaveMultiplier = 6,
        Camps =
        [
            new("western", new(3, 18))
            {
                Spawner = Sends(30, 38,
                    Wave(1, Thralls(6, 90, 8)),
                    Wave(6, Thralls(9, 175, 10), Slingers(3, 125, 11, 6)),
                    Wave(11, Thralls(12, 350, 12), Slingers(5, 245, 13, 7), Reapers(2, 1400, 29, 38)),
                    Wave(16, Boss(105500), Thralls(16, 680, 13), Slingers(6, 480, 15, 8), Reapers(3, 2750, 34, 44)),
                    Wave(23, Boss(105500), Thralls(22, 1750, 16), Slingers(8, 1250, 18, 10), Reapers(2, 7000, 40, 52), Cannons(1, 7000))),
            },
            new("northern", new(11, 18))
            {
                Spawner = Sends(45, 40,
                    Wave(1, Thralls(5, 90, 8)),
                    Wave(6, Thralls(8, 185, 10), Slingers(3, 130, 11, 6)),
                    Wave(11, Thralls(11, 370, 12), Slingers(4, 260, 13, 7), Reapers(2, 1500, 30, 38)),
                    Wave(16, Thralls(15, 750, 14), Slingers(6, 530, 15, 9), Reapers(2, 3000, 34, 45)),
                    Wave(22, Thralls(20, 1750, 16), Slingers(8, 1250, 18, 10), Reapers(2, 7000, 40, 52), Cannons(1, 7000))),
            },
            new("eastern", new(18, 17))
            {
                AggroTowerLevels = 4,
                Garrison = new(3, 3, 6),
                ArrowDamage = 10,
                ArrowCount = 1,
                Spawner = SendsOnceWoken(30, 40,
                    Wave(1, Thralls(5, 90, 8)),
                    Wave(6, Thralls(9, 240, 11), Slingers(3, 170, 12, 7)),
                    Wave(11, Thralls(12, 650, 13), Slingers(5, 455, 15, 8), Reapers(2, 2600, 33, 43)),
                    Wave(16, Thralls(17, 1750, 16), Slingers(6, 1250, 18, 10), Reapers(3, 7000, 40, 52))),
            },
        ],
    };
}
