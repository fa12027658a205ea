using Domain.Strongholds.Ownership;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Tests.Strongholds;

public class StrongholdOwnershipTests
{
    private static readonly SceneEntityId VillageA = SceneEntityId.Parse("A");
    private static readonly SceneEntityId VillageB = SceneEntityId.Parse("B");

    private readonly StrongholdOwnership camp = new(TeamId.Enemy);
    private readonly List<string> heard = [];

    public StrongholdOwnershipTests()
    {
        camp.Membership.Changed += change => heard.Add($"{change.Previous} > {change.Current}, owner {camp.OwnerVillageId}");
        camp.Changed += change =>
            heard.Add($"{change.PreviousOwner} > {change.CurrentOwner}, {change.PreviousTeam} > {change.CurrentTeam}");
    }

    [Fact]
    public void A_change_of_owner_is_reported_once_and_after_the_change_of_team()
    {
        Assert.True(camp.Assign(VillageA, TeamId.Team1));
        Assert.False(camp.Assign(VillageA, TeamId.Team1));
        Assert.True(camp.Assign(VillageB, TeamId.Team1));
        Assert.True(camp.Clear(TeamId.Enemy));
        Assert.False(camp.Clear(TeamId.Enemy));

        Assert.Equal(
            [
                "team.enemy > team.1, owner A",
                " > A, team.enemy > team.1",
                "A > B, team.1 > team.1",
                "team.1 > team.enemy, owner ",
                "B > , team.1 > team.enemy",
            ],
            heard);
    }

    [Fact]
    public void Restoring_a_strongholds_owner_raises_no_events()
    {
        camp.Restore(VillageB, TeamId.Team2);

        Assert.Equal((VillageB, TeamId.Team2), (camp.OwnerVillageId, camp.Membership.Team));
        Assert.False(camp.Assign(VillageB, TeamId.Team2));
        Assert.False(camp.Membership.ChangeTo(TeamId.Team2));
        Assert.Empty(heard);
    }

    [Fact]
    public void An_empty_owner_or_team_is_refused()
    {
        Refused("An owner village ID is required.", () => camp.Assign(default, default));
        Refused("An owner team is required.", () => camp.Assign(VillageA, default));
        Refused("An unowned team is required.", () => camp.Clear(default));
        Refused("A team is required.", () => camp.Restore(VillageA, default));
        Refused("An initial team is required.", () => _ = new StrongholdOwnership(default));
        Assert.Equal((default, TeamId.Enemy), (camp.OwnerVillageId, camp.Membership.Team));

        static void Refused(string message, Action act) =>
            Assert.StartsWith(message, Assert.Throws<ArgumentException>(act).Message);
    }
}
