using System.Numerics;
using Roguelike.Network;

namespace Roguelike.Tests.Network;

public sealed class PvpRulesTests
{
    [Fact]
    public void A_fighter_keeps_the_first_boons_of_each_rarity()
    {
        Assert.Equal(
            [true, true, true, true, true, true, false, true, true, false],
            PvpRules.Fit([0, 0, 0, 0, 0, 0, 0, 3, 3, 3]));
        Assert.Equal([1, 0, 0, 1], PvpRules.Spent([-1, 5]));
        Assert.False(PvpRules.WithinBudget([3, 3, 3]));
        Assert.True(PvpRules.WithinBudget([3, 3, 2, 2, 2]));
    }

    [Theory]
    [InlineData(50, 30, 10)]
    [InlineData(5, 60, 0)]
    [InlineData(-1, 0, 0)]
    [InlineData(12, -5, 12)]
    public void Damage_by_fire_and_bleeding_together_is_limited(float perSecond, float other, float allowed) =>
        Assert.Equal(allowed, PvpRules.CapDot(perSecond, other, 1000));

    [Fact]
    public void The_last_attacker_gets_the_kill_and_the_others_an_assist()
    {
        int[] seats = [1, 3, 2, 3, 2, -1, 0];
        double[] times = [95, 96, 97, 98, 99, 98, 94.9f];
        Assert.Equal(2, PvpRules.Killer(seats, times, 100));
        Assert.Equal([1, 3], PvpRules.Assists(seats, times, 100, killer: 2));
        Assert.Equal(1, PvpRules.Killer([1], [95], 100));
        Assert.Equal(-1, PvpRules.Killer([1], [94.99f], 100));
        Assert.Equal(2, PvpRules.Killer([1, 2], [97, 97], 100));
    }

    [Fact]
    public void Players_respawn_far_from_their_rivals()
    {
        Vector3[] places = [new(-5, 0, 0), new(5, 90, 0), new(0, 0, 1)];
        Assert.Equal(0, PvpRules.FarthestSpawn(places, [default]));
        Assert.Equal(1, PvpRules.FarthestSpawn(places, [new(-4, 0, 0)]));
        Assert.Equal(0, PvpRules.FarthestSpawn(places, []));
        Assert.Equal(-1, PvpRules.FarthestSpawn([], places));
    }

    [Theory]
    [InlineData(new[] { 2, 5, 5 }, new[] { 0, 3, 3 }, -1)]
    [InlineData(new[] { 5, 5, 6 }, new[] { 3, 3, 9 }, 2)]
    [InlineData(new[] { 6, 5, 5 }, new[] { 9, 3, 3 }, 0)]
    [InlineData(new[] { 4, 4 }, new[] { 2, 1 }, 1)]
    [InlineData(new int[0], new int[0], -1)]
    public void Kills_decide_and_then_deaths(int[] kills, int[] deaths, int winner) =>
        Assert.Equal(winner, PvpRules.Winner(kills, deaths));

    [Theory]
    [InlineData(2, true)]
    [InlineData(10, false)]
    public void A_rival_in_smoke_is_seen_only_from_near(float distance, bool isSeen) =>
        Assert.Equal(isSeen, PvpRules.ConcealedShown(distance));

    [Theory]
    [InlineData(9, 359.9f, false)]
    [InlineData(10, 10, true)]
    [InlineData(0, 360, true)]
    public void A_match_ends_by_kills_or_by_time(int kills, float elapsed, bool over) =>
        Assert.Equal(over, PvpRules.Over(kills, elapsed, PvpRules.KillTarget, PvpRules.MatchSeconds));
}
