using Application.Commands;
using Application.Match.Kills;
using Application.Match.Rewards;
using Application.Transactions;
using Battlefield.Economy.Loot;
using Domain.Combat.Identity;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Match.Hosted;

/// <summary>Loot that a boss has left for one player.</summary>
/// <param name="Options">Text of the card for each reward that he may choose.</param>
public readonly record struct OwnerLoot(ulong Offer, Vector3 Position, string[] Options);

/// <summary>
/// Loot of bosses in a match of several players: each player on the side that killed the boss finds loot of his own, which the others
/// can neither see nor take.
/// </summary>
public sealed class BossLootRewards(
    LootRewards catalog, IStagedCommandTransaction transaction, Func<TeamId, IEnumerable<PlayerId>> recipients,
    Action<PlayerId, OwnerLoot> give)
    : IRewardOfferPort
{
    /// <summary>Counted for the whole process, so that matches that run side by side never use the same number.</summary>
    private static ulong lastOffer;

    private readonly LootOfferService offers = new(new(), catalog, catalog, transaction, new EngineRandomSource());
    private readonly HashSet<DeathId> deaths = [];
    private readonly Dictionary<RuntimeEntityId, (PlayerId Owner, OwnerLoot Loot)> issued = [];

    /// <summary>Hands out the loot of a boss that has died. A boss that wasn't killed by any side leaves nothing.</summary>
    /// <param name="scatter">Returns a place on the ground for each piece of loot.</param>
    public void Deliver(BossLootDeliveryRequest death, Func<Vector3> scatter)
    {
        if (death is not { Source: CombatDeathSource.Attack, AttackerTeam: { } side } || !deaths.Add(death.DeathId)) return;
        foreach (var player in recipients(side).ToArray())
            for (var dropsLeft = death.DropCount; dropsLeft > 0; dropsLeft--)
            {
                RuntimeEntityId id = new(++lastOffer);
                offers.Request(player, id);
                OwnerLoot loot = new(lastOffer, scatter(), [.. offers.Read(player, id)!.Options.Select(catalog.Describe)]);
                issued.Add(id, (player, loot));
                give(player, loot);
            }
    }

    /// <summary>Returns the loot from which a player hasn't chosen yet, so that he gets it back when he returns.</summary>
    public IEnumerable<OwnerLoot> Left(PlayerId owner) => issued
        .Where(one => one.Value.Owner == owner && offers.Read(owner, one.Key) is { SelectedOptionIndex: null })
        .Select(static one => one.Value.Loot);

    public CommandResult Request(PlayerId actor, RuntimeEntityId lootId) => Owns(actor, lootId) ? offers.Request(actor, lootId) : Unknown;

    public CommandResult Select(PlayerId actor, RuntimeEntityId lootId, int optionIndex) =>
        Owns(actor, lootId) ? offers.Select(actor, lootId, optionIndex) : Unknown;

    public RewardOfferReadModel? Read(PlayerId actor, RuntimeEntityId lootId) => Owns(actor, lootId) ? offers.Read(actor, lootId) : null;

    private static CommandResult Unknown => CommandResult.Failure(CommandResultCode.NotFound, "");

    private bool Owns(PlayerId actor, RuntimeEntityId lootId) => issued.TryGetValue(lootId, out var entry) && entry.Owner == actor;
}
