using Battlefield.Forces;
using Domain.Strongholds.Contributions;

namespace Battlefield.Strongholds;

/// <content>The people inside, and how they raise the tower.</content>
public sealed partial class Tower
{
    public int BuildersCount => Occupancy.BuildersCount;

    public int ArchersCount => Occupancy.ArchersCount;

    public int SwordsmenCount => Occupancy.SwordsmenCount;

    public int MaxArchers => Occupancy.MaxArchers;

    public int MaxSwordsmen => Occupancy.MaxSwordsmen;

    private WarriorOccupancy Occupancy => Add<WarriorOccupancy>();

    private void Welcome(UnitContributionComponent unit, ContributionResult result)
    {
        ClaimFor(unit.Get<UnitOriginComponent>());
        Refresh();
    }

    private void Rise(UnitContributionLedgerComponent contributions)
    {
        if (TowerLevelController.Upgrade()) TowerLevelController.ApplyCurrentLevel();
    }
}
