using Battlefield.Battles;
using Battlefield.Match.Waves;

namespace Battlefield.Tests.Match;

public sealed class CampWavesTests
{
    private readonly List<SpawnInfo> left = [];
    private double now = 100;

    [Fact]
    public void Twelve_foes_leave_in_three_handfuls()
    {
        var waves = Camp(total: 3, foes: 12);
        waves.Begin(0);
        waves.StartNext();
        List<int> handfuls = [];
        foreach (var moment in (double[])[0, .1, .5, 1, 1.5])
        {
            left.Clear();
            waves.Release(moment, left.Add);
            handfuls.Add(left.Count);
        }
        Assert.Equal([5, 0, 5, 2, 0], handfuls);
    }

    [Fact]
    public void Foes_stand_in_rows_and_columns()
    {
        var waves = Camp(total: 3, foes: 5);
        waves.Begin(0);
        waves.StartNext();
        waves.Release(0, left.Add);
        Assert.Equal(new(0, 0, 4), left[2].Position);
        Assert.Equal(new(-1, 0, 2), left[4].Position);
    }

    [Fact]
    public void A_wave_is_beaten_when_its_last_foe_falls()
    {
        var waves = Camp(total: 2, foes: 2);
        waves.Begin(0);
        Send(waves);
        waves.Defeated(left[0]);
        Assert.Equal(0, waves.CompletedWaves);
        waves.Defeated(left[1]);
        Assert.Equal(1, waves.CompletedWaves);
        Assert.False(waves.IsComplete);
        Send(waves);
        waves.Defeated(left[2]);
        waves.Defeated(left[3]);
        Assert.True(waves.IsComplete);
    }

    [Fact]
    public void Foes_who_outlive_a_pause_do_not_clear_the_next_waves()
    {
        var waves = Camp(total: 1, foes: 2);
        waves.Begin(0);
        Send(waves);
        waves.Pause();
        waves.Begin(10);
        Send(waves);
        waves.Defeated(left[0]);
        waves.Defeated(left[1]);
        Assert.False(waves.IsIdle);
        Assert.Equal(0, waves.CompletedWaves);
    }

    [Fact]
    public void A_sleeping_camp_sends_no_waves_and_does_not_delay_victory()
    {
        var waves = Camp(total: 5, foes: 3, optional: true);
        Assert.Null(waves.StartNext());
        Assert.Equal(0, waves.TotalWaves);
        Assert.True(waves.IsComplete);
        waves.Begin(0);
        Assert.Equal(5, waves.TotalWaves);
        Assert.False(waves.IsComplete);
    }

    [Fact]
    public void An_alarmed_camp_goes_on_beyond_its_last_wave()
    {
        var waves = Camp(total: 1, foes: 1);
        waves.Begin(0);
        Send(waves);
        Assert.Null(waves.StartNext());
        waves.Schedule.SetAlarmMode(true, 1);
        Assert.Equal(2, waves.StartNext()!.Value.Strength);
        waves.Release(now, left.Add);
        Assert.Equal([1, 0], left.Select(foe => foe.Wave));
    }

    /// <summary>A beginner who had sent people to a camp could neither take it nor lose his village, and the raids never ended.</summary>
    [Fact]
    public void The_raids_of_the_tutorial_end_even_if_the_player_has_provoked_a_camp()
    {
        foreach (var camp in BattleTable.Of("Tutorial").Camps)
        {
            CampWaves waves = new(camp.Spawner!);
            waves.Begin(0);
            waves.Schedule.SetAlarmMode(true, 1);
            for (var wave = 0; wave < 20 && waves.StartNext() is not null; wave++)
            {
                left.Clear();
                while (!waves.IsIdle)
                {
                    waves.Release(now += 10, left.Add);
                    foreach (var foe in left) waves.Defeated(foe);
                    left.Clear();
                }
            }
            Assert.True(waves.IsComplete);
        }
    }

    [Fact]
    public void Every_boss_written_for_a_battle_comes_once_and_alone_and_leaves_two_waves_to_use_his_loot()
    {
        foreach (var camp in BattleTable.All.SelectMany(battle => battle.Camps))
        {
            CampWaves waves = new(camp.Spawner);
            waves.Begin(0);
            List<WaveStart> starts = [];
            while (waves.StartNext() is { } start) starts.Add(start);
            var bosses = starts.Where(start => start.IsBoss).ToArray();
            Assert.Equal(camp.Spawner.Waves.Where(wave => wave.Boss is not null).Select(wave => wave.Index), bosses.Select(start => start.Strength));
            Assert.All(bosses, start => Assert.True(start.Enemies == 1 && start.Number <= starts.Count - 2, $"{camp.Name}: {start}"));
        }
    }

    private static CampWaves Camp(int total, int foes, bool optional = false) => new(new()
    {
        Waves = [new() { Index = total, EnemyTypes = [new() { Count = foes }] }],
        Offset = new(-1, 2),
        SpawnSpread = .4f,
        OptionalUntilActivated = optional,
    });

    private void Send(CampWaves waves)
    {
        waves.StartNext();
        waves.Release(now++, left.Add);
    }
}
