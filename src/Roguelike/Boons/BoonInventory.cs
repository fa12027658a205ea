namespace Roguelike.Boons;

/// <summary>The boons that a hero has.</summary>
[OnlyOne]
public sealed class BoonInventory : Component
{
    private readonly Dictionary<string, int> stacks = [];
    private readonly List<BoonDefinition> claimed = [];

    /// <summary>All copies of all boons, in the order in which they were taken.</summary>
    public IReadOnlyList<BoonDefinition> Claimed => claimed;

    /// <summary>Returns the object's inventory, which is added if there is none.</summary>
    public static BoonInventory For(SceneObject host) => host.Add<BoonInventory>();

    public int StacksOf(string? id) => id is null ? 0 : stacks.GetValueOrDefault(id);

    public bool Has(string? id) => StacksOf(id) > 0;

    /// <summary>Adds a copy of a boon, but doesn't apply its effect.</summary>
    public void Record(BoonDefinition? definition)
    {
        if (definition is null || definition.Id.Length == 0) return;
        stacks[definition.Id] = StacksOf(definition.Id) + 1;
        claimed.Add(definition);
    }

    /// <summary>Returns a line for each boon, with the number of its copies.</summary>
    public List<string> Summarize() =>
        [.. claimed.DistinctBy(static boon => boon.Id).Select(boon => StacksOf(boon.Id) is > 1 and var held ? $"{boon.Name} x{held}" : boon.Name)];
}
