using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Combat.Identity;

/// <summary>The full record of one death: the victim, and the attacker as far as he is known.</summary>
public readonly struct CombatDeathFact
{
    private readonly IReadOnlyList<CombatTraitId>? victimTraits;

    public CombatDeathFact(
        DeathId deathId,
        AttackId? attackId,
        RuntimeEntityId? attackerId,
        RuntimeEntityId victimId,
        TeamId? attackerTeam,
        TeamId victimTeam,
        IEnumerable<CombatTraitId>? victimTraits,
        CatalogId authoredRewardId,
        double authoredReward,
        CombatDeathSource source)
    {
        if (deathId.IsEmpty) throw new ArgumentException("A death ID is required.", nameof(deathId));
        if (attackId is { IsEmpty: true }) throw new ArgumentException("An attack ID cannot be empty.", nameof(attackId));
        if (attackerId is { IsEmpty: true }) throw new ArgumentException("An attacker ID cannot be empty.", nameof(attackerId));
        if (victimId.IsEmpty) throw new ArgumentException("A victim ID is required.", nameof(victimId));
        if (attackerTeam is { IsEmpty: true })
            throw new ArgumentException("An attacker team cannot be empty.", nameof(attackerTeam));
        if (victimTeam.IsEmpty) throw new ArgumentException("A victim team is required.", nameof(victimTeam));
        if (authoredRewardId.IsEmpty) throw new ArgumentException("A reward ID is required.", nameof(authoredRewardId));
        if (!double.IsFinite(authoredReward) || authoredReward < 0)
            throw new ArgumentOutOfRangeException(nameof(authoredReward));

        (DeathId, AttackId, Source) = (deathId, attackId, source);
        (AttackerId, AttackerTeam) = (attackerId, attackerTeam);
        (VictimId, VictimTeam) = (victimId, victimTeam);
        this.victimTraits = [.. victimTraits ?? []];
        (AuthoredRewardId, AuthoredReward) = (authoredRewardId, authoredReward);
    }

    public DeathId DeathId { get; }

    public AttackId? AttackId { get; }

    /// <summary>Known only for attackers that were created during the match.</summary>
    public RuntimeEntityId? AttackerId { get; }

    public RuntimeEntityId VictimId { get; }

    public TeamId? AttackerTeam { get; }

    public TeamId VictimTeam { get; }

    public IReadOnlyList<CombatTraitId> VictimTraits => victimTraits ?? [];

    /// <summary>Key of the reward for the kill.</summary>
    public CatalogId AuthoredRewardId { get; }

    public double AuthoredReward { get; }

    public CombatDeathSource Source { get; }
}

/// <summary>The victim's part of the record of a death.</summary>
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

    /// <summary>Key of the reward for the kill.</summary>
    public CatalogId AuthoredRewardId { get; }

    public double AuthoredReward { get; }
}

/// <summary>The cause of a death: an attack, or the game itself.</summary>
public enum CombatDeathSource
{
    Attack = 0,
    Administrative = 1,
}

/// <summary>Receives every death, so that the kill can be credited.</summary>
public interface ICombatDeathFactSink
{
    void Publish(CombatDeathFact fact);
}
