using Domain.Strongholds.Camps;
using Domain.Strongholds.Contributions;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Tests.Strongholds;

public class EnemyCampTests
{
    private static readonly SceneEntityId A = SceneEntityId.Parse("A");
    private static readonly SceneEntityId B = SceneEntityId.Parse("B");

    private readonly EnemyCampState camp = new(new(UnitRequirementSet.ForCoreRoles(0, 0, 2)));
    private readonly List<string> heard = [];

    public EnemyCampTests()
    {
        camp.Ownership.Membership.Changed += change => heard.Add($"side {change.Current}");
        camp.Ownership.Changed += change => heard.Add($"owner {change.CurrentOwner}");
        camp.Changed += change => heard.Add(
            $"owner {change.OwnerVillageId}, aim {change.AggroVillageId}, {change.Team}"
            + (change.IsAlarmed ? ", alarmed" : "") + (change.IsCaptured ? ", captured" : ""));
    }

    [Fact]
    public void A_camp_is_claimed_captured_and_destroyed()
    {
        Assert.Equal((TeamId.Enemy, true), (camp.Team, camp.OwnerVillageId.IsEmpty));

        Told(true, camp.BeginClaim(A, TeamId.Team1), "side team.1", "owner A", "owner A, aim A, team.1, alarmed");
        Told(true, camp.BeginClaim(A, TeamId.Team1));
        Told(false, camp.BeginClaim(B, TeamId.Team2));
        Told(false, camp.Capture());
        camp.Contributions.Contribute(UnitRoleId.Swordsman, 2);
        Told(true, camp.Capture(), "owner A, aim A, team.1, captured");
        Told(false, camp.Capture());
        Told(false, camp.BeginClaim(A, TeamId.Team1));

        camp.Die();
        Told(true, true, "side team.enemy", "owner ", "owner , aim , team.enemy");
        Assert.Equal(0, camp.Contributions.GetCount(UnitRoleId.Swordsman));
    }

    [Fact]
    public void A_camp_stays_aimed_at_the_first_village()
    {
        Told(false, camp.ClearAggroVillage());
        Told(true, camp.AssignAggroVillage(B), "owner , aim B, team.enemy");
        Told(false, camp.AssignAggroVillage(A));
        Told(true, camp.BeginClaim(A, TeamId.Team1), "side team.1", "owner A", "owner A, aim B, team.1, alarmed");
        Told(true, camp.ClearAggroVillage(), "owner A, aim , team.1");
        Told(true, camp.AssignOwner(B, TeamId.Team1), "owner B", "owner B, aim , team.1");
        Told(true, camp.ClearOwner(), "side team.enemy", "owner ", "owner , aim , team.enemy");
        Told(false, camp.ClearOwner());
    }

    [Fact]
    public void Restoring_a_camp_raises_no_events()
    {
        camp.Restore(A, B, TeamId.Team1, true, false, [new(UnitRoleId.Swordsman, 9)]);

        Told(false, camp.Capture());
        Assert.Equal((A, B, TeamId.Team1, true), (camp.OwnerVillageId, camp.AggroVillageId, camp.Team, camp.IsCaptured));
        Assert.Equal(2, camp.Contributions.GetCount(UnitRoleId.Swordsman));
    }

    [Fact]
    public void A_camp_needs_contributions_and_a_team()
    {
        Refused.For("contributions", () => new EnemyCampState(null!, default));
        Refused.For("unownedTeam", "An unowned team is required.", () => new EnemyCampState(camp.Contributions, default));
        Refused.For("villageId", "An aggro village ID is required.", () => camp.AssignAggroVillage(default));
        Refused.For("requiredTowerLevels", () => CampActivationPolicy.Decide(-1, 0, true));
    }

    [Theory]
    [InlineData(0, 0, false, true, 1)]
    [InlineData(3, 1, true, true, 1)]
    [InlineData(4, 4, false, true, 1)]
    [InlineData(4, 1, false, false, .25)]
    [InlineData(4, -2, false, false, 0)]
    public void A_camp_waits_until_the_village_is_worth_it(
        int required, int available, bool provoked, bool begins, double progress) =>
        Assert.Equal(new(begins, progress), CampActivationPolicy.Decide(required, available, provoked));

    private void Told(bool expected, bool answer, params string[] events)
    {
        Assert.Equal(expected, answer);
        Assert.Equal(events, heard);
        heard.Clear();
    }
}
