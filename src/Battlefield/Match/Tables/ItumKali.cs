namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>
    /// A crowd of Thralls by the western road, a few Slingers by the eastern one, whom only higher towers reach. The camp by their road
    /// sleeps: whoever takes it has a stronghold that stops them, whoever lets it wake has a third enemy before his gate.
    /// </summary>
    private static BattleTable ItumKali => new("ItumKali")
    {
        Village = new(2900, 6, .02f, 100),
        PointsPerWaveMultiplier = 9,
        TowerRequirements =
            [new(8, 1, 1), new(14, 6, 5), new(45, 12, 12), new(130, 30, 50), new(300, 50, 150), new(1000, 75, 200)],
        Camps =
        [
            new("western", new(3, 18))
            {
                Spawner = Sends(45, 42,
                    Wave(1, Thralls(8, 45, 6)),
                    Wave(5, Thralls(13, 90, 8)),
                    Wave(10, Boss(25000), Thralls(20, 240, 10)),
                    Wave(15, Thralls(28, 560, 12))),
            },
            new("eastern", new(18, 17))
            {
                Spawner = Sends(100, 56,
                    Wave(1, Slingers(2, 70, 5, 10)),
                    Wave(5, Slingers(3, 150, 7, 13)),
                    Wave(8, Slingers(4, 340, 9, 16)),
                    Wave(12, Slingers(6, 800, 12, 18), Cannons(1, 3500))),
            },
            new("middle", new(16, 11))
            {
                AggroTowerLevels = 4,
                Garrison = new(3, 3, 6),
                ArrowDamage = 40,
                ArrowCount = 3,
                Spawner = SendsOnceWoken(30, 55,
                    Wave(1, Thralls(4, 120, 8)),
                    Wave(10, Thralls(12, 900, 14), Reapers(3, 3500, 36, 48))),
            },
        ],
    };
}
