namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>One camp attacks from the start, another wakes with the second tower level.</summary>
    private static BattleTable Shatoy => new("Shatoy")
    {
        Village = new(950, 4, .068f, 100),
        PointsPerWaveMultiplier = 8,
        HelpStartsExpanded = true,
        Camps =
        [
            new("western", new(3, 16))
            {
                Spawner = Sends(70, 36,
                    Wave(1, Thralls(4, 45, 8)),
                    Wave(6, Thralls(7, 78, 10), Slingers(2, 55, 11, 6)),
                    Wave(11, Thralls(10, 135, 12), Slingers(4, 96, 13, 7), Reapers(2, 550, 29, 38)),
                    Wave(16, Boss(20750), Thralls(14, 240, 13), Slingers(5, 165, 15, 8), Reapers(2, 950, 34, 44)),
                    Wave(23, Boss(20750), Thralls(20, 520, 16), Slingers(8, 360, 18, 10), Reapers(3, 2050, 40, 52))),
            },
            new("northern", new(11, 17))
            {
                AggroTowerLevels = 2,
                Spawner = SendsOnceWoken(30, 40,
                    Wave(1, Thralls(3, 45, 8)),
                    Wave(6, Thralls(8, 175, 12), Slingers(3, 120, 14, 8)),
                    Wave(10, Thralls(10, 520, 16), Slingers(4, 360, 18, 10), Reapers(2, 2050, 40, 52))),
            },
        ],
    };
}
