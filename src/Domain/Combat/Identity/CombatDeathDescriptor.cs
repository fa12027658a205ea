using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Combat.Identity;

/// <summary>What the victim's side knows about a death.</summary>
public readonly struct CombatDeathDescriptor
{
    private readonly IReadOnlyList<CombatTraitId>? victimTraits;

    public CombatDeathDescriptor(
        DeathId deathId,
        RuntimeEntityId victimId,
        TeamId victimTeam,
        IEnumerable<CombatTraitId>? victimTraits,
        CatalogId authoredRewardId,
        double authoredReward)
    {
        if (deathId.IsEmpty) throw new ArgumentException("A death ID is required.", nameof(deathId));
        if (victimId.IsEmpty) throw new ArgumentException("A victim ID is required.", nameof(victimId));
        if (victimTeam.IsEmpty) throw new ArgumentException("A victim team is required.", nameof(victimTeam));
        if (authoredRewardId.IsEmpty) throw new ArgumentException("A reward ID is required.", nameof(authoredRewardId));
        if (!double.IsFinite(authoredReward) || authoredReward < 0)
            throw new ArgumentOutOfRangeException(nameof(authoredReward));

        (DeathId, VictimId, VictimTeam) = (deathId, victimId, victimTeam);
        this.victimTraits = [.. victimTraits ?? []];
        (AuthoredRewardId, AuthoredReward) = (authoredRewardId, authoredReward);
    }

    public DeathId DeathId { get; }

    public RuntimeEntityId VictimId { get; }

    public TeamId VictimTeam { get; }

    public IReadOnlyList<CombatTraitId> VictimTraits => victimTraits ?? [];

    /// <summary>The key of what the kill earns.</summary>
    public CatalogId AuthoredRewardId { get; }

    public double AuthoredReward { get; }
}
