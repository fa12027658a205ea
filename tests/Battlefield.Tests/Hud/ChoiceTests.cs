using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Battlefield.Tests.Hud;

public sealed class ChoiceTests
{
    public ChoiceTests()
    {
        Field.Open("Tutorial");
        Game.Step();
    }

    [Fact]
    public void A_guest_reads_what_all_his_buffs_of_a_kind_do_together()
    {
        var (buffs, running) = (Find.First<Commander>()!.LocalBuffSystem!, Find.First<BattleInterface>()!.Hud!.Running.Box.Owner);
        foreach (var stacks in (ReadOnlySpan<int>)[1, 2])
        {
            buffs.ApplyReplicatedActiveBuffs([.. Enumerable.Repeat(new BuffStateSnapshot(0, 60), stacks)]);
            Game.Step();
        }
        Assert.Contains(running.GetAllInChildren<Label>(), static label => label.Text == "DMG ×9.0");
    }

    [Fact]
    public void A_player_is_told_that_an_alarmed_camps_raids_end_only_with_its_capture()
    {
        const string Endless = "A roused camp keeps raiding until you take it";
        Game.Load("Veduchi");
        for (var i = 0; i < 3; i++) Game.Step();
        var (spawner, hud) = (Find.All<EnemySpawner>().First(static spawner => !spawner.IsOptional), Find.First<BattleInterface>()!.Hud!);
        spawner.SetAlarmMode(true);
        while (!spawner.IsLastWave) spawner.TriggerNextWave();
        ReadHint();
        // Loot that he opens at once covers the hint.
        new SceneObject("Loot").Add<LootDrop>().Open();
        for (var i = 0; i < 900; i++) Game.Step();
        Assert.Equal("", hud.CurrentNotice);
        Input.Press(Key.Escape, down: true);
        Game.Step();
        Input.Press(Key.Escape, down: false);
        ReadHint();

        void ReadHint()
        {
            for (var i = 0; i < 900 && hud.CurrentNotice != Endless; i++) Game.Step();
            Assert.Equal(Endless, hud.CurrentNotice);
        }
    }

    /// <summary>From the people behind the page, keys passed over the first gift or reached none.</summary>
    /// <param name="held">The key that the player holds while the loot opens.</param>
    [Theory]
    [InlineData("", Key.W)]
    [InlineData("SWORD", Key.Right)]
    [InlineData("SWORD", Key.Left)]
    public void The_first_push_finds_the_first_gift_and_what_was_selected_comes_back(string selected, Key held)
    {
        Find.First<OpeningView>()!.Enabled = false;
        Focus.Selected = Button.All.FirstOrDefault(button => button.Name == selected);
        Input.Press(held, down: true);
        Game.Step();
        var before = Focus.Selected;
        new SceneObject("Loot").Add<LootDrop>().Open();
        for (var i = 0; i < 5; i++) Game.Step();
        Assert.Null(Focus.Selected);
        foreach (var down in (ReadOnlySpan<bool>)[false, true, false])
        {
            Input.Press(held, down);
            Game.Step();
        }
        Assert.Equal(Button.All.First(static button => button.Name == "Reward"), Focus.Selected);
        Find.First<BattleInterface>()!.Hud!.Page.Owner.GetAllInChildren<Button>().Last(static button => button.Name == "Close").Click();
        Game.Step();
        Assert.Equal(before, Focus.Selected);
    }

    /// <summary>The second of two quick presses buys nothing, but whoever has chosen other people meanwhile means them.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void A_quick_player_buys_right_after_he_has_taken_a_gift(bool chooses, int bought)
    {
        Find.First<OpeningView>()!.Enabled = false;
        var home = Find.First<Commander>()!.LocalVillage!;
        home.Purse!.SetResources(5000);
        Tap(Key.Tab);
        Focus.Selected = Button.All.First(static button => button.Name == "ARCHER");
        new SceneObject("Loot").Add<LootDrop>().Open();
        for (var i = 0; i < 40; i++) Game.Step();
        Tap(Key.Right);
        Tap(Key.Return);
        if (chooses) Tap(Key.Left);
        Tap(Key.Return);
        Assert.Equal(bought, home.OwnedWarriors.Count());

        static void Tap(Key key)
        {
            foreach (var down in (ReadOnlySpan<bool>)[true, false])
            {
                Input.Press(key, down);
                Game.Step();
            }
        }
    }

    /// <summary>In a match time goes on meanwhile, so the stick would also move the view.</summary>
    [Fact]
    public void A_pad_chooses_loot_or_leaves_it_and_the_view_rests()
    {
        Find.First<OpeningView>()!.Enabled = false;
        new SceneObject("Loot").Add<LootDrop>().Open();
        Game.Step();
        var view = Find.First<CameraMove>()!;
        (Clock.Scale, var place) = (1, view.ViewFocusPosition);
        Input.SetAxis("Ulmar Move X", 1);
        for (var i = 0; i < 5; i++) Game.Step();
        Input.SetAxis("Ulmar Move X", 0);
        Assert.Equal(("Reward", place), (Focus.Selected!.Name, view.ViewFocusPosition));
        Input.Press(GamepadMap.B, down: true);
        Game.Step();
        Input.Press(GamepadMap.B, down: false);
        Assert.False(Find.First<BattleInterface>()!.IsAsking);
    }

    [Fact]
    public void A_battle_played_alone_is_paused_while_loot_is_chosen()
    {
        var pace = Clock.Scale;
        new SceneObject("Loot").Add<LootDrop>().Open();
        for (var i = 0; i < 3; i++) Game.Step();
        Assert.Equal(0, Clock.Scale);
        var card = Find.First<BattleInterface>()!.Hud!.Page.Owner.GetAllInChildren<Button>().First(static button => button.Name == "Reward");
        // The second of two quick presses on the loot must not choose a card that nobody has read.
        Focus.Selected = card;
        Focus.Submit();
        for (var i = 0; i < 60; i++) Game.Step();
        Assert.Equal(0, Clock.Scale);
        Focus.Submit();
        for (var i = 0; i < 3; i++) Game.Step();
        Assert.Equal((pace, 1), (Clock.Scale, Find.First<Commander>()!.LocalBuffSystem!.GetActiveBuffCount()));
    }
}
