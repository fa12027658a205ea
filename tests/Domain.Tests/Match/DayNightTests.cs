using Domain.Match.DayNight;
using SharedKernel.Time;
using static Domain.Match.DayNight.DayNightStage;

namespace Domain.Tests.Match;

public class DayNightTests
{
    [Theory]
    [InlineData(0, Day, 180, 0, 0)]
    [InlineData(180, Dusk, 6, 0, .5)]
    [InlineData(185.5, Dusk, .5, 0, 185.5 / 360)]
    [InlineData(186, Night, 168, 0, 186 / 360.0)]
    [InlineData(354, Dawn, 6, 0, 354 / 360.0)]
    [InlineData(360, Day, 180, 1, 0)]
    [InlineData(725, Day, 175, 2, 5 / 360.0)]
    public void The_day_has_four_stages(double elapsed, DayNightStage stage, double left, long cycle, double phase)
    {
        var time = new DayNightSnapshot(elapsed);

        Assert.Equal(
            (elapsed, stage, left, cycle, phase),
            (time.ElapsedSeconds, time.Stage, time.SecondsUntilNextStage, time.CycleIndex, time.NormalizedPhase));
    }

    [Fact]
    public void The_day_begins_and_ends_with_the_match()
    {
        var clock = new Clock { NowSeconds = 50 };
        var cycle = new DayNightCycle(clock);
        double ReadAt(double now)
        {
            clock.NowSeconds = now;
            return cycle.Read().ElapsedSeconds;
        }

        Assert.Equal(0, ReadAt(100));
        cycle.Begin();
        Assert.Equal((0, 30, true), (ReadAt(90), ReadAt(130), cycle.IsRunning));
        cycle.Begin();
        cycle.Complete();
        Assert.Equal((30, false), (ReadAt(500), cycle.IsRunning));
        cycle.Complete();
        cycle.Begin();
        Assert.Equal(30, ReadAt(600));

        cycle = new(clock);
        cycle.Complete();
        cycle.Begin();
        Assert.Equal(0, ReadAt(900));
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(double.NaN)]
    [InlineData(double.PositiveInfinity)]
    public void A_negative_time_of_day_is_refused(double elapsed) =>
        Assert.Throws<ArgumentOutOfRangeException>("elapsedSeconds", () => new DayNightSnapshot(elapsed));

    private sealed class Clock : IClock
    {
        public double NowSeconds { get; set; }
    }
}
