using Domain.Strongholds.Contributions;

namespace Battlefield.Forces;

/// <summary>Numbers of people of each trade.</summary>
public readonly record struct TradeCounts(int Builders, int Archers, int Swordsmen)
{
    public int Total => Builders + Archers + Swordsmen;

    public int this[WarriorType trade] => trade switch
    {
        WarriorType.Builder => Builders,
        WarriorType.Archer => Archers,
        WarriorType.Swordsman => Swordsmen,
        _ => throw new ArgumentOutOfRangeException(nameof(trade)),
    };

    public static TradeCounts operator -(TradeCounts all, TradeCounts some) =>
        new(all.Builders - some.Builders, all.Archers - some.Archers, all.Swordsmen - some.Swordsmen);

    public static TradeCounts From(Func<UnitRoleId, int> count) =>
        new(count(UnitRoleId.Builder), count(UnitRoleId.Archer), count(UnitRoleId.Swordsman));

    /// <param name="counts">Numbers in the order of <see cref="WarriorType"/>.</param>
    public static TradeCounts From(ReadOnlySpan<int> counts) => new(counts[0], counts[1], counts[2]);

    /// <summary>Returns the same numbers, with 0 in place of negative ones.</summary>
    public TradeCounts WithoutNegatives() => new(Math.Max(Builders, 0), Math.Max(Archers, 0), Math.Max(Swordsmen, 0));

    public UnitRequirementSet ToRequirementSet() =>
        new(ToContributions().Select(static all => new UnitRequirement(all.Role, all.Count)));

    public UnitContribution[] ToContributions()
    {
        var people = this;
        return [.. Trades.All.Select(trade => new UnitContribution(trade.Role(), people[trade]))];
    }
}
