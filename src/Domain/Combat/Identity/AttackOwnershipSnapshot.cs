using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Combat.Identity;

/// <summary>
/// Who is credited for an attack, settled when it is launched: what changes hands while an arrow flies doesn't change whose it is.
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
