using Domain.Combat.Identity;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Combat.Projectiles;

/// <summary>A projectile struck someone.</summary>
public readonly record struct ProjectileImpactFact(
    AttackId AttackId,
    RuntimeEntityId AttackerId,
    RuntimeEntityId TargetId,
    AttackOwnershipSnapshot OwnershipAtLaunch,
    TeamId TargetTeamId,
    double Damage);
