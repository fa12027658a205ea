using Application.Transactions;
using Domain.Combat.Identity;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Application.Match.Kills;

/// <summary>Bosses leave loot behind, if their death holds.</summary>
public sealed class BossLootPolicy(IBossLootDeliveryPort delivery, IStagedCommandTransaction transaction)
{
    private readonly IBossLootDeliveryPort delivery = Arguments.Required(delivery);
    private readonly IStagedCommandTransaction transaction = Arguments.Required(transaction);

    /// <summary>Prepares the drop for when the present command succeeds. False for anyone but a boss.</summary>
    public bool Stage(CombatDeathFact fact, CatalogId lootId, GroundTargetPoint origin, int dropCount)
    {
        if (!fact.VictimTraits.Contains(CombatTraitId.Boss)) return false;
        var request = new BossLootDeliveryRequest(
            fact.DeathId, lootId, origin, dropCount, fact.AttackerTeam, fact.Source);
        transaction.Stage(() => delivery.Deliver(request));
        return true;
    }
}
