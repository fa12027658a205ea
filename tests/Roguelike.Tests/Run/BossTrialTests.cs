using Engine;
using Engine.Canvas;
using Roguelike.Developer;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Run;

public sealed class BossTrialTests
{
    [Theory]
    [InlineData("bashlam_crown:1", HeroClass.Swordsman, "whirlwind", "whirlwind,bashlam_crown")]
    [InlineData("blood_price:1", HeroClass.Swordsman, "whirlwind", "whirlwind,blood_price")]
    [InlineData("blood_price:1", HeroClass.Axeman, "kinzhal_throw", "kinzhal_throw,blood_price")]
    [InlineData("blood_price:1,mountain_leap:1", HeroClass.Axeman, "", "mountain_leap,blood_price")]
    [InlineData("broadhead:2", HeroClass.Swordsman, "", "")]
    [InlineData("nonsense:1,yakh:2", HeroClass.Abrek, "", "yakh,yakh")]
    public void A_boon_chosen_for_a_trial_brings_its_requirements_first(string picks, HeroClass heroClass, string added, string granted)
    {
        List<string> more = [];
        var plan = BossTrial.PlanFor(BossTrial.Parse(picks), more, heroClass);
        Assert.Equal(added, string.Join(',', more));
        Assert.Equal(granted, string.Join(',', plan.Select(static boon => boon.Id)));
    }

    [Theory, Each<HeroClass>]
    public void A_preset_gives_every_class_as_many_boons_as_it_says(HeroClass heroClass)
    {
        HeroClasses.Selected = heroClass;
        List<string> added = [];
        var counts = Enumerable.Range(0, 3).Select(preset => BossTrial.Plan(BossTrial.Preset(preset), added).Count).ToArray();
        HeroClasses.Selected = HeroClass.Swordsman;
        Assert.Equal([3, 7, 12], counts);
        Assert.Empty(added);
    }

    [Theory]
    [InlineData("3;2;whirlwind:5,bashlam_crown:1", 3, 2, "whirlwind:3,bashlam_crown:1")]
    [InlineData("9;-4;none", 3, 0, "none")]
    [InlineData("1;x;yakh:1", 0, 1, "none")]
    [InlineData("1;1", 0, 1, "none")]
    public void Invalid_parts_of_a_saved_trial_selection_are_ignored(string saved, int boss, int aul, string picks)
    {
        (BossTrial.SelectedBoss, BossTrial.SelectedAul) = (0, 1);
        BossTrial.SelectedPicks.Clear();
        Preferences.SetString(BossTrial.SelectionKey, saved);
        BossTrial.LoadSelection();
        Assert.Equal((boss, aul, picks), (BossTrial.SelectedBoss, BossTrial.SelectedAul, BossTrial.Describe(BossTrial.SelectedPicks)));
    }

    /// <summary>The player would join his friends with the village that a trial lends him.</summary>
    [Fact]
    public void A_player_who_is_joining_a_party_cannot_begin_a_trial()
    {
        using Valley valley = new();
        RoguelikeNetworkManager.Ready.Port = FreePort.Next();
        Valley.Run.StartCoop(host: false);
        BossTrial.Begin(Valley.Run, 0, BossTrial.Preset(0), aul: 2);
        Assert.Equal((RunState.Title, false), (Valley.Run.State, BossTrial.Active));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, true)]
    [InlineData(2, true)]
    [InlineData(3, true)]
    [InlineData(3, false)]
    public void A_trial_meets_its_boss_and_leaves_everything_as_it_was(int boss, bool wins)
    {
        using Valley valley = new();
        var game = Valley.Run;
        var (own, stones, best) = (MetaSave.Current, MetaSave.Current.Stones, game.BestWave);
        BossTrial.Begin(game, boss, BossTrial.Preset(0), aul: 2);
        Assert.NotSame(own, MetaSave.Current);
        var trial = BossTrial.Current!;
        game.Hero!.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        UlmarGiant? foe = null;
        Valley.Until(() => (foe = Find.All<UlmarGiant>().FirstOrDefault(static giant => giant.Get<HealthComponent>()!.MaxHealth > 3000)) != null);
        Assert.Equal(boss switch { 1 => "pkharmat", 2 => "seska", 3 => "sarmak", _ => null }, UltimateBoss.Of(foe!)?.Id);
        // Above his health stands the name by which the player has chosen him.
        var name = foe!.Owner.GetInChildren<WoundBar>(includeInactive: true)!.Owner.GetInChildren<PopupText>();
        Assert.Equal((BossTrial.BossName(boss), true), (name?.Text, name?.Enabled));
        Valley.Pass(120);
        if (!wins) game.Hero.Health.SetCurrentAndMaxHealth(1, 100);
        Valley.Until(() => Slay(wins ? foe! : game.Hero));
        Valley.Until(() => game.IsGameOver);
        Assert.Equal(wins, trial.Won);
        // The trial begins at the map's end, which is no record.
        Assert.Equal((0, best, false), (MetaProgress.GloryThisRun, game.BestWave, game.IsNewBest));
        Assert.Same(own, MetaSave.Current);
        // Kinsmen may slay the boss's last followers while the player reads the results.
        for (var i = 0; i < 120; i++)
        {
            foreach (var follower in Find.All<Foe>()) Slay(follower);
            Game.Step();
        }
        Assert.Equal(stones, own.Stones);
        game.Restart();
        Valley.Pass(2);
        Assert.False(BossTrial.Active);
        Assert.Null(PerfKnobs.Get("wave"));
        Assert.Equal((null, true), (UltimateRoute.Forced, UltimateRoute.Enabled));

        static bool Slay(Component who)
        {
            who.Get<DamageReceiverComponent>()!.ApplyDamage(new(1e7f));
            return who.Get<HealthComponent>()!.IsDead;
        }
    }
}
