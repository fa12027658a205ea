using Engine;
using Engine.Networking;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Tests.Run;

namespace Roguelike.Tests.Network;

public sealed class GuestRewardsTests
{
    private readonly GuestRewardLimits rewards = new();

    [Fact]
    public void A_host_cannot_give_a_guest_more_than_his_waves_allow()
    {
        for (var i = 0; i < 4; i++) rewards.Begin(16, now: 5);
        Assert.Equal(8, rewards.BestWave(9999, bestBefore: 7));
        Assert.Equal(1000, rewards.Stones(int.MaxValue));
        Assert.Equal((6, 0), (rewards.Glory(9999), rewards.Glory(9999)));
        Assert.Equal((3, 0), (rewards.LimitDeed(DeedCatalog.ElderFeller, int.MaxValue), rewards.LimitDeed(DeedCatalog.ElderFeller, 1)));
        Assert.Equal((4, 0), (rewards.LimitDeed(DeedCatalog.ThreeUlmars, 4), rewards.LimitDeed(DeedCatalog.ThreeUlmars, 2)));
        Assert.Equal((1, 0), (rewards.LimitDeed(DeedCatalog.Dancer, 12), rewards.LimitDeed(DeedCatalog.Untouched, 1)));
        rewards.Begin(17, now: 6);
        Assert.Equal(0, rewards.LimitDeed(DeedCatalog.ElderFeller, 1));
        rewards.Begin(17, now: 60);
        Assert.Equal((0, 0, 250), (rewards.Glory(3), rewards.LimitDeed(DeedCatalog.Dancer, 1), rewards.LimitDeed(DeedCatalog.ThrallBreaker, 9999)));
        Assert.Throws<WireException>(() =>
        {
            for (var i = 0; i < 9; i++) rewards.Begin(18, now: 61);
        });
    }

    [Fact]
    public void A_guest_gets_all_rewards_of_an_honest_run()
    {
        for (var wave = 1; wave <= 16; wave++) rewards.Begin(wave, now: wave * 40);
        Assert.Equal((16, 640, 3), (rewards.BestWave(16, bestBefore: 0), rewards.Stones(640), rewards.Glory(3)));
        Assert.Equal(48, rewards.LimitDeed(DeedCatalog.ThrallBreaker, 48));
    }

    /// <summary>
    /// Waves grow without end, and a party of four meets more than twice as many foes as a single hero. The limit for rewards must
    /// allow for both.
    /// </summary>
    [Fact]
    public void A_guest_of_a_full_party_takes_as_many_stones_home_as_his_host_however_far_they_come()
    {
        var (thralls, giants) = (0, 0);
        for (var wave = 1; wave <= 100; wave++)
        {
            rewards.Begin(wave, now: wave * 40);
            if (WaveManager.IsBossWave(wave)) (thralls, giants) = (thralls + 40, giants + 3);
            else
            {
                var foes = SpawnDirector.Muster(wave, RunDifficulty.Max, new(wave), camp: true, heroes: 4, packSize: 40, out _);
                giants += foes.Count(static kind => kind.IsGiant);
                thralls += foes.Count(static kind => !kind.IsGiant);
            }
            var haul = MetaCatalog.Haul(thralls, giants, wave, towerStones: 3 * (thralls + giants));
            Assert.Equal(haul, rewards.Stones(haul));
        }
    }

    [Fact]
    public void A_guests_stones_are_saved_during_the_run_and_never_counted_twice()
    {
        using Valley valley = new();
        var before = MetaSave.Current.Stones;
        Assert.Equal(50, Hear(run: 1, 60, 100));
        // The guest leaves, and returns to the same run.
        Assert.Equal(70, Hear(run: 1, 140));
        Assert.Equal(90, Hear(run: 2, 40));

        int Hear(int run, params int[] hauls)
        {
            Valley.Run.Restart();
            Valley.Pass(2);
            Find.First<ArenaMapDirector>()!.SetRunSeed(run);
            Valley.Run.StartRun();
            foreach (var haul in hauls) Valley.Run.ReceiveStonesHaul(haul);
            return MetaSave.Current.Stones - before;
        }
    }

    [Fact]
    public void The_record_of_a_guest_who_left_and_came_back_counts_all_waves_that_he_has_fought_in_the_run()
    {
        using Valley valley = new();
        Assert.Equal(3, Fight(run: 1, 1, 2, 3));
        Assert.Equal(3, Fight(run: 1, 3));
        // He missed wave 4.
        Assert.Equal(5, Fight(run: 1, 5, 6));
        Assert.Equal(1, Fight(run: 2, 7));

        int Fight(int run, params int[] waves)
        {
            Valley.Run.Restart();
            Valley.Pass(2);
            Find.First<ArenaMapDirector>()!.SetRunSeed(run);
            Valley.Run.StartRun();
            Valley.Run.ReturnToRun(waves[0]);
            foreach (var wave in waves)
            {
                Valley.Run.RewardLimits.Begin(wave, now: wave * 40);
                Valley.Run.ReceiveStonesHaul(wave * 20);
            }
            return Valley.Run.RewardLimits.BestWave(99, bestBefore: 0);
        }
    }
}
