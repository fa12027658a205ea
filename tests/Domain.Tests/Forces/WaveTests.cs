using Domain.Forces;

namespace Domain.Tests.Forces;

public class WaveTests
{
    [Fact]
    public void Waves_come_after_a_time_of_grace_and_then_at_even_distances()
    {
        var schedule = new WaveSchedule(3, 10, 30, .5, 2);
        Assert.False(schedule.IsWaveDue(1000));

        schedule.Begin(100);
        schedule.Begin(105);
        Assert.Equal((false, true, 4.0), (schedule.IsWaveDue(109.9), schedule.IsWaveDue(110), schedule.TimeUntilNextWave(106)));

        Assert.True(schedule.RecordWaveStarted());
        schedule.ScheduleNextWave(110);
        Assert.Equal((false, true, 1), (schedule.IsWaveDue(139.9), schedule.IsWaveDue(140), schedule.EffectiveWaveIndex));
    }

    [Fact]
    public void The_stronger_of_pressure_and_alarm_counts()
    {
        var schedule = new WaveSchedule(9, 0, 30, .8, 0);
        var pressure = new Pressure { IntervalMultiplier = .5 };
        schedule.BindPressure(pressure);
        schedule.Begin(0);
        schedule.SetAlarmMode(true, 0);

        schedule.ScheduleNextWave(0);
        Assert.Equal(15, schedule.CurrentIntervalSeconds);

        foreach (var broken in (double[])[0, 1.01, double.NaN])
        {
            pressure.IntervalMultiplier = broken;
            var error = Assert.Throws<ArgumentOutOfRangeException>("pressure", () => schedule.ScheduleNextWave(50));
            Assert.StartsWith("Wave pressure must be in (0, 1].", error.Message);
        }
        Assert.Equal(15, schedule.TimeUntilNextWave(0));

        schedule.BindPressure(null);
        schedule.ScheduleNextWave(0);
        Assert.Equal(24, schedule.CurrentIntervalSeconds);
    }

    [Fact]
    public void An_alarm_shortens_what_is_left_of_the_wait_and_brings_a_later_wave()
    {
        var schedule = new WaveSchedule(3, 30, 30, .5, 2);
        schedule.Begin(100);

        schedule.SetAlarmMode(true, 110);
        Assert.Equal((10, 2), (schedule.TimeUntilNextWave(110), schedule.EffectiveWaveIndex));
        schedule.SetAlarmMode(false, 115);
        Assert.Equal((10, 0), (schedule.TimeUntilNextWave(115), schedule.EffectiveWaveIndex));
    }

    [Fact]
    public void Only_an_alarm_goes_on_when_the_written_waves_have_come()
    {
        var schedule = new WaveSchedule(3, 0, 0, .5, -4);
        schedule.Begin(0);
        Assert.Equal([true, true, true, false], Enumerable.Range(0, 4).Select(_ => schedule.RecordWaveStarted()));
        Assert.Equal((false, 0.0), (schedule.HasUpcomingWave, schedule.TimeUntilNextWave(-9)));

        schedule.SetAlarmMode(true, 50);
        Assert.Equal(WaveSchedule.MinimumIntervalSeconds, schedule.TimeUntilNextWave(50), 9);
        Assert.True(schedule.RecordWaveStarted());
        Assert.Equal((4, 5, 3), (schedule.CurrentWave, schedule.EffectiveWaveIndex, schedule.FurthestWaveStarted));

        schedule.Pause();
        Assert.Equal(
            (0, 3, true, false),
            (schedule.CurrentWave, schedule.FurthestWaveStarted, schedule.HasEverBegun, schedule.IsAlarmed));
        Assert.Throws<ArgumentOutOfRangeException>("alarmIntervalMultiplier", () => new WaveSchedule(3, 0, 0, double.NaN, 0));
    }

    [Theory]
    [InlineData(new[] { 5 }, "0:00 0:01 0:02 0:10 0:11")]
    [InlineData(new[] { 2, 0, 3 }, "0:00 0:01 2:02 2:10 2:11")]
    [InlineData(new[] { 2, -9 }, "0:00 0:10")]
    [InlineData(new[] { 0, -1 }, "")]
    public void Groups_stand_in_a_square_one_after_the_other(int[] counts, string places) =>
        Assert.Equal(
            places, string.Join(' ', WaveFormation.Create(counts).Select(slot => $"{slot.GroupIndex}:{slot.Row}{slot.Column}")));

    [Theory]
    [InlineData(10, 20, 1, 40)]
    [InlineData(0, 20, 2, 60)]
    [InlineData(10, 20, -1, 20)]
    [InlineData(20, 10, 5, 10)]
    [InlineData(1, float.MaxValue, 1, float.MaxValue)]
    public void Growth_goes_on_beyond_the_last_wave(float first, float final, float segments, float expected) =>
        Assert.Equal(expected, RelativeWaveGrowth.Extrapolate(first, final, segments));

    [Fact]
    public void A_wave_is_completed_by_its_last_foe()
    {
        var tracker = new CompletedWaveTracker();
        tracker.Begin(1, 2);
        tracker.Begin(2, 0);
        tracker.Begin(3, 1);

        int[] defeated = [1, 2, 9, 1, 1];
        Assert.Equal([0, 0, 0, 1, 1], defeated.Select(wave =>
        {
            tracker.Defeated(wave);
            return tracker.Completed;
        }));

        tracker.AbandonIncomplete();
        tracker.Defeated(3);
        Assert.Equal(1, tracker.Completed);
        Assert.Equal("Wave already started.", Assert.Throws<InvalidOperationException>(() => tracker.Begin(3, 1)).Message);
        Assert.Throws<ArgumentOutOfRangeException>("wave", () => tracker.Begin(0, 1));
        Assert.Throws<ArgumentOutOfRangeException>("enemies", () => tracker.Begin(4, -1));
    }

    private sealed class Pressure : IWavePressure
    {
        public double IntervalMultiplier { get; set; }
    }
}
