using Domain.Strongholds.Contributions;
using SharedKernel.Identifiers;

namespace Battlefield.Forces;

public enum WarriorType
{
    Builder = 0,
    Archer = 1,
    Swordsman = 2,
}

/// <summary>All trades of a village's people, and what orders and strongholds call them.</summary>
public static class Trades
{
    /// <summary>In the order in which villages offer them.</summary>
    public static IReadOnlyList<WarriorType> All { get; } = Enum.GetValues<WarriorType>();

    private static readonly CatalogId[] Units = [.. All.Select(static trade => CatalogId.Parse($"unit.{Key(trade)}"))];

    private static readonly UnitRoleId[] Roles = [.. All.Select(static trade => UnitRoleId.Parse($"warrior.{Key(trade)}"))];

    /// <summary>By which orders name him.</summary>
    public static CatalogId UnitId(this WarriorType trade) => Units[(int)trade];

    /// <summary>As what strongholds count him.</summary>
    public static UnitRoleId Role(this WarriorType trade) => Roles[(int)trade];

    /// <summary>Whom an order names; null for nobody who is known.</summary>
    public static WarriorType? Named(CatalogId unit) => Array.IndexOf(Units, unit) is >= 0 and var trade ? (WarriorType)trade : null;

    private static string Key(WarriorType trade) => $"{trade}".ToLowerInvariant();
}
