namespace Roguelike.Boons;

/// <summary>Every boon there is, in its fixed order.</summary>
public static partial class BoonCatalog
{
    public static IReadOnlyList<BoonDefinition> All => [];

    public static BoonDefinition? ById(string? id) => null;
}
