using Application.Match.Night;
using Application.Match.Status;
using Domain.Match.DayNight;

namespace Application.Tests.Match;

public sealed class NightTests
{
    private const double Dusk = 183, Night = 200;

    [Theory]
    [InlineData(Dusk, 15, false, 1)]
    [InlineData(Night, 15, false, .5)]
    [InlineData(Night, 0, true, .9)]
    [InlineData(Night, 15, true, .9)]
    [InlineData(Night, 33, true, .6472)]
    [InlineData(Night, 100, true, .5036)]
    public void Shooters_behind_walls_keep_more_of_their_reach(double seconds, double range, bool fortified, double share) =>
        Assert.Equal(share, NightAttackRange.Multiplier(new(seconds), range, fortified), 1e-4);

    [Fact]
    public void Waves_hurry_by_night_alone()
    {
        Hour hour = new() { Seconds = Night };
        NightWavePressure pressure = new(hour);
        Assert.Equal(.7, pressure.IntervalMultiplier);
        hour.Seconds = Dusk;
        Assert.Equal(1, pressure.IntervalMultiplier);
        foreach (var wrong in new[] { 0, 1.5, double.NaN })
            Assert.Throws<ArgumentOutOfRangeException>("nightIntervalMultiplier", () => new NightWavePressure(hour, wrong));
    }

    [Theory]
    [InlineData(true, false, false, 3, 3, true)]
    [InlineData(true, false, false, 3, 2, false)]
    [InlineData(true, false, false, 0, 0, false)]
    [InlineData(true, false, true, 0, 0, true)]
    [InlineData(false, false, true, 3, 3, false)]
    [InlineData(true, true, true, 3, 3, false)]
    public void A_battle_is_won_by_taking_all_camps_or_outliving_all_waves(
        bool decides, bool ended, bool complete, int camps, int captured, bool won) =>
        Assert.Equal(
            won ? PvEMatchDecision.EndWithVictory : PvEMatchDecision.None,
            PvEMatchPolicy.Evaluate(new(decides, ended, complete, camps, captured)));

    private sealed class Hour : IDayNightReadModel
    {
        public double Seconds { get; set; }

        public DayNightSnapshot Read() => new(Seconds);
    }
}
