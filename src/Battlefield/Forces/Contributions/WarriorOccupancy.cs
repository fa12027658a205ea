using Domain.Strongholds.Contributions;

namespace Battlefield.Forces;

/// <summary>The garrison of a tower or a camp: so many of each trade, and no more.</summary>
[OnlyOne]
public sealed class WarriorOccupancy : Component
{
    private UnitContributionLedgerComponent? contributions;
    private UnitContributionLedgerAcceptor? acceptor;

    /// <summary>Told after every change of its people or of its room.</summary>
    public event Action<WarriorOccupancy>? OccupancyChanged;

    /// <summary>The room for each trade at first; templates set it.</summary>
    public (int Builders, int Archers, int Swordsmen) AuthoredLimits { get; set; } = (3, 3, 3);

    public int BuildersCount => Contributions.GetCount(UnitRoleId.Builder);

    public int ArchersCount => Contributions.GetCount(UnitRoleId.Archer);

    public int SwordsmenCount => Contributions.GetCount(UnitRoleId.Swordsman);

    public int MaxBuilders => Contributions.Requirements.Required(UnitRoleId.Builder);

    public int MaxArchers => Contributions.Requirements.Required(UnitRoleId.Archer);

    public int MaxSwordsmen => Contributions.Requirements.Required(UnitRoleId.Swordsman);

    public bool IsFull => Contributions.IsComplete;

    public UnitContributionLedger Ledger => Contributions.Ledger;

    public UnitContributionLedgerComponent Contributions => contributions != null ? contributions : Install();

    public UnitContributionLedgerAcceptor Acceptor =>
        acceptor != null ? acceptor : acceptor = Add<UnitContributionLedgerAcceptor>();

    public UnitRequirementSet CoreRequirements() =>
        UnitRequirementSet.ForCoreRoles(AuthoredLimits.Builders, AuthoredLimits.Archers, AuthoredLimits.Swordsmen);

    public void SetLimits(UnitRequirementSet needed) => SetLimits(
        needed.Required(UnitRoleId.Builder), needed.Required(UnitRoleId.Archer), needed.Required(UnitRoleId.Swordsman));

    /// <summary>Makes more room or less. Those who are in stay.</summary>
    public void SetLimits(int builders, int archers, int swordsmen)
    {
        AuthoredLimits = (Math.Max(builders, 0), Math.Max(archers, 0), Math.Max(swordsmen, 0));
        Contributions.Configure(CoreRequirements());
    }

    public void ResetCounts() => Contributions.ResetContributions();

    /// <summary>Takes over counts from elsewhere, as far as there is room.</summary>
    public void SetCounts(int builders, int archers, int swordsmen) => Contributions.Restore(
    [
        new(UnitRoleId.Builder, Math.Max(builders, 0)),
        new(UnitRoleId.Archer, Math.Max(archers, 0)),
        new(UnitRoleId.Swordsman, Math.Max(swordsmen, 0)),
    ]);

    public bool AcceptUnit(UnitContributionComponent? unit)
    {
        _ = Contributions;
        return unit != null && Acceptor.AcceptUnit(unit);
    }

    protected override void OnCreate() => _ = (Contributions, Acceptor);

    protected override void OnDestroy()
    {
        if (contributions != null) contributions.Changed -= Relay;
    }

    private UnitContributionLedgerComponent Install()
    {
        contributions = Add<UnitContributionLedgerComponent>();
        contributions.Configure(CoreRequirements());
        contributions.Changed += Relay;
        return contributions;
    }

    private void Relay(UnitContributionLedgerComponent changed) => OccupancyChanged?.Invoke(this);
}
