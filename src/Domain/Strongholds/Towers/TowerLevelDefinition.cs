using Domain.Strongholds.Contributions;

namespace Domain.Strongholds.Towers;

/// <summary>What a tower can do at one level, and the warriors who raise it there.</summary>
public sealed class TowerLevelDefinition
{
    public TowerLevelDefinition(
        TowerLevel level,
        float maximumHealth,
        float attackRangeMultiplier,
        float detectionRangeMultiplier,
        UnitRequirementSet requirements,
        float artilleryRangeMultiplier,
        float destructionRadiusMultiplier)
    {
        Require.Positive(maximumHealth);
        Require.NotNegative(attackRangeMultiplier);
        Require.NotNegative(detectionRangeMultiplier);
        Require.NotNegative(artilleryRangeMultiplier);
        Require.NotNegative(destructionRadiusMultiplier);
        ArgumentNullException.ThrowIfNull(requirements);
        (Level, MaximumHealth, Requirements) = (level, maximumHealth, requirements);
        (AttackRangeMultiplier, DetectionRangeMultiplier) = (attackRangeMultiplier, detectionRangeMultiplier);
        (ArtilleryRangeMultiplier, DestructionRadiusMultiplier) = (artilleryRangeMultiplier, destructionRadiusMultiplier);
    }

    public TowerLevel Level { get; }

    public float MaximumHealth { get; }

    public float AttackRangeMultiplier { get; }

    public float DetectionRangeMultiplier { get; }

    public UnitRequirementSet Requirements { get; }

    public float ArtilleryRangeMultiplier { get; }

    public float DestructionRadiusMultiplier { get; }
}
