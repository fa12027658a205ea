using Domain.Economy.Loot;
using SharedKernel.Identifiers;
using SharedKernel.Random;

namespace Application.Match.Rewards;

public interface ILootOptionCatalog
{
    /// <summary>Draws what one player may choose from at one drop.</summary>
    IReadOnlyList<RewardOption> CreateOptions(LootId lootId, PlayerId playerId, IRandomSource random);
}
