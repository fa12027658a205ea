namespace Content.Strongholds.Loot;

/// <summary>What a fallen boss leaves, which decides the model that is shown.</summary>
public enum LootKind
{
    Gift,
    Points,
    Money,
}
