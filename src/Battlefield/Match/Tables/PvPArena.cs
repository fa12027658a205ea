using Battlefield.Economy;

namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>Two villages, and between them a camp that turns on whoever provokes it.</summary>
    private static BattleTable PvPArena => new("PvPArena")
    {
        Village = new(2500, 4, .05f, 45) { Plunder = 75 },
        TowerYield = .7f,
        InheritPermanentUpgrades = false,
        FixedStats = default,
        Camps = [Between("middle", new(11, 8))],
    };
}
