using Battlefield.Forces;
using Domain.Strongholds.Contributions;

namespace Battlefield.Strongholds;

/// <summary>Lets a tower's people in. A builder who finds it damaged is spent on mending it.</summary>
[OnlyOne]
[Requires(typeof(Tower))]
public sealed class TowerWarriorAcceptor : UnitAcceptor
{
    /// <summary>The share of the tower that one builder mends.</summary>
    public float BuilderRepairFraction { get; set; } = .1f;

    /// <summary>How many builders will be spent on repairs before the next one joins the garrison.</summary>
    public int BuildersToMend
    {
        get
        {
            var tower = Add<Tower>();
            return tower.IsRuin ? 0 : (int)MathF.Ceiling((1 - tower.Health / tower.MaxHealth) / BuilderRepairFraction);
        }
    }

    /// <summary>A ruin can't be stormed, and only its owner's people can raise it.</summary>
    public override bool IsShutTo(Village village)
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
