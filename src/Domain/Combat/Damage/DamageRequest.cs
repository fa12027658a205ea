using Domain.Combat.Identity;
using SharedKernel.Teams;

namespace Domain.Combat.Damage;

/// <summary>An attack on its way to a target: its damage, and its source as far as that is known.</summary>
public readonly record struct DamageRequest
{
    public DamageRequest(
        float amount,
        bool canEvade = false,
        CombatEntityReference? source = null,
        AttackId? attackId = null,
        TeamId? sourceTeam = null)
    {
        if (source is { IsEmpty: true }) throw new ArgumentException("A supplied damage source cannot be empty.", nameof(source));
        if (attackId is { IsEmpty: true }) throw new ArgumentException("A supplied attack ID cannot be empty.", nameof(attackId));
        if (sourceTeam is { IsEmpty: true })
            throw new ArgumentException("A supplied source team cannot be empty.", nameof(sourceTeam));
        (Amount, CanEvade, Source, AttackId, SourceTeam) = (amount, canEvade, source, attackId, sourceTeam);
    }

    public float Amount { get; }

    public bool CanEvade { get; }

    public CombatEntityReference? Source { get; }

    public AttackId? AttackId { get; }

    public TeamId? SourceTeam { get; }

    public override int GetHashCode() => FieldHash.Of(
        Amount.GetHashCode(), CanEvade.GetHashCode(), Source.GetHashCode(), AttackId.GetHashCode(), SourceTeam.GetHashCode());
}
