using Battlefield.Economy.Loot;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Content.Strongholds.Marks;
using Engine;
using Engine.Numerics;
using Harness.Battlefield;
using Harness.Replay;
using Varrow.EngineRuntime;

namespace Harness.Tests.Replay;

/// <summary>All tests share one battle, since a whole landscape has to be built for it.</summary>
public sealed class SituationTests(SituationTests.Battle battle) : IClassFixture<SituationTests.Battle>
{
    /// <summary>All towers of a battle have the same name.</summary>
    [Fact]
    public void Everything_in_a_battle_can_be_named_by_its_path()
    {
        var towers = Find.All<Tower>();
        Assert.True(towers.Length > 1);
        Assert.All(towers, static tower => Assert.Same(tower, ReplaySurvey.Single<Tower>(ReplaySurvey.PathOf(tower.Transform))));
    }

    [Fact]
    public void A_camp_is_captured_from_one_moment_to_the_next()
    {
        var camp = Find.All<EnemyCamp>()[^1];
        var path = ReplaySurvey.PathOf(camp.Transform);
        MapRewardGameplayProbe.CaptureCamp(path);
        battle.Run(.1f);
        Assert.Equal((true, ReplaySurvey.LocalVillage), (camp.IsCaptured, camp.OwnerVillage));
        Assert.DoesNotContain(Find.All<TeamMembership>(), static one => one.Name.Contains("fixture", StringComparison.Ordinal));
        MapRewardGameplayProbe.CaptureCamp(path);
    }

    [Fact]
    public void A_slain_guard_leaves_loot_and_a_marching_boss_is_spared()
    {
        BattleStage.Play("foe Boss 10,9");
        Assert.Throws<InvalidOperationException>(MapRewardGameplayProbe.KillBoss);
        BattleStage.Play("guard Boss 10,8");
        battle.Run(.1f);
        MapRewardGameplayProbe.KillBoss();
        battle.Run(.5f);
        Assert.NotEmpty(Find.All<LootDrop>());
        Assert.Single(Find.All<Boss>(), static boss => !boss.Enemy.IsDead);
    }

    /// <summary>Range rings stay in place until another place is chosen, and take no more time until then.</summary>
    [Fact]
    public void Ranges_take_time_only_in_frames_in_which_they_are_laid()
    {
        RangeProjectionProbe.Result? found = null;
        var ring = RangeRing.Draw(default, 9, static (_, _) => 0, Colour.White, broken: false);
        using var measuring = RangeProjectionProbe.Measure(1, result => found = result);
        for (var frame = 0; measuring.MoveNext(); frame++)
        {
            if (frame is 3 or 8) ring.Lay(new(frame, 0, 0), 9, static (_, _) => 0);
            Game.Step();
        }
        ring.Owner.Destroy();
        Assert.Equal((1, 2), (found!.VisibleRings, found.ProjectionPasses));
        Assert.True(found.ProjectionMilliseconds > 0);
    }

    public sealed class Battle : IDisposable
    {
        private readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;

        public Battle()
        {
            (Clock.FixedFrameSeconds, Preferences.File) = (1 / 30f, Path.Combine(folder, "preferences.json"));
            BattleScenes.Register();
            Game.Load(BattleScenes.Tutorial);
            Run(1);
        }

        public void Run(float seconds)
        {
            for (var frame = 0; frame < seconds * 30; frame++) Game.Step();
        }

        public void Dispose()
        {
            Game.Register("Nowhere", static _ => { });
            Game.Load("Nowhere");
            Game.Step();
            (Clock.FixedFrameSeconds, Clock.Scale) = (0, 1);
            Directory.Delete(folder, recursive: true);
        }
    }
}
