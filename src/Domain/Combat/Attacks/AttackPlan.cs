using Domain.Combat.Identity;
using SharedKernel.Identifiers;

namespace Domain.Combat.Attacks;

/// <summary>An attack that is on its way: it lands at its time, if nothing comes between.</summary>
public readonly record struct AttackPlan(
    AttackId AttackId,
    RuntimeEntityId AttackerId,
    AttackOwnershipSnapshot OwnershipAtLaunch,
    RuntimeEntityId TargetId,
    AttackDelivery Delivery,
    double Damage,
    int ProjectileCount,
    double ExecuteAtSeconds,
    bool ConsumesCooldown);
