using System.Numerics;
using Battlefield.Audio;
using Battlefield.Battles;
using Battlefield.Campaign;
using Battlefield.Campaign.Mountains;
using Battlefield.Economy;
using Battlefield.Match.Shell;
using Battlefield.Scenes;
using Domain.Economy.Upgrades;
using Engine;
using Engine.Audio;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Varrow.Interface;

namespace Battlefield.Tests.Campaign;

public sealed class CampaignScreenTests
{
    [Fact]
    public void A_pad_shows_its_place_at_the_first_press_goes_on_with_its_cross_and_leaves_with_B()
    {
        _ = new Field();
        CampaignScenes.Register();
        Game.Load(CampaignScenes.Upgrades);
        Pass(60);
        Press(GamepadMap.A);
        var first = Focus.Selected;
        Assert.NotNull(first);
        Push(-1);
        Assert.NotEqual(first, Focus.Selected);
        Press(GamepadMap.B);
        Assert.NotEqual(CampaignScenes.Upgrades, Game.Scene.Name);
    }

    [Theory]
    [InlineData(0, "Tutorial"), InlineData(10, "Shatoy")]
    public void A_pad_begins_where_the_map_sends_the_player(int points, string first)
    {
        _ = new Field();
        CampaignScenes.Register();
        PlayerRecord.Instance.MetaPoints = points;
        Game.Load(CampaignScenes.Map);
        Pass();
        // This button only shows that a pad is used.
        Press(GamepadMap.LB);
        Assert.Equal(first, Focus.Selected!.Name);
    }

    [Fact]
    public void Every_upgrade_can_be_bought_on_the_page()
    {
        _ = new Field();
        _ = new UpgradeScreen(Strength.WarriorHealth, mobile: false);
        Assert.Empty(MetaUpgradeTree.Nodes.Select(static node => node.Key).Except(Button.All.Select(static button => button.Name)));
    }

    /// <summary>If this fails, the first Enter after Tab or Escape only shows which button it would have pressed.</summary>
    [Fact]
    public void Tab_shows_what_Enter_presses_and_Escape_keeps_that_on_the_next_page()
    {
        _ = new Field();
        CampaignScenes.Register();
        Game.Load(CampaignScenes.MainMenu);
        Pass();
        Press(Key.MouseLeft);
        // A player with a mouse sees no mark on the next page either.
        Game.Load(CampaignScenes.MainMenu);
        Pass();
        Assert.Null(Focus.Selected);
        Pass(60);
        Press(Key.Tab);
        Assert.Equal("START", Focus.Selected!.Name);
        Press(Key.Return);
        Assert.Equal((CampaignScenes.Map, true), (Game.Scene.Name, Focus.Selected != null));
        Pass(60);
        Press(Key.Escape);
        Pass();
        Assert.Equal((CampaignScenes.MainMenu, "START"), (Game.Scene.Name, Focus.Selected!.Name));
    }

    [Fact]
    public void The_upgrade_that_a_player_reads_about_stays_selected_when_his_window_changes()
    {
        _ = new Field();
        var (width, height) = (Screen.Width, Screen.Height);
        Screen.Resize(1280, 720);
        CampaignScenes.Register();
        Game.Load(CampaignScenes.Upgrades);
        Pass(60);
        Button.All.First(static button => button.Name == "towerHealth").Click();
        Screen.Resize(width, height);
        Pass();
        Assert.Equal("Tower Health", ShownName());
        // Who comes back later begins at the first upgrade again.
        Game.Load(CampaignScenes.MainMenu);
        Pass();
        Game.Load(CampaignScenes.Upgrades);
        Pass();
        Assert.Equal("Warrior Health", ShownName());

        static string ShownName() => Find.All<Box>().First(static box => box.Name == "Details").Owner
            .GetAllInChildren<Label>().First(static label => label.Name == "Name").Text;
    }

    /// <summary>A second quick press takes no rare point, but buys an upgrade without one that was selected meanwhile.</summary>
    [Theory]
    [InlineData(null, 15), InlineData("towerHealth", 5)]
    public void A_quick_player_buys_another_upgrade_at_once(string? selected, float metaPoints)
    {
        _ = new Field();
        CampaignScenes.Register();
        (PlayerRecord.Instance.MetaPoints, PlayerRecord.Instance.ConquestPoints) = (25, 1);
        Game.Load(CampaignScenes.Upgrades);
        Pass(60);
        Press(GamepadMap.A);
        Press(GamepadMap.A);
        Assert.Equal((15, 1), (PlayerRecord.Instance.MetaPoints, PlayerRecord.Instance.ConquestPoints));
        if (selected is not null) Button.All.First(button => button.Name == selected).Click();
        Press(GamepadMap.A);
        Assert.Equal((metaPoints, 1), (PlayerRecord.Instance.MetaPoints, PlayerRecord.Instance.ConquestPoints));
    }

    [Theory]
    [InlineData(1280, 720, false), InlineData(780, 360, true), InlineData(360, 780, true)]
    public void The_upgrade_that_is_selected_can_be_seen_at_once(int width, int height, bool mobile)
    {
        _ = new Field();
        Screen.Resize(width, height);
        _ = new UpgradeScreen(Strength.TowerRange, mobile);
        var (low, high) = Button.All.First(static button => button.Name == "towerRange").Get<Box>()!.OnScreen();
        var (viewLow, viewHigh) = Find.First<ScrollView>()!.Get<Box>()!.OnScreen();
        Assert.True(low.Y >= viewLow.Y - 1 && high.Y <= viewHigh.Y + 1, $"It lies at {low.Y} to {high.Y}, the view at {viewLow.Y} to {viewHigh.Y}.");
    }

    [Theory]
    [InlineData(1280, 720, MetaUpgradeBranch.Warriors, true)]
    [InlineData(1280, 720, MetaUpgradeBranch.Economy, false)]
    [InlineData(1080, 2340, MetaUpgradeBranch.Warriors, false)]
    public void A_sign_shows_that_more_upgrades_follow_until_the_last_can_be_seen(int width, int height, MetaUpgradeBranch branch, bool follow)
    {
        _ = new Field();
        Screen.Resize(width, height);
        new UpgradeScreen(Strength.WarriorHealth, mobile: false).FocusBranch(branch);
        Pass();
        Assert.Equal(follow, Find.All<Image>().Single(static image => image.Name == "battleIcons/chevron").Enabled);
    }

    [Theory]
    [InlineData(1280, 720, false), InlineData(360, 780, true)]
    public void No_line_of_the_upgrades_legend_runs_through_its_text(int width, int height, bool mobile)
    {
        _ = new Field();
        Screen.Resize(width, height);
        _ = new UpgradeScreen(Strength.TowerRange, mobile);
        var legend = Find.All<Box>().First(static box => box.Name == "Legend").Owner;
        var lines = legend.GetAllInChildren<Image>();
        Assert.NotEmpty(lines);
        foreach (var (line, meaning) in lines.Zip(legend.GetAllInChildren<Label>()))
            Assert.True(meaning.Box.OnScreen().Low.X > line.Box.OnScreen().High.X);
    }

    /// <summary>A finger that began between two upgrades once moved nothing.</summary>
    [Fact]
    public void The_upgrades_scroll_wherever_a_finger_begins()
    {
        _ = new Field();
        Screen.Resize(780, 360);
        _ = new UpgradeScreen(Strength.TowerRange, mobile: true);
        var view = Find.First<ScrollView>()!;
        var (low, high) = view.Get<Box>()!.OnScreen();
        List<Graphic> found = [];
        for (var x = low.X + 2; x < high.X; x += 20)
            for (var y = low.Y + 2; y < high.Y; y += 10)
            {
                found.Clear();
                PointerEvents.Find(new(x, y), found);
                Assert.Same(view, ((Component)PointerEvents.TargetOf(found[0])!).Owner.GetInParents<ScrollView>());
            }
    }

    [Fact]
    public void The_map_offers_the_next_village_and_a_press_opens_its_battle()
    {
        _ = new Field();
        CampaignScenes.Register();
        var next = BattleScenes.Campaign[1];
        Game.Register(next, static _ => { });
        MapProgressionStore.Replace(BattleScenes.Campaign[0]);
        Game.Load(CampaignScenes.Map);
        Pass(60);
        // Any button marks the next village, if it isn't marked yet.
        Press(GamepadMap.X);
        Press(GamepadMap.A);
        Assert.Equal(next, Game.Scene.Name);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_valley_and_buttons_are_heard_between_battles_unless_the_player_has_switched_the_sound_off(bool isMuted)
    {
        _ = new Field();
        Preferences.SetInt("sound.muted", isMuted ? 1 : 0);
        CampaignScenes.Register();
        Game.Load(CampaignScenes.Upgrades);
        Game.StepUntil(BattleSounds.Prepare, seconds: 120);
        // By then, sounds of an earlier battle have ended.
        for (var i = 0; i < 400; i++) Game.Step();
        Assert.Equal(isMuted ? 0 : 2, AudioListener.Mixer.Playing);
        Button.All.First(static button => button.Name == "towerHealth").Click();
        Game.Step();
        Assert.Equal(isMuted ? 0 : 3, AudioListener.Mixer.Playing);
        for (var i = 0; i < 60; i++) Game.Step();
        Game.Load(CampaignScenes.Map);
        Game.Step();
        Assert.Equal(isMuted ? 0 : 2, AudioListener.Mixer.Playing);
        Preferences.SetInt("sound.muted", 0);
        Game.Load("Field");
        Game.Step();
        Assert.Equal(0, AudioListener.Mixer.Playing);
    }

    [Theory]
    [InlineData(640, 360, false), InlineData(640, 480, false), InlineData(780, 360, true), InlineData(1280, 800, true)]
    [InlineData(1024, 768, true), InlineData(360, 780, true)]
    public void The_way_back_from_the_map_lies_on_no_other_button(int width, int height, bool mobile)
    {
        _ = new Field();
        Screen.Resize(width, height);
        MapScreen map = new(
            [VillageProgress.Open, .. Enumerable.Repeat(VillageProgress.Locked, CampaignVillage.All.Length - 1)],
            mobile, static _ => { }, hasAccounts: true);
        map.Account.Owner.SetActive(true);
        map.Ranked.Owner.SetActive(true);
        Game.Step();
        var back = map.Back.Get<Box>()!.OnScreen();
        Assert.DoesNotContain(Button.All, other => other != map.Back && other.Get<Box>()!.OnScreen() is var (low, high)
            && low.X < back.High.X && back.Low.X < high.X && low.Y < back.High.Y && back.Low.Y < high.Y);
    }

    [Fact]
    public void In_a_low_window_the_list_of_villages_shows_the_next_one_and_leaves_room_for_the_way_back()
    {
        _ = new Field();
        Screen.Resize(640, 240);
        MapScreen map = new(
            [.. Enumerable.Repeat(VillageProgress.Won, CampaignVillage.All.Length - 1), VillageProgress.Open],
            mobile: false, static _ => { }, hasAccounts: false);
        var (next, list) = (map.Next.Get<Box>()!.OnScreen(), Find.First<ScrollView>()!.Get<Box>()!.OnScreen());
        Assert.True(next.Low.Y > list.Low.Y - 1 && next.High.Y < list.High.Y + 1 && list.High.Y < map.Back.Get<Box>()!.OnScreen().Low.Y);
    }

    /// <summary>If this fails, a hurried click or a rolling thumb does nothing, though there is nothing to scroll.</summary>
    [Fact]
    public void A_press_that_slides_along_a_row_of_the_list_opens_the_village()
    {
        _ = new Field();
        var entered = "";
        MapScreen map = new(
            [VillageProgress.Won, VillageProgress.Open, .. Enumerable.Repeat(VillageProgress.Locked, CampaignVillage.All.Length - 2)],
            mobile: false, scene => entered = scene, hasAccounts: false);
        Pass(60);
        var (low, high) = map.Next.Get<Box>()!.OnScreen();
        foreach (var (shift, isDown) in (ReadOnlySpan<(float, bool)>)[(0, true), (60, true), (60, false)])
        {
            Input.Touch(1, (low + high) / 2 + new Vector2(shift, 0), isDown);
            Game.Step();
        }
        Assert.Equal(BattleTable.Campaign[1].Scene, entered);
    }

    /// <summary>Everything once kept its size in pixels, so that its names could hardly be read on a large monitor.</summary>
    [Theory]
    [InlineData(1920, 1080), InlineData(3840, 2160)]
    public void The_map_can_be_read_however_fine_a_monitor_s_pixels_are(int width, int height)
    {
        _ = new Field();
        Screen.Resize(width, height);
        MapScreen map = new(
            [VillageProgress.Open, .. Enumerable.Repeat(VillageProgress.Locked, CampaignVillage.All.Length - 1)],
            mobile: false, static _ => { }, hasAccounts: false);
        Assert.All([map.Back, map.Next], button =>
        {
            var (low, high) = button.Get<Box>()!.OnScreen();
            Assert.InRange((high.Y - low.Y) / height, .04f, .07f);
        });
    }

    /// <summary>The places are metres from the foot of the village's main tower.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(720, 1280)]
    [InlineData(1920, 1080)]
    public void A_village_opens_by_a_press_anywhere_on_its_tower_or_houses(int width, int height)
    {
        _ = new Field();
        Screen.Resize(width, height);
        MapScreen map = new(
            [.. Enumerable.Repeat(VillageProgress.Won, CampaignVillage.All.Length)], mobile: false, static _ => { }, hasAccounts: false);
        foreach (var (village, battle) in CampaignVillage.All.Zip(BattleTable.Campaign))
            foreach (var place in (ReadOnlySpan<Vector3>)
                [default, new(0, FarVillage.TowerHeight / 2, 0), new(0, FarVillage.TowerHeight, 0), new(-6, 0, 0), new(6, 0, 0)])
            {
                var point = Camera.Main!.WorldToScreen(village.Ground + place);
                Assert.Equal(battle.Scene, map.VillageAt(new(point.X, point.Y)));
            }
    }

    /// <summary>The ribbon looks like a button: it says "OPEN".</summary>
    [Fact]
    public void A_village_opens_by_its_ribbon_as_well_as_by_its_name()
    {
        _ = new Field();
        Screen.Resize(1280, 720);
        _ = new MapScreen(
            [.. Enumerable.Repeat(VillageProgress.Won, CampaignVillage.All.Length)], mobile: false, static _ => { }, hasAccounts: false);
        Game.Step();
        foreach (var sign in Find.All<VillageLabel>())
            foreach (var part in (ReadOnlySpan<string>)["Name", "Badge"])
            {
                var (low, high) = sign.Owner.GetAllInChildren<Box>().Single(box => box.Name == part).OnScreen();
                List<Graphic> found = [];
                PointerEvents.Find((low + high) / 2, found);
                Assert.Same(sign.Get<Button>(), PointerEvents.TargetOf(found[0]));
            }
    }

    [Theory]
    [InlineData(640, 480, false), InlineData(800, 600, false), InlineData(1024, 768, true), InlineData(1280, 720, false)]
    public void No_screen_shows_where_the_map_s_land_ends(int width, int height, bool mobile)
    {
        _ = new Field();
        Screen.Resize(width, height);
        _ = new MapScreen(
            [VillageProgress.Open, .. Enumerable.Repeat(VillageProgress.Locked, CampaignVillage.All.Length - 1)],
            mobile, static _ => { }, hasAccounts: false);
        var camera = Find.First<Camera>()!;
        var land = CampaignLand.Whole.Meshes[0].Positions;
        var edge = land.Min(static corner => corner.Z) + 1.5f;
        var end = land.Where(corner => corner.Z < edge).Select(camera.WorldToViewport);
        Assert.DoesNotContain(end, static spot => spot is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 });
    }

    [Fact]
    public void The_second_press_on_the_way_to_the_map_opens_no_battle()
    {
        _ = new Field();
        CampaignScenes.Register();
        BattleScenes.Register();
        Game.Load(CampaignScenes.MainMenu);
        Pass(60);
        Focus.Selected = Button.All.First(static button => button.Name == "START");
        Press(GamepadMap.A);
        Press(GamepadMap.A);
        Assert.Equal(CampaignScenes.Map, Game.Scene.Name);
    }

    /// <summary>The list closes at the first tap, and a village lies behind it.</summary>
    [Fact]
    public void A_double_tap_on_a_language_opens_no_battle()
    {
        _ = new Field();
        CampaignScenes.Register();
        BattleScenes.Register();
        MapProgressionStore.Replace(BattleScenes.Campaign[^1]);
        Game.Load(CampaignScenes.Map);
        Pass(60);
        foreach (var name in (ReadOnlySpan<string>)["Language Toggle", "RU", "Language Toggle", "EN"])
        {
            var (low, high) = Button.All.First(button => button.Name == name).Get<Box>()!.OnScreen();
            for (var tap = 0; tap < 4; tap++)
            {
                Input.Touch(1, (low + high) / 2, down: tap % 2 == 0);
                Pass();
            }
            // While the list is open, the player chooses at once.
            if (name != "Language Toggle") Pass(60);
            Assert.Equal((CampaignScenes.Map, name == "Language Toggle"), (Game.Scene.Name, Find.First<LanguageSelector>()!.IsOpen));
        }
    }

    [Fact]
    public void The_second_press_on_the_way_to_the_upgrades_buys_nothing()
    {
        _ = new Field();
        PlayerRecord.Instance.MetaPoints = 10;
        CampaignScenes.Register();
        Game.Load(CampaignScenes.MainMenu);
        Pass(60);
        Focus.Selected = Button.All.First(static button => button.Name == "UPGRADES");
        Press(GamepadMap.A);
        Press(GamepadMap.A);
        Assert.Equal((CampaignScenes.Upgrades, 10), (Game.Scene.Name, PlayerRecord.Instance.MetaPoints));
        Pass(60);
        Press(GamepadMap.A);
        Assert.Equal(0, PlayerRecord.Instance.MetaPoints);
    }

    /// <summary>If this fails, a player with a pad goes down the whole page and up again for every upgrade that he buys.</summary>
    [Fact]
    public void A_pad_goes_from_an_upgrade_to_the_button_that_buys_it_and_back()
    {
        _ = new Field();
        PlayerRecord.Instance.MetaPoints = 10;
        CampaignScenes.Register();
        Game.Load(CampaignScenes.Upgrades);
        Pass(60);
        var speed = Button.All.First(static button => button.Name == "warriorSpeed");
        Focus.Selected = speed;
        Press(GamepadMap.A);
        Press(GamepadMap.A);
        Assert.Equal((1, 0), (PlayerRecord.Instance.GetUpgradeLevel(Strength.WarriorSpeed), PlayerRecord.Instance.MetaPoints));
        Push(1);
        Assert.Equal(speed, Focus.Selected);
        // There is nothing to press for one that can't be paid.
        Press(GamepadMap.A);
        Assert.Equal(speed, Focus.Selected);
    }

    /// <summary>The button takes a rare conquest point as soon as there are too few meta points for the next level.</summary>
    /// <param name="rest">Frames between two presses.</param>
    [Theory]
    [InlineData(4, 0), InlineData(10, 12)]
    public void A_player_who_buys_quickly_spends_no_conquest_point_unseen(int presses, int rest)
    {
        _ = new Field();
        var progress = PlayerRecord.Instance;
        (progress.MetaPoints, progress.ConquestPoints) = (30, 1);
        CampaignScenes.Register();
        Game.Load(CampaignScenes.Upgrades);
        Pass(60);
        for (var press = 0; press < presses; press++)
        {
            Press(Key.Return);
            Pass(rest);
        }
        Assert.Equal((0, 1), (progress.MetaPoints, progress.ConquestPoints));
        Pass(60);
        Press(Key.Return);
        Assert.Equal((3, 0), (progress.GetUpgradeLevel(Strength.WarriorHealth), progress.ConquestPoints));
    }

    [Theory]
    [InlineData(100, 3)]
    [InlineData(10, 2)]
    public void A_conquest_point_buys_an_upgrade_when_there_are_too_few_meta_points(int metaPoints, int conquestPointsLeft)
    {
        _ = new Field();
        var progress = PlayerRecord.Instance;
        (progress.MetaPoints, progress.ConquestPoints) = (metaPoints + 10, 3);
        // The second level costs 20 points, the first one of the upgrade that is selected at first only 10.
        progress.UpgradeStat(Strength.TowerHealth);
        CampaignScenes.Register();
        Game.Load(CampaignScenes.Upgrades);
        Pass(60);
        Focus.Selected = Button.All.First(static button => button.Name == "towerHealth");
        // The first press selects the upgrade. A quick player buys it with the next one.
        Press(Key.Return);
        Press(Key.Return);
        Assert.Equal((2, conquestPointsLeft), (progress.GetUpgradeLevel(Strength.TowerHealth), progress.ConquestPoints));
    }

    [Theory]
    [InlineData(1280, 720, false), InlineData(360, 780, true)]
    public void The_list_of_languages_lies_on_the_screen_and_closes_when_one_is_chosen(int width, int height, bool mobile)
    {
        _ = new Field();
        Screen.Resize(width, height);
        _ = new MapScreen(
            [VillageProgress.Open, .. Enumerable.Repeat(VillageProgress.Locked, CampaignVillage.All.Length - 1)],
            mobile, static _ => { }, hasAccounts: false);
        Pass();
        Assert.Empty(Choices());
        Button.All.First(static button => button.Name == "Language Toggle").Click();
        Pass();
        var choices = Choices();
        Assert.Equal(UiLanguages.All.Count, choices.Length);
        foreach (var (low, high) in choices.Select(static choice => choice.Get<Box>()!.OnScreen()))
            Assert.True(low.X >= 0 && low.Y >= 0 && high.X <= width && high.Y <= height, $"{low} to {high}");
        try
        {
            choices.First(static choice => choice.Name == "RU").Click();
            Pass();
            Assert.Equal((UiLanguage.Russian, 0), (UiLocalization.Language, Choices().Length));
        }
        finally
        {
            UiLocalization.Select(UiLanguage.English);
        }

        static Button[] Choices() => [.. Button.All.Where(static button => button.Name.Length == 2 && button.Owner.Active)];
    }

    [Fact]
    public void Escape_closes_the_list_of_languages_before_it_leaves_the_map()
    {
        _ = new Field();
        CampaignScenes.Register();
        Game.Load(CampaignScenes.Map);
        Pass(60);
        Button.All.First(static button => button.Name == "Language Toggle").Click();
        Press(Key.Escape);
        Assert.Equal((CampaignScenes.Map, false), (Game.Scene.Name, Find.First<LanguageSelector>()!.IsOpen));
        Press(Key.Escape);
        Assert.Equal(CampaignScenes.MainMenu, Game.Scene.Name);
    }

    private static void Push(float up)
    {
        Input.SetAxis("Ulmar DPad Y", up);
        Pass();
        Input.SetAxis("Ulmar DPad Y", 0);
        Pass();
    }

    private static void Press(Key key)
    {
        Input.Press(key, down: true);
        Pass();
        Input.Press(key, down: false);
        Pass();
    }

    /// <summary>Lets a scene open, and an input take effect.</summary>
    private static void Pass(int frames = 3)
    {
        for (var i = 0; i < frames; i++) Game.Step();
    }
}
