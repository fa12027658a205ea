using Engine;
using Engine.Canvas;
using Engine.Numerics;
using Roguelike.Developer;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Run;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Roguelike.Tests.Run;

public sealed class BossFallTests : IDisposable
{
    private readonly Valley valley = new();

    public void Dispose()
    {
        DeveloperSettings.Wave.Set(null);
        UltimateRoute.Forced = null;
        valley.Dispose();
    }

    /// <summary>
    /// The crowd struck on after the boss had fallen, and fires burnt on, so that a hero could lose a fight that he had won. A boss who
    /// died in his rage glowed on.
    /// </summary>
    [Theory]
    [InlineData("seska")]
    [InlineData("pkharmat")]
    [InlineData("sarmak")]
    [InlineData(null)]
    public void Whoever_fells_the_boss_of_a_map_has_won_and_is_safe(string? boss)
    {
        DeveloperSettings.Wave.Set($"{WaveManager.MapLength}");
        UltimateRoute.Forced = UltimateBoss.ById(boss);
        Valley.Run.StartRun();
        var (hero, waves) = (Valley.Run.Hero!, Valley.Run.Waves!);
        hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        UlmarGiant? giant = null;
        Valley.Until(() => (giant = Find.All<UlmarGiant>().FirstOrDefault(static one => one.IsBoss)) != null && waves.AliveCount > 12);
        for (var i = 0; i < 600; i++) Game.Step();
        var crowd = waves.AliveCount - 1;
        Assert.InRange(crowd, 5, 30);
        hero.Health.SetCurrentAndMaxHealth(1, 100);
        Burning.Ignite(hero.Targetable!, 50, 10);
        HazardPatch.Spawn(hero.Transform.Position, 3, 50, 20);

        giant!.BeginRage();
        ArenaMapDirector.MoveBody(hero, giant.Transform.Position + 1.2f * giant.Transform.Forward, giant.Transform.Rotation);
        giant.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Assert.False(giant.IsRaging);
        var slowest = 1f;
        Valley.Until(() =>
        {
            slowest = MathF.Min(slowest, Clock.Scale);
            Assert.False(hero.IsDead);
            Assert.All(Find.All<ThrallWarrior>(), static thrall => Assert.False(thrall.IsWindingUp));
            return waves.AliveCount == 0;
        });
        Assert.InRange(slowest, .1f, .3f);
        Valley.Until(() => Valley.Run.WavesCleared == 1 && hero.Targetable!.Receiver.CanReceiveDamage);
        Assert.Equal(1, Clock.Scale);
    }

    /// <summary>A hint to the last foes took the place of the news that the boss had fallen, while those foes ran away.</summary>
    [Theory]
    [InlineData("seska")]
    [InlineData("sarmak")]
    public void A_victor_is_not_sent_after_those_who_run_away(string fallen)
    {
        DeveloperSettings.Wave.Set($"{WaveManager.MapLength}");
        UltimateRoute.Forced = UltimateBoss.ById(fallen);
        Valley.Run.StartRun();
        var (hero, waves) = (Valley.Run.Hero!, Valley.Run.Waves!);
        hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        Valley.Until(() => waves.AliveCount > 12);
        Valley.Pass(600);
        var boss = Find.All<UlmarGiant>().First(static giant => giant.IsBoss);
        var followers = Find.All<Foe>().Where(foe => foe != boss).ToArray();
        foreach (var foe in followers.Skip(2))
        {
            waves.Conscript(foe);
            foe.Owner.Destroy();
        }
        boss.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        var behind = Ground.Flat(Find.First<ThirdPersonCamera>()!.Transform.Forward).Unit() * -12;
        foreach (var foe in followers.Take(2)) ArenaMapDirector.MoveBody(foe, hero.Transform.Position + behind, foe.Transform.Rotation);
        var words = Find.First<AnnouncementBanner>()!.Owner.GetInChildren<Label>()!;
        Valley.Until(() =>
        {
            Assert.DoesNotContain("The last foe", words.Text);
            return waves.AliveCount == 0;
        });
    }

    /// <summary>On the easiest tier, which brings no glory, the greatest moment of an evening ended with "+0 Glory".</summary>
    [Theory]
    [InlineData(1, "Кузнец Пхармат повержен!")]
    [InlineData(2, "Кузнец Пхармат повержен! Слава\u00A0+3")]
    public void The_news_of_his_fall_tells_only_of_glory_that_he_brings(int tier, string expected)
    {
        List<string> told = [];
        NewsFeed.Announced += Hear;
        (var before, RunDifficulty.Current) = (RunDifficulty.Current, tier);
        UiLocalization.Select(UiLanguage.Russian);
        MetaProgress.AwardUltimate(UltimateBoss.Pkharmat);
        var shown = UiLocalization.Text(told[0]);
        UiLocalization.Select(UiLanguage.English);
        RunDifficulty.Current = before;
        NewsFeed.Announced -= Hear;
        Assert.Equal(expected, shown);

        void Hear(News news)
        {
            if (news is News.Line line) told.Add(line.Text);
        }
    }
}
