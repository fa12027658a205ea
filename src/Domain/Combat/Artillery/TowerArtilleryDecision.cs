using SharedKernel.Identifiers;

namespace Domain.Combat.Artillery;

/// <summary>What a mount does in this frame. The target is empty when there is none.</summary>
public readonly record struct TowerArtilleryDecision(
    RuntimeEntityId TargetId, double Damage, double Range, double Period, double TurnDegrees, bool ShouldFire);
