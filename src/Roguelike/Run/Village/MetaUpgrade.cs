namespace Roguelike.Run;

/// <summary>One line of upgrades: what each level is worth and costs.</summary>
/// <param name="Format">How a value is shown.</param>
/// <param name="Values">From level 0 on, one more than there are costs.</param>
public sealed record MetaUpgrade(string Id, MetaBuilding Building, string Name, string Format, float[] Values, int[] Costs)
{
    public int MaxLevel => Costs.Length;

    public float Value(int level) => Values[Math.Clamp(level, 0, MaxLevel)];

    /// <summary>What the next level costs, or -1 when there is none.</summary>
    public int NextCost(int level) => level < 0 || level >= MaxLevel ? -1 : Costs[level];
}
