using System.Numerics;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Battlefield.Strongholds;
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
        _ = new Field();
        BattleScenes.Register();
        Game.Load("Tutorial");
        for (var i = 0; i < 3; i++) Game.Step();
    }

    [Fact]
    public void One_mark_leads_to_all_that_a_boss_has_left_behind()
    {
        var eye = Find.First<CameraMove>()!;
        for (var i = 0; i < 5; i++)
        {
            SceneObject drop = new("Drop");
            drop.Transform.Position = eye.ViewFocusPosition + new Vector3(i, 0, 300);
            drop.Add<LootDrop>();
            drop.Add<LootFigure>();
        }
        for (var i = 0; i < 3; i++) Game.Step();
        Assert.Single(Find.All<Box>(), static box => box.Owner.Name == "OffscreenAttentionIndicator" && box.Owner.Active);
    }

    [Fact]
    public void No_mark_lies_on_the_cross_that_ends_aiming()
    {
        var (eye, ability) = (Find.First<CameraMove>()!, Find.First<BattleInterface>()!.Hud!.Abilities[0]);
        ability.Press.Click();
        for (var i = 0; i < 5; i++) Game.Step();
        Assert.True(ability.Cancel.Owner.Active);
        SceneObject raiders = new("Raiders");
        for (var turn = 0f; turn < MathF.Tau; turn += .05f)
        {
            raiders.Transform.Position = eye.ViewFocusPosition + 300 * new Vector3(MathF.Sin(turn), 0, MathF.Cos(turn));
            Find.First<OffscreenAttentionIndicator>()!.Show(raiders.Transform, AttentionIndicatorStyle.DamagedTower);
            Game.Step();
            var mark = Find.All<Box>().Single(static box => box.Owner.Name == "OffscreenAttentionIndicator").OnScreen();
            var cross = ability.Cancel.Get<Box>()!.OnScreen();
            Assert.False(mark.Low.X < cross.High.X && cross.Low.X < mark.High.X && mark.Low.Y < cross.High.Y && cross.Low.Y < mark.High.Y);
        }
    }

    /// <param name="middle">Where the page's middle is, as a share of the picture's width.</param>
    /// <param name="share">The page's width, as a share of the picture's; 0 for no page.</param>
    [Theory]
    [InlineData(1280, 720, .5f, .7f, 3)]
    [InlineData(540, 960, .5f, .7f, 3)]
    [InlineData(1280, 720, .74f, .35f, 3)]
    [InlineData(540, 960, .5f, 0, 5)]
    public void Marks_leave_the_middle_free_and_neither_cover_nor_pass_a_page_beside_them(int width, int height, float middle, float share, int count)
    {
        var usual = Screen.Size;
        Screen.Resize(width, height);
        Game.Step();
        var (eye, hud) = (Find.First<CameraMove>()!, Find.First<BattleInterface>()!.Hud!);
        var page = hud.Narration.Box;
        page.Owner.SetActive(true);
        page.Place(new(middle, .5f), new(.5f), default, new(share * hud.Root.Size.X, .3f * hud.Root.Size.Y));
        for (var i = 0; i < count; i++)
        {
            SceneObject raiders = new("Raiders");
            raiders.Transform.Position = eye.ViewFocusPosition + new Vector3(500, 0, 0);
            Find.First<OffscreenAttentionIndicator>()!.Show(raiders.Transform, AttentionIndicatorStyle.DamagedTower);
        }
        Game.Step();
        var marks = Find.All<Box>().Where(static box => box.Owner.Name == "OffscreenAttentionIndicator").Select(static box => box.OnScreen()).ToArray();
        Assert.Equal(count, marks.Distinct().Count());
        Vector2 dock = new(0, hud.DockTop), seen = Screen.Size - dock;
        Assert.True(FreePlace.IsFree(dock + .31f * seen, .38f * seen, marks));
        var (low, high) = page.OnScreen();
        Assert.All(marks, mark => Assert.True(mark.High.Y <= low.Y || mark.Low.Y >= high.Y || mark.Low.X >= high.X));
        Assert.All(marks, mark => Assert.True(mark.Low.X >= 0 && mark.High.X <= width));
        Screen.Resize((int)usual.X, (int)usual.Y);
    }

    [Fact]
    public void A_mark_keeps_its_place_when_another_tower_is_hit()
    {
        Clock.FixedFrameSeconds = .05f;
        SceneObject first = FarTower(), second = FarTower();
        Report(first);
        var place = Marks()[0].Position;
        Report(second);
        Assert.Equal(place, Marks()[0].Position);
        // Meanwhile the first mark goes, and the second one moves up to the edge.
        for (var i = 0; i < 80; i++) Report(second);
        place = Marks()[1].Position;
        Report(first);
        Assert.Equal(place, Marks()[1].Position);
        Clock.FixedFrameSeconds = 0;
    }

    [Fact]
    public void A_mark_keeps_its_place_when_the_one_beside_it_has_just_gone()
    {
        Clock.FixedFrameSeconds = .05f;
        SceneObject first = FarTower(), second = FarTower();
        Report(first);
        Report(second);
        // Marks beat. The larger the first one is as it goes, the nearer it comes to the second.
        while (Marks()[0].Scale.X < 1.17f * Find.First<BattleInterface>()!.Hud!.Scale) Game.Step();
        var place = Marks()[1].Position;
        first.DestroyNow();
        Game.Step();
        Assert.Equal(place, Marks()[1].Position);
        Clock.FixedFrameSeconds = 0;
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

    private static SceneObject FarTower()
    {
        SceneObject tower = new("Tower");
        tower.Transform.Position = Find.First<CameraMove>()!.ViewFocusPosition + new Vector3(500, 0, 0);
        return tower;
    }

    private static void Report(SceneObject tower)
    {
        Find.First<OffscreenAttentionIndicator>()!.Show(tower.Transform, AttentionIndicatorStyle.DamagedTower);
        Game.Step();
    }

    private static Box[] Marks() => [.. Find.All<Box>(includeInactive: true).Where(static box => box.Owner.Name == "OffscreenAttentionIndicator")];
}
