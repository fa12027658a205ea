using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Combat.Identity;

/// <summary>
/// Who is credited for an attack, settled when it is launched: a village that changes hands while the arrow flies
/// doesn't take the credit along.
/// </summary>
public readonly record struct AttackOwnershipSnapshot
{
    public AttackOwnershipSnapshot(PlayerId creditedPlayerId, CatalogId creditedVillageId, TeamId teamId)
    {
        if (teamId.IsEmpty) throw new ArgumentException("An attack team is required.", nameof(teamId));
        (CreditedPlayerId, CreditedVillageId, TeamId) = (creditedPlayerId, creditedVillageId, teamId);
    }

    public PlayerId CreditedPlayerId { get; }

    public CatalogId CreditedVillageId { get; }

    public TeamId TeamId { get; }
}
