namespace Content.Strongholds.Loot;

public enum LootKind
{
    Gift,
    Points,
    Money,
}
