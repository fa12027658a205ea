namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>Three camps, three bosses, and nobody sleeps.</summary>
    private static BattleTable KezenoyAm => new("KezenoyAm")
    {
        Village = new(2000, 6, .004f, 100),
        PointsPerWaveMultiplier = 8,
        Camps =
        [
            new("western", new(7, 22))
            {
                Spawner = Sends(30, 44,
                    Wave(1, Thralls(5, 500, 8)),
                    Wave(6, Thralls(7, 950, 10), Slingers(2, 660, 11, 6)),
                    Wave(11, Thralls(9, 1800, 12), Slingers(4, 1250, 13, 7), Reapers(1, 7250, 29, 38)),
                    Wave(16, Boss(496000), Thralls(13, 3400, 13), Slingers(5, 2350, 15, 8), Reapers(2, 13500, 34, 44)),
                    Wave(23, Boss(496000), Thralls(17, 8250, 16), Slingers(6, 5750, 18, 10), Reapers(2, 33000, 40, 52), Cannons(1, 33000))),
            },
            new("northern", new(14, 22))
            {
                Spawner = Sends(100, 48,
                    Wave(1, Thralls(4, 500, 8)),
                    Wave(6, Thralls(6, 950, 10), Slingers(2, 660, 11, 6)),
                    Wave(11, Thralls(7, 1800, 12), Slingers(3, 1250, 13, 7), Reapers(1, 7250, 29, 38)),
                    Wave(16, Boss(496000), Thralls(10, 3400, 13), Slingers(4, 2350, 15, 8), Reapers(1, 13500, 34, 44)),
                    Wave(23, Boss(496000), Thralls(13, 8250, 16), Slingers(5, 5750, 18, 10), Reapers(2, 33000, 40, 52))),
            },
            new("eastern", new(21, 22))
            {
                Spawner = Sends(60, 44,
                    Wave(1, Thralls(5, 500, 8)),
                    Wave(6, Thralls(7, 950, 10), Slingers(2, 660, 11, 6)),
                    Wave(11, Thralls(9, 1800, 12), Slingers(4, 1250, 13, 7), Reapers(1, 7250, 29, 38)),
                    Wave(16, Boss(496000), Thralls(13, 3400, 13), Slingers(5, 2350, 15, 8), Reapers(2, 13500, 34, 44)),
                    Wave(23, Boss(496000), Thralls(17, 8250, 16), Slingers(6, 5750, 18, 10), Reapers(2, 33000, 40, 52), Cannons(1, 33000))),
            },
        ],
    };
}
