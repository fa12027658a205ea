using Domain.Strongholds.Contributions;

namespace Battlefield.Forces;

/// <summary>Takes in whom the ledger beside it still needs.</summary>
[OnlyOne]
public sealed class UnitContributionLedgerAcceptor : UnitAcceptor
{
    public event Action<UnitContributionComponent, ContributionResult>? Accepted;

    public override bool AcceptUnit(UnitContributionComponent? unit)
    {
        var ledger = Get<UnitContributionLedgerComponent>();
        if (ledger == null)
            throw new InvalidOperationException("Contribution acceptance requires UnitContributionLedgerComponent.");
        if (unit == null) return false;
        var origins = Get<UnitOriginAcceptanceComponent>();
        if (origins != null && !origins.Accepts(unit.Get<UnitOriginComponent>())) return false;
        var result = ledger.Contribute(unit);
        if (!result.WasAccepted) return false;
        Accepted?.Invoke(unit, result);
        return true;
    }
}
