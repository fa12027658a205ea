using SharedKernel.Geometry;

namespace Domain.Combat.Artillery;

/// <summary>A barrage begins here, for players to see and hear.</summary>
public readonly record struct ArtilleryStrikePresentationFact(GroundTargetPoint Center)
{
    public CombatFeedback Feedback => CombatFeedback.ArtilleryStrike;
}
