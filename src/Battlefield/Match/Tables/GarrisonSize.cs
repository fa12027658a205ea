using Domain.Strongholds.Contributions;

namespace Battlefield.Match.Tables;

/// <summary>The people whom a tower's level or a camp asks for.</summary>
public readonly record struct GarrisonSize(int Builders, int Archers, int Swordsmen)
{
    public UnitRequirementSet ToRequirementSet() => UnitRequirementSet.ForCoreRoles(Builders, Archers, Swordsmen);
}
