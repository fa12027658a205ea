using System.Globalization;
using Domain.Strongholds.Contributions;

namespace Domain.Strongholds.Towers;

/// <summary>The strength of a tower at one level, and the warriors who raise it to the next.</summary>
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

/// <summary>The level of a tower, from a ruin at 0 to its full height.</summary>
public readonly record struct TowerLevel : IComparable<TowerLevel>
{
    public const int Minimum = 0;
    public const int Maximum = 5;

    public TowerLevel(int value)
    {
        if (value is < Minimum or > Maximum) throw new ArgumentOutOfRangeException(nameof(value));
        Value = value;
    }

    public int Value { get; }

    public bool IsMaximum => Value == Maximum;

    public TowerLevel Next() =>
        IsMaximum ? throw new InvalidOperationException("The tower is already at its maximum level.") : new(Value + 1);

    public int CompareTo(TowerLevel other) => Value.CompareTo(other.Value);

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
