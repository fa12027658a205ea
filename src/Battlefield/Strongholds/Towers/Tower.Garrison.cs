using Battlefield.Forces;

namespace Battlefield.Strongholds;

/// <content>The people inside, and how they raise the tower.</content>
public sealed partial class Tower
{
    public People Inside => Garrison.Inside;

    private Garrison Garrison => Add<Garrison>();

    private void Welcome(UnitContributionComponent unit)
    {
        ClaimFor(unit.Get<UnitOriginComponent>());
        Refresh();
    }

    private void Rise()
    {
        if (Storeys.Upgrade()) Storeys.ApplyCurrentLevel();
    }
}
