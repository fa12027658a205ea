/*
 * Carries what is needed to deliver a boss's loot: which death, which loot, where, how many drops
 * and who caused it. The constructor refuses empty IDs and a drop count below 1.
 */
using Domain.Combat.Identity;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Application.Match.Kills;

/// <summary>What falls to the ground where a boss died.</summary>
public readonly record struct BossLootDeliveryRequest
{
    /// <summary>
    /// The attacker's team may be null, so a death without a known team can still drop loot. A
    /// default value skips these checks and has empty contents.
    /// </summary>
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
