using Domain.Strongholds.Contributions;
using SharedKernel.Identifiers;

namespace Battlefield.Forces;

public enum WarriorType
{
    Builder = 0,
    Archer = 1,
    Swordsman = 2,
}

/// <summary>All trades of a village's people, and their ids in commands and in strongholds.</summary>
public static class Trades
{
    /// <summary>All trades, in the order in which villages offer them.</summary>
    public static IReadOnlyList<WarriorType> All { get; } = Enum.GetValues<WarriorType>();

    private static readonly CatalogId[] Units = [.. All.Select(static trade => CatalogId.Parse($"unit.{trade.Key()}"))];

    private static readonly UnitRoleId[] Roles = [.. All.Select(static trade => UnitRoleId.Parse($"warrior.{trade.Key()}"))];

    /// <summary>Id of the trade in commands.</summary>
    public static CatalogId UnitId(this WarriorType trade) => Units[(int)trade];

    /// <summary>Role in which strongholds count the trade.</summary>
    public static UnitRoleId Role(this WarriorType trade) => Roles[(int)trade];

    /// <summary>Returns the trade with an id from a command, or null if there is none.</summary>
    public static WarriorType? Named(CatalogId unit) => Array.IndexOf(Units, unit) is >= 0 and var trade ? (WarriorType)trade : null;

    /// <summary>Name of the trade in ids and pictures.</summary>
    public static string Key(this WarriorType trade) => $"{trade}".ToLowerInvariant();
}
