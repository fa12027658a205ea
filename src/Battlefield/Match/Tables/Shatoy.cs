namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>
    /// Few people raise a tower, and few take the small camp that lies between it and the village: no tower covers its way, so one
    /// learns there to take camps, and may then take the next. A lone champion leaves the first loot.
    /// </summary>
    private static BattleTable Shatoy => new("Shatoy")
    {
        Village = new(950, 4, .068f, 100),
        PointsPerWaveMultiplier = 12,
        HelpStartsExpanded = true,
        TowerRequirements =
            [new(3, 1, 1), new(8, 4, 3), new(20, 8, 8), new(50, 16, 20), new(120, 30, 50), new(300, 50, 100)],
        Camps =
        [
            new("western", new(3, 16))
            {
                Spawner = Sends(80, 42,
                    Wave(1, Thralls(3, 40, 5)),
                    Wave(3, Thralls(4, 50, 7)),
                    Wave(4, Boss(900, 10)),
                    Wave(5, Thralls(5, 60, 8)),
                    Wave(10, Boss(8000, 40), Thralls(10, 130, 11)),
                    Wave(14, Thralls(14, 240, 13))),
            },
            new("northern", new(11, 17))
            {
                AggroTowerLevels = 6,
                Garrison = new(4, 4, 8),
                Spawner = SendsOnceWoken(40, 45,
                    Wave(1, Thralls(4, 90, 8)),
                    Wave(8, Thralls(11, 300, 13))),
            },
            new("small", new(5, 7))
            {
                AggroTowerLevels = 4,
                Garrison = new(2, 1, 2),
                ArrowDamage = 5,
                ArrowCount = 1,
                Spawner = SendsOnceWoken(40, 50,
                    Raid(1, Thralls(2, 40, 5)),
                    Raid(8, Thralls(5, 140, 9))),
            },
        ],
    };
}
