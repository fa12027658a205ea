using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Tests.Kernel;

public class TeamTests
{
    [Fact]
    public void Teams_fight_every_other_team_but_the_neutral_one()
    {
        TeamId[] teams = [default, TeamId.Neutral, TeamId.Team1, TeamId.Team2, TeamId.Enemy, TeamId.Parse("team.guests")];

        for (var first = 0; first < teams.Length; first++)
            for (var second = 0; second < teams.Length; second++)
                Assert.Equal(
                    first >= 2 && second >= 2 && first != second,
                    TeamHostilityPolicy.IsHostile(teams[first], teams[second]));
    }

    [Fact]
    public void A_team_id_equals_its_parsed_key()
    {
        Assert.Equal(TeamId.Enemy, TeamId.Parse("team.enemy"));
        Assert.True(TeamId.Parse("team.neutral").IsNeutral);
        Assert.False(TeamId.TryParse(" team.1", out var none));
        Assert.True(none.IsEmpty);
        Assert.Throws<ArgumentException>("value", () => new TeamId(default(CatalogId)));
    }
}
