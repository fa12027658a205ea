namespace Roguelike.Boons;

/// <summary>The boons a hero holds.</summary>
[OnlyOne]
public sealed class BoonInventory : Component
{
    private readonly Dictionary<string, int> stacks = [];
    private readonly List<BoonDefinition> claimed = [];

    /// <summary>Every copy in the order it was taken.</summary>
    public IReadOnlyList<BoonDefinition> Claimed => claimed;

    public static BoonInventory For(SceneObject host) => host.Add<BoonInventory>();

    public int StacksOf(string? id) => id is null ? 0 : stacks.GetValueOrDefault(id);

    public bool Has(string? id) => StacksOf(id) > 0;

    public void Record(BoonDefinition? definition)
    {
        if (definition is null || definition.Id.Length == 0) return;
        stacks[definition.Id] = StacksOf(definition.Id) + 1;
        claimed.Add(definition);
    }

    /// <summary>One line a boon, with the number of its copies.</summary>
    public List<string> Summarize() =>
        [.. claimed.DistinctBy(static boon => boon.Id).Select(boon => StacksOf(boon.Id) is > 1 and var held ? $"{boon.Name} x{held}" : boon.Name)];
}
