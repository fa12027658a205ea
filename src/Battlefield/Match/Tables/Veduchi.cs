namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>Two camps attack, a third wakes with the fourth tower level.</summary>
    private static BattleTable Veduchi => new("Veduchi")
    {
        Village = new(1500, 5, .017f, 100),
        PointsPerWaveMultiplier = 6,
        Camps =
        [
            new("western", new(3, 15))
            {
                Spawner = Sends(30, 38,
                    Wave(1, Thralls(4, 65, 8)),
                    Wave(6, Thralls(7, 145, 10), Slingers(2, 100, 11, 6)),
                    Wave(11, Thralls(10, 315, 12), Slingers(4, 220, 13, 7), Reapers(1, 1250, 29, 38)),
                    Wave(16, Boss(104000, 40), Thralls(13, 690, 13), Slingers(5, 485, 15, 8), Reapers(2, 2750, 34, 44)),
                    Wave(23, Boss(104000, 40), Thralls(18, 2100, 16), Slingers(7, 1450, 18, 10), Reapers(3, 8250, 40, 52))),
            },
            new("northern", new(10, 18))
            {
                Spawner = Sends(60, 40,
                    Wave(1, Thralls(3, 65, 8)),
                    Wave(6, Thralls(7, 180, 10), Slingers(2, 125, 12, 6)),
                    Wave(11, Thralls(10, 500, 13), Slingers(4, 350, 14, 8), Reapers(2, 2000, 32, 41)),
                    Wave(16, Thralls(14, 1400, 15), Slingers(5, 970, 17, 9), Reapers(2, 5500, 38, 49)),
                    Wave(18, Thralls(16, 2100, 16), Slingers(6, 1450, 18, 10), Reapers(2, 8250, 40, 52))),
            },
            new("eastern", new(18, 14))
            {
                AggroTowerLevels = 4,
                Spawner = SendsOnceWoken(30, 40,
                    Wave(1, Thralls(3, 65, 8)),
                    Wave(6, Thralls(8, 245, 11), Slingers(3, 175, 12, 7)),
                    Wave(11, Thralls(12, 930, 14), Slingers(5, 650, 16, 9), Reapers(2, 3750, 35, 46)),
                    Wave(14, Thralls(16, 2100, 16), Slingers(6, 1450, 18, 10), Reapers(2, 8250, 40, 52))),
            },
        ],
    };
}
