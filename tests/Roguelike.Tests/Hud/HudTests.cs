using System.Numerics;
using Engine;
using Engine.Canvas;
using Engine.Input;
using Engine.Numerics;
using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.Interface;

namespace Roguelike.Tests.Hud;

public sealed class HudTests
{
    [Fact]
    public void A_language_chosen_on_the_title_reaches_every_text_and_leaves_numbers_alone()
    {
        using Page page = new();
        UiLocalization.Select(UiLanguage.Chechen);
        page.Run.StartRun();
        page.Hero.Health!.SetCurrentAndMaxHealth(84, 140);
        page.Pass(2);
        var value = page.Text("Value");
        page.Run.Pause();
        UiLocalization.Select(UiLanguage.Russian);
        Assert.Equal(("84 / 140", "84 / 140"), (value, page.Text("Value")));
        Assert.Equal(("ПАУЗА", "ВОЛНА 1"), (page.Text("Paused"), page.Text("Wave")));
        UiLocalization.Select(UiLanguage.English);
        Assert.Equal("dodge", page.Text("Does_Space"));
    }

    /// <summary>The label once showed a word. After a change of language the word must not replace the price.</summary>
    [Fact]
    public void A_literal_text_survives_a_change_of_language()
    {
        using Page page = new();
        var label = page.Hud.CanvasRect.Label("Price", "DONE", TextRole.Body, 20);
        LocalizedText.SetLiteral(label, "250");
        UiLocalization.Select(UiLanguage.Russian);
        Assert.Equal("250", label.Text);
        LocalizedText.Set(label, "DONE");
        Assert.Equal("ГОТОВО", label.Text);
    }

    [Theory]
    [InlineData(UiLanguage.English, "0.6", "12.5k")]
    [InlineData(UiLanguage.Russian, "0,6", "12,5k")]
    public void Cooldowns_and_great_damage_have_the_decimal_sign_of_the_language(UiLanguage language, string cooldown, string damage)
    {
        using Page page = new(language: language);
        page.Run.StartRun();
        page.Pass(2);
        var slot = page.Hud.Owner.GetAllInChildren<AbilitySlotView>().First();
        slot.Show("Whirlwind", 1, .6f, 8);
        var shown = slot.Owner.GetAllInChildren<Label>().First(static label => label.Name == "Centre").Text;
        Assert.Equal((cooldown, damage), (shown, CoopStatsView.Compact(12500)));
    }

    /// <summary>The key that closes the map must not also pause the run.</summary>
    [Fact]
    public void The_open_map_pauses_the_run_and_escape_only_closes_the_map()
    {
        using Page page = new();
        page.Pass(40);
        page.Tap(Key.M);
        Assert.Equal((RunState.Playing, false), (page.Run.State, BoonsView.IsOpen));
        page.Tap(Key.M);
        Assert.Equal((true, 0), (page.Shows("MapTab"), Clock.Scale));
        page.Tap(Key.B);
        Assert.Equal((true, true), (page.Shows("List"), BoonsView.IsOpen));
        page.Tap(Key.Escape);
        Assert.Equal((RunState.Playing, false, 1), (page.Run.State, page.Shows("BoonsView"), Clock.Scale));
        page.Tap(Key.Escape);
        Assert.Equal(RunState.Paused, page.Run.State);
        page.Tap(Key.M);
        Assert.False(page.Shows("BoonsView"));
    }

    [Fact]
    public void Keys_that_write_an_address_do_nothing_else()
    {
        using Page page = new();
        page.Pass(40);
        var field = page.Hud.Owner.GetInChildren<TextField>()!;
        field.Enter();
        Input.Type("L");
        page.Tap(Key.L);
        Assert.Equal(("L", UiLanguage.English), (page.Run.JoinAddress, UiLocalization.Language));
        page.Tap(Key.Escape);
        Assert.Equal((RunState.Title, true), (page.Run.State, TextField.Active == null));
        // A pad's first press leaves the field, and the second one counts on the page.
        field.Enter();
        page.Tap(GamepadMap.X);
        Assert.Equal((RunState.Title, true), (page.Run.State, TextField.Active == null));
        page.Tap(GamepadMap.X);
        Assert.Equal(RunState.Playing, page.Run.State);
        // The address outlives the page.
        page.Run.JoinAddress = "";
    }

    [Fact]
    public void An_offer_is_taken_down_with_the_fight_and_never_opens_empty()
    {
        using Page page = new();
        page.Run.StartRun();
        var picked = -1;
        RewardChest.OfferNetworkChoices([], index => picked = index);
        Assert.False(page.Shows("RewardPanel"));
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(2).Select(RewardChoice.From)], index => picked = index);
        Assert.Equal((true, false), (page.Shows("Option2"), page.Shows("Option3")));
        NewsFeed.Tell("The way is open!", 5);
        Input.Press(Key.Digit2, true);
        page.Pass(1);
        Input.Press(Key.Digit2, false);
        Assert.Equal(1, picked);
        page.Run.TriggerGameOver();
        Assert.False(page.Shows("RewardPanel"));
    }

    /// <summary>The name of the boss who had slain the hero looked out above the page.</summary>
    [Fact]
    public void The_results_of_a_run_stand_alone_without_the_names_of_bosses()
    {
        using Page page = new();
        page.Run.StartRun();
        var boss = Stage.Giant(new(0, 0, 9)).Owner;
        WoundBar.MakeBossBar(boss, UltimateBoss.Sarmak);
        var bar = boss.GetInChildren<WoundBar>()!.Transform.Child("Bar")!.Owner;
        page.Pass(2);
        Assert.True(bar.Active);
        page.Run.TriggerGameOver();
        page.Pass(90);
        Assert.False(bar.Active);
    }

    /// <summary>In a party the world goes on behind the map. The cards once lay hidden there until one was chosen at random.</summary>
    [Fact]
    public void An_offer_closes_the_map()
    {
        using Page page = new();
        page.Run.StartRun();
        page.Hud.Boons.Open(map: true);
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(2).Select(RewardChoice.From)], static _ => { });
        Assert.Equal((true, false), (page.Shows("RewardPanel"), page.Shows("BoonsView")));
    }

    /// <summary>The gates open after half a minute. A player who was still reading the cards then had the map behind them, and never again.</summary>
    [Fact]
    public void The_map_of_the_road_waits_until_a_card_is_chosen()
    {
        using Page page = new();
        page.Run.StartRun();
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(2).Select(RewardChoice.From)], static _ => { });
        var gate = new SceneObject("Gate").Add<ExitGate>();
        gate.Build(new(default, Vector3.UnitZ, Exit: true), [], SceneryTemplates.Kit, new(1), joined: false, Colour.White, Colour.White);
        gate.BuildGate(signSide: 1, gateSeed: 2);
        ExitGate.Replace([gate]);
        gate.Open(RouteNode.Battle);
        page.Pass(2);
        var wasBehindCards = page.Shows("RouteMap");
        RewardChest.ResolveNetworkChoices();
        page.Pass(2);
        Assert.Equal((false, true), (wasBehindCards, page.Shows("RouteMap")));
        ExitGate.Replace([]);
    }

    /// <summary>An abrek's player who was told of a guard fought a whole run without smoke and knives.</summary>
    [Fact]
    public void The_hints_name_what_the_buttons_of_the_class_do()
    {
        using Page page = new();
        page.Run.StartRun();
        foreach (var (heroClass, does) in new[] { (HeroClass.Abrek, "smoke"), (HeroClass.Axeman, "guard") })
        {
            page.Hero.SetClass(heroClass);
            page.Pass(2);
            Assert.Equal(does, page.Text("Does_RMB"));
        }
    }

    /// <summary>A player who paused while cards were offered once took one by the very button that ended the pause.</summary>
    [Fact]
    public void The_press_that_ends_a_pause_picks_no_card()
    {
        using Page page = new();
        page.Run.StartRun();
        var picked = -1;
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(3).Select(RewardChoice.From)], index => picked = index);
        page.Pass(60);
        page.Tap(Key.Escape);
        Focus.Selected = page.Hud.Owner.GetAllInChildren<Button>().First(static button => button.Name == "Resume");
        page.Pass(40);
        page.Tap(GamepadMap.A);
        Assert.Equal((RunState.Playing, -1), (page.Run.State, picked));
        page.Pass(60);
        page.Tap(GamepadMap.A);
        Assert.Equal(1, picked);
    }

    [Fact]
    public void The_health_bar_briefly_shows_how_much_was_lost()
    {
        using Page page = new();
        page.Run.StartRun();
        page.Hero.Health!.SetCurrentAndMaxHealth(80, 100);
        page.Pass(60);
        page.Hero.Health!.SetCurrentAndMaxHealth(50, 100);
        page.Pass(20);
        Assert.Equal((.5f, .8f), (Bar("Fill"), Bar("Ghost")));
        page.Pass(60);
        Assert.Equal(.5f, Bar("Ghost"));

        float Bar(string name) => page.Hud.Owner.GetAllInChildren<Image>().First(image => image.Name == name).Amount;
    }

    [Fact]
    public void The_list_of_boons_shows_the_last_ones_and_counts_the_rest()
    {
        using Page page = new();
        page.Run.StartRun();
        Assert.Equal("No upgrades claimed", page.Text("Boon"));
        var boons = BoonCatalog.All;
        page.Grant([.. boons.Take(6), boons[5]]);
        var rows = page.Hud.Owner.GetAllInChildren<Label>().Where(static label => label.Name == "Boon").Select(static label => label.Text);
        Assert.Equal([boons[2].Name, boons[3].Name, boons[4].Name, $"{boons[5].Name} x2"], rows);
        var panel = page.Hud.FixedRegions().First(static region => region.Name == "boons").Region;
        Assert.Equal(("+2 more", 322), (page.Text("More"), panel.Size.Y));
    }

    /// <summary>A mistyped name would leave a blank that is easily overlooked.</summary>
    [Fact]
    public void Every_card_and_every_ability_has_its_picture()
    {
        using Page page = new();
        UlmarUiSkin skin = new(StoneBronzeUiTheme.Skin);
        var blank = BoonCatalog.All.Where(boon => skin.BoonSign(boon) is null).Select(static boon => boon.Id);
        var unlocked = BoonCatalog.All.Where(static boon =>
            boon.Kind == BoonKind.Active && boon.Name.StartsWith("UNLOCK: ", StringComparison.Ordinal));
        var unsigned = unlocked.Select(static boon => boon.Name["UNLOCK: ".Length..]).Where(name => skin.AbilitySign(name) is null);
        Assert.Empty(blank.Concat(unsigned));
    }

    /// <summary>A player without keyboard and mouse must reach the settings, and the way home after the end.</summary>
    [Fact]
    public void A_pad_finds_the_controls_of_pause_and_end()
    {
        using Page page = new();
        page.Run.StartRun();
        page.Run.Pause();
        Assert.Equal("Resume", Pushed());
        // The map's button lies there, behind the page.
        Assert.Equal("Resume", Pushed(-1));
        page.Run.Resume();
        page.Run.TriggerGameOver();
        Assert.Equal("HomePlate", Pushed());

        string? Pushed(float direction = 1)
        {
            Input.SetAxis("Ulmar DPad X", direction);
            page.Pass(1);
            Input.SetAxis("Ulmar DPad X", 0);
            page.Pass(1);
            return Focus.Selected.OrNull()?.Name;
        }
    }

    /// <summary>Players who chose a card quickly also used an ability, which they then lacked in the next fight.</summary>
    [Fact]
    public void The_cross_that_has_moved_to_a_card_uses_no_ability_afterwards()
    {
        using Page page = new();
        page.Run.StartRun();
        page.Hero.CommandSource = null;
        KeyboardCommandSource pad = new();
        pad.ReadCommands();
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(3).Select(RewardChoice.From)], static _ => { });
        page.Pass(2);
        Input.SetAxis("Ulmar DPad X", 1);
        page.Pass(2);
        RewardChest.ResolveNetworkChoices();
        for (var frame = 0; frame < 5; frame++)
        {
            page.Pass(1);
            Assert.Equal(0, pad.ReadCommands().AbilityPresses);
        }
        Input.SetAxis("Ulmar DPad X", 0);
        page.Pass(1);
        Input.SetAxis("Ulmar DPad X", 1);
        page.Pass(1);
        Assert.True(pad.ReadCommands().AbilityPressed(4));
        Input.SetAxis("Ulmar DPad X", 0);
    }

    /// <summary>Players who walked back out of a fight while they opened the list found themselves at its end.</summary>
    [Fact]
    public void A_key_that_still_leads_the_hero_does_not_scroll_his_upgrades()
    {
        using Page page = new();
        page.Run.StartRun();
        page.Grant(BoonCatalog.All.Take(40));
        Input.Press(Key.S, true);
        page.Pass(2);
        page.Tap(Key.B);
        page.Pass(20);
        var list = page.Hud.Owner.GetAllInChildren<ScrollView>().First(static view => view.Owner.Active);
        Assert.Equal(1, list.Position);
        Input.Press(Key.S, false);
        page.Pass(1);
        Input.Press(Key.S, true);
        page.Pass(20);
        Assert.InRange(list.Position, 0, .99f);
    }

    [Fact]
    public void The_button_that_begins_a_trial_doesnt_make_the_hero_roll()
    {
        using Page page = new();
        var rolls = 0;
        page.Hero.CommandSource = new KeyboardCommandSource();
        page.Hero.OnDodge += () => rolls++;
        page.Hud.Trials.OpenTrials(true);
        page.Pass(40);
        Focus.Selected = page.Hud.Owner.GetAllInChildren<Button>().First(static button => button.Name == "Start");
        page.Tap(GamepadMap.A);
        Assert.Equal((RunState.Playing, 0), (page.Run.State, rolls));
        page.Tap(GamepadMap.A);
        Assert.Equal(1, rolls);
    }

    [Fact]
    public void The_last_page_of_a_match_names_the_gamepads_button()
    {
        using Page page = new();
        RoguelikeNetworkManager.Ready.Port = FreePort.Next();
        page.Run.StartPvp(host: true);
        page.Run.TriggerGameOver();
        page.Pass(1);
        Assert.Equal("PRESS R FOR THE TITLE", page.Text("Restart"));
        page.Tap(GamepadMap.LB);
        Assert.Equal("START — TO THE TITLE", page.Text("Restart"));
        RoguelikeNetworkManager.StopSession();
    }

    /// <summary>Players may already be using a gamepad when the party gathers.</summary>
    [Theory]
    [InlineData(GamepadMap.X, "Key_LB", "Key_Q")]
    [InlineData(Key.LeftShift, "Key_E", "Key_RB")]
    public void A_fallen_hero_reads_the_button_that_shows_his_friends(Key held, string told, string others)
    {
        using Page page = new();
        page.Tap(held);
        RoguelikeNetworkManager.Ready.Port = FreePort.Next();
        page.Run.StartCoop(host: true);
        RoguelikeNetworkManager.Share(FighterTemplates.Hero.Spawn(Vector3.One, Quaternion.Identity), FighterTemplates.Hero);
        page.Pass(2);
        page.Run.Hero!.Health!.SetCurrentAndMaxHealth(0, 100);
        page.Pass(2);
        var plate = page.Hud.CanvasRect.Transform.Descendant("Watching")!;
        Assert.Equal((true, false), (plate.Descendant(told)!.Owner.Active, plate.Descendant(others)!.Owner.Active));
        // The Russian text is so long that it once lay under the buttons.
        var (text, button) = (plate.Descendant("Label")!.Owner.Get<Box>()!.OnScreen(), plate.Descendant(told)!.Owner.Get<Box>()!.OnScreen());
        Assert.True(text.High.X <= button.Low.X || button.High.X <= text.Low.X);
        RoguelikeNetworkManager.StopSession();
    }

    /// <summary>
    /// Only the button that presses the selected control is taken by it. Any other begins the run, or a player who has chosen a class
    /// with a pad couldn't.
    /// </summary>
    [Fact]
    public void A_gamepad_can_start_a_run_after_selecting_a_control_on_the_title()
    {
        using Page page = new();
        page.Pass(40);
        Input.SetAxis("Ulmar DPad X", 1);
        page.Pass(1);
        Input.SetAxis("Ulmar DPad X", 0);
        page.Pass(1);
        Assert.Equal(("HomeButton", true, false), (Focus.Selected.OrNull()?.Name, page.Shows("Pad"), page.Shows("Keys")));
        Focus.Selected = page.Hud.Owner.GetAllInChildren<Button>().First(static button => button.Name == "Next");
        page.Tap(Key.Pad0);
        Assert.Equal(RunState.Title, page.Run.State);
        page.Tap(Key.Pad0 + 7);
        Assert.Equal(RunState.Playing, page.Run.State);
    }

    [Theory]
    [InlineData(40, 20)]
    [InlineData(41, 20)]
    public void Keys_are_at_least_as_wide_as_high(float height, float letter)
    {
        using Page page = new();
        Assert.Equal(height, page.Hud.CanvasRect.Key("I", default, 0, 0, height));
        var (cap, label) = page.Hud.CanvasRect.KeyCap("RMB+LMB", default, 0, 0, height);
        Assert.Equal((letter, .6f * height + label.PreferredSize.X), (label.Style.Size, cap.Box.ExtraSize.X));
    }

    /// <summary>Everything that moves in a resting interface: abilities that are ready, one that recharges, low health, and a banner.</summary>
    [Fact]
    public void A_standing_interface_takes_nothing_from_the_heap()
    {
        using Page page = new();
        page.Run.StartRun();
        page.Grant(BoonCatalog.All.Where(static boon => boon.Kind == BoonKind.Active).Take(4));
        page.Hero.Health!.SetCurrentAndMaxHealth(15, 100);
        NewsFeed.Tell("The way is open!", 60);
        page.Pass(120);
        Assert.InRange(Heap.Taken(() => page.Pass(100)), 0, 2000);
    }
}
