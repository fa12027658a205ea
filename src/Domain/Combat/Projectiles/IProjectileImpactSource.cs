using SharedKernel.Geometry;

namespace Domain.Combat.Projectiles;

/// <summary>Something that flies and tells where it struck.</summary>
public interface IProjectileImpactSource
{
    event Action<GroundTargetPoint>? ImpactOccurred;
}
