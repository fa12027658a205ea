using Domain.Strongholds.Contributions;

namespace Battlefield.Forces;

/// <summary>Numbers of people of each trade.</summary>
public readonly record struct TradeCounts(int Builders, int Archers, int Swordsmen)
{
    public int Total
    {
        get
        {
            var total = 0;
            foreach (var trade in Trades.All) total += this[trade];
            return total;
        }
    }

    public int this[WarriorType trade] => trade switch
    {
        WarriorType.Builder => Builders,
        WarriorType.Archer => Archers,
        WarriorType.Swordsman => Swordsmen,
    };

    public static TradeCounts operator -(TradeCounts all, TradeCounts some) =>
        Each((all, some), static (people, trade) => people.all[trade] - people.some[trade]);

    public static TradeCounts From(Func<UnitRoleId, int> count) => Each(count, static (count, trade) => count(trade.Role()));

    /// <param name="counts">Numbers in the order of <see cref="WarriorType"/>.</param>
    public static TradeCounts From(ReadOnlySpan<int> counts) => Each(counts, static (counts, trade) => counts[(int)trade]);

    /// <summary>Returns the same numbers, with 0 in place of negative ones.</summary>
    public TradeCounts WithoutNegatives() => Each(this, static (people, trade) => Math.Max(people[trade], 0));

    public UnitRequirementSet ToRequirementSet() =>
        new(ToContributions().Select(static all => new UnitRequirement(all.Role, all.Count)));

    public UnitContribution[] ToContributions()
    {
        var people = this;
        return [.. Trades.All.Select(trade => new UnitContribution(trade.Role(), people[trade]))];
    }

    private static TradeCounts Each<T>(T from, Func<T, WarriorType, int> count) where T : allows ref struct =>
        new(count(from, WarriorType.Builder), count(from, WarriorType.Archer), count(from, WarriorType.Swordsman));
}
