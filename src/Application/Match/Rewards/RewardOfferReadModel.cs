using SharedKernel.Identifiers;

namespace Application.Match.Rewards;

/// <summary>What one player may choose from at a drop of loot.</summary>
public sealed class RewardOfferReadModel(RuntimeEntityId lootId, IEnumerable<CatalogId>? options, int? selectedOptionIndex)
{
    public RuntimeEntityId LootId { get; } = lootId;

    public IReadOnlyList<CatalogId> Options { get; } = Arguments.Copy(options);

    /// <summary>Nothing until the player has chosen.</summary>
    public int? SelectedOptionIndex { get; } = selectedOptionIndex;
}
