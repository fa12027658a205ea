namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>Two villages, and between them a camp that turns on whoever provokes it.</summary>
    private static BattleTable PvPArena => new("PvPArena")
    {
        Village = new(1500, 5, .05f, 40),
        Camps =
        [
            new("middle", new(10, 10))
            {
                AggroTowerLevels = 99,
                Garrison = new(5, 5, 10),
                Spawner = Sends(20, 60,
                    Wave(1, Thralls(6, 90, 8)),
                    Wave(6, Thralls(8, 155, 10), Slingers(3, 110, 11, 6)),
                    Wave(11, Thralls(10, 265, 12), Slingers(4, 185, 14, 8), Reapers(2, 1050, 31, 40)),
                    Wave(16, Thralls(13, 455, 14), Slingers(5, 320, 16, 9), Reapers(2, 1800, 36, 47)),
                    Wave(20, Thralls(16, 700, 16), Slingers(6, 490, 18, 10), Reapers(2, 2800, 40, 52))),
            },
        ],
    };
}
