using Domain.Strongholds.Contributions;
using Domain.Strongholds.Towers;

namespace Battlefield.Forces;

/// <summary>One level of a tower: what it can do, whom it needs, and what is shown of it.</summary>
public sealed class TowerLevelData
{
    public SceneObject? Model { get; set; }

    public TowerState State { get; set; }

    public float MaxHealth { get; set; } = 100;

    public float AttackRangeMultiplier { get; set; } = 1;

    public float DetectionRangeMultiplier { get; set; } = 1.5f;

    public int MaxBuilders { get; set; } = 3;

    public int MaxArchers { get; set; } = 3;

    public int MaxSwordsmen { get; set; } = 3;

    public UnitRequirementSet ToRequirementSet() => UnitRequirementSet.ForCoreRoles(MaxBuilders, MaxArchers, MaxSwordsmen);

    /// <summary>Takes over the figures; what is shown stays.</summary>
    public void ApplyDefinition(TowerLevelDefinition definition)
    {
        ArgumentNullException.ThrowIfNull(definition);
        MaxHealth = definition.MaximumHealth;
        (AttackRangeMultiplier, DetectionRangeMultiplier) = (definition.AttackRangeMultiplier, definition.DetectionRangeMultiplier);
        MaxBuilders = definition.Requirements.Required(UnitRoleId.Builder);
        MaxArchers = definition.Requirements.Required(UnitRoleId.Archer);
        MaxSwordsmen = definition.Requirements.Required(UnitRoleId.Swordsman);
    }
}
