using SharedKernel.Geometry;

namespace Domain.Combat.Artillery;

/// <summary>When and where one shell appears, falls and strikes.</summary>
public readonly record struct ArtilleryGroundShotPlan(
    int Index, double ExecuteAfterSeconds, GroundTargetPoint ImpactPoint, GroundTargetPoint SpawnPoint, double Damage);
