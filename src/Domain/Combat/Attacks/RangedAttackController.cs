using Domain.Combat.Identity;
using SharedKernel.Identifiers;

namespace Domain.Combat.Attacks;

/// <summary>Plans an attack ahead of its time.</summary>
public static class RangedAttackController
{
    public static AttackPlan Plan(
        AttackId attackId,
        RuntimeEntityId attackerId,
        AttackOwnershipSnapshot ownership,
        RuntimeEntityId targetId,
        CombatAttackProfile profile,
        double distance,
        int projectileCount,
        double executeAtSeconds,
        bool consumesCooldown = true)
    {
        if (attackId.IsEmpty) throw new ArgumentException("An attack ID is required.", nameof(attackId));
        if (attackerId.IsEmpty) throw new ArgumentException("An attacker ID is required.", nameof(attackerId));
        if (targetId.IsEmpty || targetId == attackerId)
            throw new ArgumentException("A distinct target ID is required.", nameof(targetId));
        ArgumentOutOfRangeException.ThrowIfLessThan(projectileCount, 1);
        Require.NotNegative(executeAtSeconds);
        var (delivery, damage) = AttackDecisionPolicy.Decide(profile, distance);
        return new(
            attackId, attackerId, ownership, targetId, delivery, damage,
            delivery == AttackDelivery.Projectile ? projectileCount : 0, executeAtSeconds, consumesCooldown);
    }
}
