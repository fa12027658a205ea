using System.Numerics;
using Engine;
using Engine.Canvas;
using Engine.Input;
using Roguelike.Developer;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Run;

/// <summary>The end of a run, from the deadly blow on.</summary>
public sealed class FallTests
{
    /// <summary>A thrown dagger did most of an Abrek's damage, yet the last page counted only the blows of his blades.</summary>
    [Fact]
    public void A_player_who_plays_alone_reads_all_the_damage_that_he_did()
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        var hero = Valley.Run.Hero!;
        var thrall = FighterTemplates.Thrall.Spawn(hero.Transform.Position + Vector3.UnitZ, Quaternion.Identity).Get<CombatTargetComponent>()!;
        MeleeStrike.Strike(hero.Targetable, thrall, new(5, canEvade: false));
        Assert.Equal(5, Valley.Run.DamageDealt);
    }

    /// <summary>
    /// A hero's last kills are credited when he falls, and his kinsmen may still fell a great boss. The page was open by then, and said
    /// that he had won nothing.
    /// </summary>
    [Fact]
    public void The_end_page_counts_what_is_won_as_the_hero_falls()
    {
        var deed = DeedCatalog.ById(DeedCatalog.ThrallBreaker)!;
        MetaSave save = new();
        DeedCatalog.Add(save, deed.Id, deed.SaveNeed - 1, RunDifficulty.Min);
        MetaSave.Borrow(save);
        try
        {
            using Valley valley = new();
            Valley.Run.StartRun();
            var hero = Valley.Run.Hero!;
            var thrall = FighterTemplates.Thrall.Spawn(hero.Transform.Position + Vector3.UnitZ, Quaternion.Identity).Get<CombatTargetComponent>()!;
            MeleeStrike.Strike(hero.Targetable, thrall, new(1e6f, canEvade: false));
            DeadlyBlow(hero.Targetable!);
            MetaProgress.BankGlory(3);
            Valley.Pass(1);
            var results = Part<Box>("Slab").Owner.GetAllInChildren<Label>().Where(static label => label.Name == "Value");
            Assert.Equal(["+3", $"+{DeedCatalog.Pay(deed, 0)}"], results.Select(static label => label.Text).TakeLast(2));
        }
        finally
        {
            MetaSave.Restore();
        }
    }

    [Fact]
    public void A_run_that_is_given_up_in_a_pause_leaves_its_stones_and_its_kills()
    {
        MetaSave.Borrow(new());
        try
        {
            using Valley valley = new();
            Valley.Run.StartRun();
            Valley.Until(static () =>
            {
                foreach (var foe in Find.All<Foe>()) MeleeStrike.Strike(Valley.Run.Hero!.Targetable, foe.Self!, new(1e6f, canEvade: false));
                return Valley.Run.StonesHaul > 1;
            });
            Assert.Equal(0, MetaSave.Current.Stones);
            var slain = Valley.Run.ThrallsKilled;
            Valley.Run.Pause();
            Valley.Run.Restart();
            Assert.NotEqual(0, MetaSave.Current.Stones);
            Assert.Equal(slain, MetaSave.Current.Deed(DeedCatalog.ThrallBreaker, create: true)!.Progress[0]);
        }
        finally
        {
            MetaSave.Restore();
        }
    }

    [Fact]
    public void The_farthest_wave_of_all_runs_is_kept_as_the_record()
    {
        const string best = "Roguelike.BestWave";
        Preferences.Delete(best);
        try
        {
            Assert.Equal([(3, true), (3, false), (4, true)], new[] { 3, 2, 4 }.Select(static wave => FallIn(wave)));
            // Another window of the game gets farther during the next run.
            Assert.Equal((9, false), FallIn(5, static () => File.WriteAllText(
                Preferences.File, File.ReadAllText(Preferences.File).Replace($"\"{best}\": \"4\"", $"\"{best}\": \"9\""))));
        }
        finally
        {
            Preferences.Delete(best);
            DeveloperSettings.Wave.Set(null);
        }

        static (int Best, bool IsNew) FallIn(int wave, Action? meanwhile = null)
        {
            using Valley valley = new();
            DeveloperSettings.Wave.Set($"{wave}");
            Valley.Run.StartRun();
            Valley.Until(() => Valley.Run.CurrentWave == wave);
            meanwhile?.Invoke();
            DeadlyBlow(Valley.Run.Hero!.Targetable!);
            return (Valley.Run.BestWave, Valley.Run.IsNewBest);
        }
    }

    /// <summary>R and Tab are also used in a fight, and a player may still press one when he falls.</summary>
    [Theory]
    [InlineData(Key.R)]
    [InlineData(Key.Tab)]
    public void Keys_of_the_fight_dont_close_the_end_page(Key key)
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        DeadlyBlow(Valley.Run.Hero!.Targetable!);
        Valley.Tap(key);
        Valley.Pass(55);
        Assert.Equal((true, 1), (Valley.Run.IsGameOver, Part<FadeGroup>("Slab").Alpha));
        Valley.Pass(10);
        Valley.Tap(key);
        Valley.Pass(2);
        Assert.False(Valley.Run.IsGameOver);
    }

    /// <summary>The button that rises again lies where a thumb has just been fighting, and once took its last tap.</summary>
    [Fact]
    public void A_thumb_that_still_fights_doesnt_close_the_end_page()
    {
        Platform.Current.SetVariable("ROGUELIKE_TOUCH", "1");
        try
        {
            using Valley valley = new();
            Valley.Run.StartRun();
            Valley.Pass(2);
            DeadlyBlow(Valley.Run.Hero!.Targetable!);
            Valley.Pass(30);
            Touch();
            Assert.True(Valley.Run.IsGameOver);
            Valley.Pass(40);
            Touch();
            Assert.False(Valley.Run.IsGameOver);
        }
        finally
        {
            Platform.Current.SetVariable("ROGUELIKE_TOUCH", null);
        }

        static void Touch()
        {
            var (low, high) = Part<Box>("RestartPlate").OnScreen();
            Input.Touch(1, (low + high) / 2, true);
            Valley.Pass(1);
            Input.Touch(1, (low + high) / 2, false);
            Valley.Pass(2);
        }
    }

    /// <summary>The fight goes on behind the end page, and its last numbers once hung in the air of the next scene.</summary>
    [Fact]
    public void Numbers_of_a_fight_end_with_its_scene()
    {
        using Valley valley = new();
        DamagePopup.Spawn(default, 34, crit: false, hostileHit: false);
        Valley.Pass(2);
        Assert.True(IsShown());
        Valley.Run.Restart();
        Valley.Pass(2);
        Assert.False(IsShown());

        static bool IsShown() => Find.All<PopupText>().Any(static text => text.Text == "34");
    }

    /// <summary>The page that follows is red as well, so the whole picture would flash if the red vanished in between.</summary>
    /// <param name="vanishes">Whether the hero disappears, as a guest's does when the host leaves.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_red_screen_edge_fades_slowly_when_the_hero_falls(bool vanishes)
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        var health = Valley.Run.Hero!.Health!;
        health.SetCurrentAndMaxHealth(1, health.MaxHealth);
        Valley.Pass(2);
        var rim = Array.Find(Find.All<Image>(), static image => image.Name == "FxLowHealth")!;
        var red = rim.Colour.A;
        Assert.True(red > .3f);
        DeadlyBlow(Valley.Run.Hero.Targetable!);
        Valley.Pass(2);
        Assert.InRange(rim.Colour.A, red - .1f, red);
        if (vanishes) Valley.Run.Hero.Owner.Destroy();
        Valley.Pass(60);
        Assert.Equal(0, rim.Colour.A);
    }

    /// <summary>A trial or a match may end while the hero still stands and fights.</summary>
    [Fact]
    public void A_hero_who_survives_the_end_of_a_run_lowers_his_bow()
    {
        using Valley valley = new();
        HeroClasses.Selected = HeroClass.Bowman;
        Valley.Run.StartRun();
        Valley.Pass(2);
        Input.Press(Key.K, true);
        Valley.Pass(60);
        Assert.True(Valley.Run.Hero!.AimDraw > 0);
        Valley.Run.TriggerGameOver();
        Valley.Pass(60);
        Input.Press(Key.K, false);
        Assert.True(Valley.Run.Hero.AimDraw < 0);
    }

    private static void DeadlyBlow(CombatTargetComponent hero) => hero.Receiver.ApplyDamage(new(1e6f, canEvade: false));

    private static T Part<T>(string name)
        where T : Component =>
        Find.First<RoguelikeHUD>()!.PanelFor(RunState.GameOver).Transform.Descendant(name)!.Owner.Get<T>()!;
}
