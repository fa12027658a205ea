using SharedKernel.Geometry;

namespace Domain.Combat.Projectiles;

/// <summary>Shows players where a projectile struck.</summary>
public interface IProjectileImpactFeedback
{
    void PresentImpact(GroundTargetPoint point);
}
