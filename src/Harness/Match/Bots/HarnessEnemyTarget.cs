using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>A living foe.</summary>
/// <param name="DistanceSquared">Square of the metres from the own village.</param>
public sealed record HarnessEnemyTarget(RuntimeEntityId EntityId, GroundTargetPoint Position, double DistanceSquared);
