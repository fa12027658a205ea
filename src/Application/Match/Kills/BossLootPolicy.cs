/*
 * Turns the death of a boss into a loot delivery that is tied to the running command. Stage tests
 * the victim's traits, builds a checked request and stages a call to the delivery port with the
 * transaction, so nothing is delivered during Stage itself.
 */
using Application.Transactions;
using Domain.Combat.Identity;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Application.Match.Kills;

/// <summary>Has bosses drop loot when they die.</summary>
public sealed class BossLootPolicy(IBossLootDeliveryPort delivery, IStagedCommandTransaction transaction)
{
    private readonly IBossLootDeliveryPort delivery = Arguments.Required(delivery);
    private readonly IStagedCommandTransaction transaction = Arguments.Required(transaction);

    /// <summary>Prepares the drop, which happens only if the present command succeeds. Returns false if the victim wasn't a boss.</summary>
    public bool Stage(CombatDeathFact fact, CatalogId lootId, GroundTargetPoint origin, int dropCount)
    {
        // Other victims leave before the request is built, so their loot ID and drop count are
        // never checked; a count of 0 does no harm here.
        if (!fact.VictimTraits.Contains(CombatTraitId.Boss)) return false;
        // Built outside the staged action, so that an empty ID or a drop count below 1 throws now
        // and not when the delivery runs.
        var request = new BossLootDeliveryRequest(
            fact.DeathId, lootId, origin, dropCount, fact.AttackerTeam, fact.Source);
        transaction.Stage(() => delivery.Deliver(request));
        // True means that the delivery was staged, not that it has happened.
        return true;
    }
}

/// <summary>The loot that falls to the ground where a boss died.</summary>
public readonly record struct BossLootDeliveryRequest
{
    public BossLootDeliveryRequest(
        DeathId deathId,
        CatalogId lootCatalogId,
        GroundTargetPoint origin,
        int dropCount,
        TeamId? attackerTeam,
        CombatDeathSource source)
    {
        if (deathId.IsEmpty) throw new ArgumentException("A death ID is required.", nameof(deathId));
        if (lootCatalogId.IsEmpty) throw new ArgumentException("A loot catalog ID is required.", nameof(lootCatalogId));
        ArgumentOutOfRangeException.ThrowIfLessThan(dropCount, 1);
        (DeathId, LootCatalogId, Origin) = (deathId, lootCatalogId, origin);
        (DropCount, AttackerTeam, Source) = (dropCount, attackerTeam, source);
    }

    public DeathId DeathId { get; }

    public CatalogId LootCatalogId { get; }

    public GroundTargetPoint Origin { get; }

    public int DropCount { get; }

    public TeamId? AttackerTeam { get; }

    public CombatDeathSource Source { get; }
}

public interface IBossLootDeliveryPort
{
    /// <summary>
    /// Returns nothing, so a failure can be reported only by an exception.
    /// </summary>
    void Deliver(BossLootDeliveryRequest request);
}
