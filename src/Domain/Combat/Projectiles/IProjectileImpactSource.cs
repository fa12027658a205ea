using SharedKernel.Geometry;

namespace Domain.Combat.Projectiles;

/// <summary>A projectile that reports where it struck.</summary>
public interface IProjectileImpactSource
{
    event Action<GroundTargetPoint>? ImpactOccurred;
}
