namespace Domain.Combat.ModifierRegions;

/// <summary>Places regions in the scene.</summary>
public interface IModifierRegionExecutionPort
{
    void Execute(ModifierRegionRequest request);
}
