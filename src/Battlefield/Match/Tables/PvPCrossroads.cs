using Battlefield.Economy;

namespace Battlefield.Match.Tables;

internal static partial class BattleRows
{
    /// <summary>Four villages, and two camps that turn on whoever provokes them.</summary>
    private static BattleTable PvPCrossroads => new("PvPCrossroads")
    {
        Village = new(2500, 5, .05f, 28) { Plunder = 75 },
        InheritPermanentUpgrades = false,
        FixedStats = default,
        Camps = [Between("northern", new(19, 19)), Between("southern", new(5, 5))],
    };
}
