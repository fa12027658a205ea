namespace Battlefield.Economy.Loot;

/// <summary>A choice that waits for the player. Whoever shows it calls back with the place of what he chose, or not at all.</summary>
public sealed class LootOffer(LootDrop drop, IReadOnlyList<string> texts, Action<int> select)
{
    public LootDrop Drop { get; } = drop;

    /// <summary>A card's text for each option.</summary>
    public IReadOnlyList<string> Texts { get; } = texts;

    public void Select(int option) => select(option);
}
