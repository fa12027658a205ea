using SharedKernel.Geometry;

namespace Domain.Combat.Artillery;

public readonly record struct ArtilleryStrikeShotRequest(
    int Index, double ExecuteAfterSeconds, GroundTargetPoint Target, GroundTargetPoint SpawnPoint, double Damage);
