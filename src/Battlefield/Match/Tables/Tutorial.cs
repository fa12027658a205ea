namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>The first village: two quiet camps, and towers that a handful of people raises.</summary>
    private static BattleTable Tutorial => new("Tutorial")
    {
        Village = new(300, 6, .2f, 30),
        PointsPerWaveMultiplier = 1,
        TowerRequirements = [new(1, 1, 1), new(2, 2, 2), new(3, 3, 3), new(4, 4, 4)],
        RecruitmentBatches = [1],
        InheritPermanentUpgrades = false,
        AdvancesCampaign = false,
        HelpStartsExpanded = true,
        Camps =
        [
            new("western", new(3, 12))
            {
                Garrison = new(3, 3, 3),
                Spawner = Sends(75, 45,
                    Wave(1, Thralls(2, 40, 5)),
                    Wave(6, Thralls(4, 50, 5))),
            },
            new("eastern", new(12, 12))
            {
                AggroTowerLevels = 3,
                Garrison = new(3, 3, 3),
                Spawner = Sends(30, 45,
                    Wave(1, Thralls(2, 40, 5)),
                    Wave(4, Thralls(4, 50, 5))),
            },
        ],
    };
}
