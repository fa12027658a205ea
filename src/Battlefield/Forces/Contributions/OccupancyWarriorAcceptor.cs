namespace Battlefield.Forces;

/// <summary>Takes warriors into the garrison beside it.</summary>
public sealed class OccupancyWarriorAcceptor : UnitAcceptor
{
    public override bool AcceptUnit(UnitContributionComponent? unit)
    {
        var occupancy = Get<WarriorOccupancy>();
        return occupancy != null && occupancy.AcceptUnit(unit);
    }
}
