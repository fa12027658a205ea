using Battlefield.Forces;
using Domain.Strongholds.Contributions;

namespace Battlefield.Strongholds;

/// <summary>Lets warriors into a tower. A builder who finds it damaged is used up for the repair.</summary>
[OnlyOne]
[Requires(typeof(Tower))]
public sealed class TowerWarriorAcceptor : UnitAcceptor
{
    /// <summary>Share of the tower's full health that one builder repairs.</summary>
    public float BuilderRepairFraction { get; set; } = .1f;

    /// <summary>Whether a village's warriors can't enter. A ruin can't be stormed, and only its owner's warriors can raise it.</summary>
    public override bool IsClosedTo(Village village)
    {
        var tower = Add<Tower>();
        return tower.IsRuin && tower.OwnerVillage != null && tower.OwnerVillage != village;
    }

    public override bool AcceptUnit(UnitContributionComponent? unit)
    {
        var tower = Add<Tower>();
        if (unit == null) return false;
        var origin = unit.Get<UnitOriginComponent>();
        if (!Get<UnitOriginAcceptanceComponent>()!.Accepts(origin)) return false;
        if (unit.Role != UnitRoleId.Builder || !tower.TryRepair(BuilderRepairFraction)) return Add<Garrison>().AcceptUnit(unit);
        tower.ClaimFor(origin);
        return true;
    }
}
