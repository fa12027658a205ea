namespace Roguelike.Boons;

/// <summary>The boons a hero holds.</summary>
[OnlyOne]
public sealed partial class BoonInventory : Component
{
    public IReadOnlyList<BoonDefinition> Claimed => [];

    public static BoonInventory For(SceneObject host) => host.Add<BoonInventory>();

    public int StacksOf(string? id) => 0;

    public bool Has(string? id) => StacksOf(id) > 0;

    public void Record(BoonDefinition? definition) { }

    public List<string> Summarize() => [];
}
