using SharedKernel.Identifiers;

namespace Domain.Combat.Attacks;

/// <summary>Says when a planned attack lands, and whether it still can.</summary>
public static class ScheduledAttackController
{
    public static ScheduledAttackState Evaluate(
        AttackPlan plan, double nowSeconds, bool attackerCanAct, RuntimeEntityId currentTargetId, bool targetCanReceiveDamage)
    {
        Require.NotNegative(nowSeconds);
        return nowSeconds < plan.ExecuteAtSeconds ? ScheduledAttackState.Pending
            : attackerCanAct && targetCanReceiveDamage && currentTargetId == plan.TargetId ? ScheduledAttackState.Execute
            : ScheduledAttackState.Cancelled;
    }
}
