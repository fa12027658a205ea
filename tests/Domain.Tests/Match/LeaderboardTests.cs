using Domain.Match.Rankings;
using static Domain.Match.Rankings.LeaderboardAdoptionDecision;
using static Domain.Match.Rankings.LeaderboardMode;

namespace Domain.Tests.Match;

public class LeaderboardTests
{
    [Theory]
    [InlineData(Pvp, null, false, 9999, 975)]
    [InlineData(Pvp, null, true, 0, 1025)]
    [InlineData(Pvp, 10, false, 0, 0)]
    [InlineData(Pve, 500, false, 300, 500)]
    [InlineData(Pve, 500, false, 501, 501)]
    [InlineData(Pve, null, true, -5, 0)]
    public void A_result_moves_the_score(LeaderboardMode mode, int? current, bool victory, int reported, int next)
    {
        Assert.Equal(next, LeaderboardScorePolicy.NextScore(mode, current, victory, reported));
        Refused.For("mode", () => LeaderboardScorePolicy.NextScore((LeaderboardMode)2, current, victory, reported));
    }

    [Theory]
    [InlineData(" \t", "Player")]
    [InlineData(" Anna ", "Anna")]
    [InlineData("123456789012345678901234", "123456789012345678901234")]
    [InlineData("12345678901234567890123 567890", "12345678901234567890123 ")]
    public void A_name_is_short_and_never_blank(string typed, string shown) =>
        Assert.Equal(shown, LeaderboardNamePolicy.Normalize(typed));

    [Theory]
    [InlineData(true, false, None)]
    [InlineData(false, false, None)]
    [InlineData(true, true, KeepAuthenticatedRowAndDeleteAnonymous)]
    [InlineData(false, true, MoveAnonymousRow)]
    public void Signing_in_moves_the_players_leaderboard_row(bool authenticated, bool anonymous, LeaderboardAdoptionDecision decision) =>
        Assert.Equal(decision, LeaderboardAdoptionPolicy.Decide(authenticated, anonymous));
}
