namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>Three camps, three bosses, and nobody sleeps.</summary>
    private static BattleTable KezenoyAm => new("KezenoyAm")
    {
        Village = new(3600, 6, .004f, 100),
        PointsPerWaveMultiplier = 8,
        Camps =
        [
            new("western", new(7, 22))
            {
                Spawner = Sends(30, 44,
                    Wave(1, Thralls(5, 375, 8)),
                    Wave(6, Thralls(7, 712, 10), Slingers(2, 495, 11, 6)),
                    Wave(11, Thralls(9, 1350, 12), Slingers(4, 938, 13, 7), Reapers(1, 5440, 29, 38)),
                    Wave(16, Boss(372000), Thralls(13, 2550, 13), Slingers(5, 1760, 15, 8), Reapers(2, 10100, 34, 44)),
                    Wave(23, Boss(372000), Thralls(17, 6190, 16), Slingers(6, 4310, 18, 10), Reapers(2, 24800, 40, 52), Cannons(1, 24800))),
            },
            new("northern", new(14, 22))
            {
                Spawner = Sends(100, 48,
                    Wave(1, Thralls(4, 375, 8)),
                    Wave(6, Thralls(6, 712, 10), Slingers(2, 495, 11, 6)),
                    Wave(11, Thralls(7, 1350, 12), Slingers(3, 938, 13, 7), Reapers(1, 5440, 29, 38)),
                    Wave(16, Boss(372000), Thralls(10, 2550, 13), Slingers(4, 1760, 15, 8), Reapers(1, 10100, 34, 44)),
                    Wave(23, Boss(372000), Thralls(13, 6190, 16), Slingers(5, 4310, 18, 10), Reapers(2, 24800, 40, 52))),
            },
            new("eastern", new(21, 22))
            {
                Spawner = Sends(60, 44,
                    Wave(1, Thralls(5, 375, 8)),
                    Wave(6, Thralls(7, 712, 10), Slingers(2, 495, 11, 6)),
                    Wave(11, Thralls(9, 1350, 12), Slingers(4, 938, 13, 7), Reapers(1, 5440, 29, 38)),
                    Wave(16, Boss(372000), Thralls(13, 2550, 13), Slingers(5, 1760, 15, 8), Reapers(2, 10100, 34, 44)),
                    Wave(23, Boss(372000), Thralls(17, 6190, 16), Slingers(6, 4310, 18, 10), Reapers(2, 24800, 40, 52), Cannons(1, 24800))),
            },
        ],
    };
}
