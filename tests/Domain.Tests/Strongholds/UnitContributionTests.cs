using Domain.Strongholds.Contributions;
using SharedKernel.Identifiers;
using static Domain.Strongholds.Contributions.ContributionStatus;
using static Domain.Strongholds.Contributions.UnitRoleId;

namespace Domain.Tests.Strongholds;

public class UnitContributionTests
{
    private static readonly UnitRoleId Smith = Parse("warrior.smith");

    private readonly UnitContributionLedger ledger = new(UnitRequirementSet.ForCoreRoles(10, 1, 0));

    [Fact]
    public void A_garrison_accepts_whole_groups_of_warriors_until_it_is_full()
    {
        Assert.Equal(new(Accepted, Builder, 4, 4, 10), ledger.Contribute(Builder, 4));
        Assert.Equal(new(Rejected, Builder, 0, 4, 10), ledger.Contribute(Builder, 7));
        Assert.Equal(new(Accepted, Builder, 6, 10, 10), ledger.Contribute(Builder, 6));
        Assert.Equal(new(Rejected, Builder, 0, 10, 10), ledger.Contribute(Builder, 1));
        Assert.Equal(new(Rejected, Swordsman, 0, 0, 0), ledger.Contribute(Swordsman, 1));
        Assert.Equal(new(Rejected, Smith, 0, 0, 0), ledger.Contribute(Smith, 1));
        Assert.False(ledger.IsComplete);
        Assert.Equal(new(RequirementsSatisfied, Archer, 1, 1, 1), ledger.Contribute(Archer, 1));
        Assert.Equal("warrior.archer 1, warrior.builder 10, warrior.swordsman 0", Counts());
    }

    [Fact]
    public void Warriors_inside_stay_when_the_requirements_change()
    {
        ledger.Contribute(Builder, 8);

        ledger.ReplaceRequirements(UnitRequirementSet.ForCoreRoles(5, 0, 0));
        Assert.Equal((0, true), (ledger.GetRemaining(Builder), ledger.IsComplete));
        ledger.ReplaceRequirements(new([]));
        Assert.Equal((Rejected, true), (ledger.Contribute(Builder, 1).Status, ledger.IsComplete));
        ledger.ReplaceRequirements(UnitRequirementSet.ForCoreRoles(9, 0, 0));
        Assert.Equal(1, ledger.GetRemaining(Builder));
    }

    [Fact]
    public void Restored_counts_are_cut_to_what_is_asked_for()
    {
        ledger.Restore([new(Builder, 50), new(Smith, 3)]);
        Assert.Equal("warrior.archer 0, warrior.builder 10, warrior.swordsman 0", Counts());
        Assert.Equal(0, ledger.GetCount(Smith));

        Refused.For("contributions", "A contribution snapshot can contain each role only once.", () =>
        {
            ledger.Restore([new(Archer, 1), new(Archer, 1)]);
            return null;
        });
        Assert.Equal(10, ledger.GetCount(Builder));
        ledger.Restore([]);
        Assert.Equal(0, ledger.GetCount(Builder));
    }

    [Fact]
    public void Requirements_and_contributions_need_a_role_and_a_count()
    {
        Refused.For("role", "A contribution role cannot be empty.", () => ledger.Contribute(default, 0));
        Refused.For("amount", () => ledger.Contribute(Archer, 0));
        Refused.For("role", "A contribution role cannot be empty.", () => new UnitContribution(default, -1));
        Refused.For("count", () => new UnitContribution(Archer, -1));
        Refused.For("role", "A requirement role cannot be empty.", () => new UnitRequirement(default, -1));
        Refused.For("required", () => UnitRequirementSet.ForCoreRoles(1, 1, -1));
        Refused.For("value", "A unit role ID cannot be empty.", () => new UnitRoleId(default(CatalogId)));
        Refused.For(
            "requirements", "A unit role can appear only once in a requirement set.",
            () => new UnitRequirementSet([new(Builder, 1), new(Builder, 2)]));
    }

    private string Counts() => string.Join(", ", ledger.Snapshot().Select(entry => $"{entry.Role} {entry.Count}"));
}
