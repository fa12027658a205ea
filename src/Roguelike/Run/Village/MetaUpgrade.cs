namespace Roguelike.Run;

/// <summary>An upgrade of the village: what each of its levels gives and costs.</summary>
/// <param name="Format">The text that shows a value.</param>
/// <param name="Values">The value of each level from 0 on, so one more than there are costs.</param>
public sealed record MetaUpgrade(string Id, MetaBuilding Building, string Name, string Format, float[] Values, int[] Costs)
{
    public int MaxLevel => Costs.Length;

    public float Value(int level) => Values[Math.Clamp(level, 0, MaxLevel)];

    /// <summary>Returns the cost of the next level, or -1 if there is none.</summary>
    public int NextCost(int level) => level < 0 || level >= MaxLevel ? -1 : Costs[level];
}
