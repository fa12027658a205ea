using Domain.Strongholds.Contributions;

namespace Battlefield.Forces;

/// <summary>Counts whom a stronghold has taken in, and tells when that changes.</summary>
[OnlyOne]
public sealed class UnitContributionLedgerComponent : Component
{
    private UnitContributionLedger? ledger;

    public event Action<UnitContributionComponent, ContributionResult>? UnitAccepted;

    public event Action<UnitContributionLedgerComponent>? RequirementsSatisfied;

    public event Action<UnitContributionLedgerComponent>? Changed;

    /// <summary>Whom it needs at first; templates set it.</summary>
    public IReadOnlyList<UnitRequirement> AuthoredRequirements { get; set; } = [];

    public UnitContributionLedger Ledger => ledger ??= new(new(AuthoredRequirements));

    public UnitRequirementSet Requirements => Ledger.Requirements;

    public bool IsComplete => Ledger.IsComplete;

    public int GetCount(UnitRoleId role) => Ledger.GetCount(role);

    public int GetRemaining(UnitRoleId role) => Ledger.GetRemaining(role);

    public ContributionResult Contribute(UnitContributionComponent? unit)
    {
        if (unit == null) return default;
        var result = Ledger.Contribute(unit.Role, 1);
        if (!result.WasAccepted) return result;
        UnitAccepted?.Invoke(unit, result);
        Changed?.Invoke(this);
        if (result.Status == ContributionStatus.RequirementsSatisfied) RequirementsSatisfied?.Invoke(this);
        return result;
    }

    /// <summary>Asks for other people. Those who have come stay.</summary>
    public void Configure(UnitRequirementSet value)
    {
        Ledger.ReplaceRequirements(value);
        Changed?.Invoke(this);
    }

    public void Restore(IEnumerable<UnitContribution> contributions)
    {
        Ledger.Restore(contributions);
        Changed?.Invoke(this);
    }

    public void ResetContributions()
    {
        Ledger.Reset();
        Changed?.Invoke(this);
    }
}
