namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>Two camps attack, a third wakes with the fourth tower level.</summary>
    private static BattleTable Veduchi => new("Veduchi")
    {
        Village = new(3300, 5, .017f, 100),
        PointsPerWaveMultiplier = 6,
        Camps =
        [
            new("western", new(3, 15))
            {
                Spawner = Sends(30, 38,
                    Wave(1, Thralls(4, 32, 8)),
                    Wave(6, Thralls(7, 72, 10), Slingers(2, 50, 11, 6)),
                    Wave(11, Thralls(10, 158, 12), Slingers(4, 110, 13, 7), Reapers(1, 625, 29, 38)),
                    Wave(16, Boss(52000, 40), Thralls(13, 345, 13), Slingers(5, 242, 15, 8), Reapers(2, 1380, 34, 44)),
                    Wave(23, Boss(52000, 40), Thralls(18, 960, 16), Slingers(7, 665, 18, 10), Reapers(3, 3770, 40, 52))),
            },
            new("northern", new(10, 18))
            {
                Spawner = Sends(60, 40,
                    Wave(1, Thralls(3, 32, 8)),
                    Wave(6, Thralls(7, 90, 10), Slingers(2, 62, 12, 6)),
                    Wave(11, Thralls(10, 250, 13), Slingers(4, 175, 14, 8), Reapers(2, 1000, 32, 41)),
                    Wave(16, Thralls(14, 700, 15), Slingers(5, 485, 17, 9), Reapers(2, 2750, 38, 49)),
                    Wave(18, Thralls(16, 960, 16), Slingers(6, 665, 18, 10), Reapers(2, 3770, 40, 52))),
            },
            new("eastern", new(18, 14))
            {
                AggroTowerLevels = 4,
                Spawner = SendsOnceWoken(30, 40,
                    Wave(1, Thralls(3, 32, 8)),
                    Wave(6, Thralls(8, 122, 11), Slingers(3, 88, 12, 7)),
                    Wave(11, Thralls(12, 465, 14), Slingers(5, 325, 16, 9), Reapers(2, 1880, 35, 46)),
                    Wave(14, Thralls(16, 960, 16), Slingers(6, 665, 18, 10), Reapers(2, 3770, 40, 52))),
            },
        ],
    };
}
