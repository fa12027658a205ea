namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>
    /// Few veterans by each shore in turn, with time between them to walk round the lake. Cannons come early by the eastern shore, and
    /// the third camp strengthens the western one.
    /// </summary>
    private static BattleTable KezenoyAm => new("KezenoyAm")
    {
        Village = new(3600, 6, .0013f, 100),
        PointsPerWaveMultiplier = 16,
        Camps =
        [
            new("western", new(7, 22))
            {
                Spawner = Sends(40, 120,
                    Wave(1, Thralls(8, 500, 8)),
                    Wave(5, Boss(150000), Thralls(21, 3200, 12), Reapers(1, 12000, 30, 38)),
                    Wave(8, Thralls(32, 10000, 15), Reapers(4, 40000, 36, 46))),
            },
            new("northern", new(14, 22))
            {
                Spawner = Sends(165, 240,
                    Wave(1, Thralls(4, 500, 8), Slingers(2, 400, 8, 8)),
                    Wave(4, Thralls(12, 4500, 13), Slingers(6, 3000, 13, 12))),
            },
            new("eastern", new(21, 22))
            {
                Spawner = Sends(120, 120,
                    Wave(0, Cannons(1, 1900)),
                    Wave(1, Thralls(10, 820, 9)),
                    Wave(5, Thralls(22, 3400, 12), Cannons(2, 13500)),
                    Wave(7, Thralls(29, 8000, 14), Cannons(4, 34000))),
            },
        ],
    };
}
