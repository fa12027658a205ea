using System.Numerics;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Harness.Replay;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Battlefield.Tests.Hud;

/// <summary>A whole battle, played with simulated fingers, keys and mouse.</summary>
public sealed class PointerTests : IDisposable
{
    private static readonly Vector2 Free = new(520, 420);

    private readonly CameraMove view;
    private readonly Commander controller;

    public PointerTests()
    {
        _ = new Field();
        BattleScenes.Register();
        Game.Load("Tutorial");
        Pass(3);
        (view, controller) = (Find.First<CameraMove>()!, Find.First<Commander>()!);
    }

    public void Dispose()
    {
        Game.Load("Field");
        Game.Step();
    }

    [Fact]
    public void A_drag_out_and_back_returns_the_view()
    {
        var before = view.Transform.Position;
        Touch(1, Free);
        Touch(1, Free + new Vector2(210, 170));
        Assert.NotEqual(before, view.Transform.Position);
        Touch(1, Free);
        Assert.InRange(Vector3.Distance(before, view.Transform.Position), 0, .001f);
        Lift(1, Free);
        Assert.Null(controller.SelectedEntity);
    }

    [Fact]
    public void One_finger_chooses_a_tower_and_two_never_do()
    {
        // Moves the tower aside, since the narrator's page covers the middle of the screen.
        var tower = Find.First<Tower>()!.Transform.Position;
        view.FocusOn(tower + new Vector3(0, 0, 8));
        var spot = view.Camera.WorldToScreen(tower);
        Vector2 at = new(spot.X, spot.Y);
        Touch(1, at);
        Touch(2, at + new Vector2(40, 0));
        Lift(2, at + new Vector2(40, 0));
        Lift(1, at);
        Assert.Null(controller.SelectedEntity);
        Touch(1, at);
        Lift(1, at);
        Assert.Equal(Find.First<Tower>()!.Get<EntitySelectionTarget>(), controller.SelectedEntity);
    }

    [Fact]
    public void Keys_alone_choose_a_tower_and_send_people_there()
    {
        var home = controller.LocalVillage!;
        Tap(Key.Tab);
        var nearest = Find.All<Tower>().MinBy(tower => Vector3.Distance(tower.Transform.Position, home.Transform.Position))!;
        Assert.Equal(nearest.Get<EntitySelectionTarget>(), controller.SelectedEntity);
        Tap(Key.Left);
        Assert.Equal("BUILDER", Focus.Selected!.Name);
        Tap(Key.Right);
        Assert.Equal("ARCHER", Focus.Selected!.Name);
        Tap(Key.Return);
        Assert.Equal(1, home.GetAssignedWarriors(controller.SelectedDestination).Archers);
        Input.Press(Key.W, down: true);
        Pass(2);
        Assert.Null(Focus.Selected);
        Input.Press(Key.W, down: false);
        Pass(2);
        Assert.Equal("ARCHER", Focus.Selected!.Name);
    }

    [Fact]
    public void The_way_from_the_next_tower_leads_to_the_people_wherever_the_focus_was()
    {
        Focus.Selected = Button("Speed");
        Tap(GamepadMap.RB);
        Tap(Key.Right);
        Tap(Key.Right);
        Assert.Equal("ARCHER", Focus.Selected!.Name);
        Tap(GamepadMap.RB);
        Assert.Equal("ARCHER", Focus.Selected!.Name);
    }

    /// <summary>A player who sends people again and again would otherwise start anew before he has read why he lost.</summary>
    [Fact]
    public void A_press_that_was_meant_for_the_battle_does_not_leave_its_last_page()
    {
        GameOver page = new(Find.First<BattleInterface>()!.Hud!.Page, won: false);
        var presses = 0;
        page.Again.Clicked += () => presses++;
        Tap(GamepadMap.A);
        Tap(GamepadMap.A);
        Assert.Equal(0, presses);
        Pass(60);
        Tap(GamepadMap.A);
        Assert.Equal(1, presses);
    }

    /// <summary>If keys skipped what is too expensive, the same presses would lead elsewhere each time, and often to RECALL.</summary>
    [Fact]
    public void Keys_reach_a_card_that_is_still_too_expensive_and_are_told_so()
    {
        Tap(Key.Tab);
        Tap(Key.Left);
        var home = controller.LocalVillage!;
        home.Purse!.SetResources(0);
        Pass(1);
        foreach (var card in (ReadOnlySpan<string>)["ARCHER", "SWORD", "Damage Boost"])
        {
            Tap(Key.Right);
            Assert.Equal(card, Focus.Selected!.Name);
            Tap(Key.Return);
            Assert.Equal("Not enough gold yet", Find.First<BattleInterface>()!.Hud!.CurrentNotice);
        }
        Assert.Equal(0, home.GetAssignedWarriors(controller.SelectedDestination).Swordsmen);
    }

    /// <summary>Steering the view takes the focus off the cards, and would leave a player without a pointer no way to fire.</summary>
    [Fact]
    public void Keys_alone_aim_an_ability_and_use_it()
    {
        var artillery = Find.First<BattleInterface>()!.Hud!.Abilities[0];
        Focus.Selected = artillery.Press;
        Tap(GamepadMap.A);
        Tap(Key.W);
        Assert.True(artillery.IsAimed);
        Tap(GamepadMap.A);
        Pass(10);
        Assert.Equal((false, false), (artillery.IsAimed, artillery.Press.Interactable));
    }

    /// <summary>
    /// After a camp is captured, new warriors set out from it until the player chooses the village. Keys that only pass the village on
    /// the way to the next tower must not count as choosing it.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Keys_select_the_village_only_if_the_player_stops_on_it(bool goesOn)
    {
        Game.Load("Shatoy");
        Pass(3);
        var home = Find.First<Commander>()!.LocalVillage!;
        MapRewardGameplayProbe.CaptureCamp(MapRewardGameplayProbe.Camps(Find.First<CameraMove>()!.Camera)[^1].Path);
        Pass(3);
        Input.Press(Key.LeftShift, down: true);
        Tap(Key.Tab);
        if (goesOn) Tap(Key.Tab);
        Input.Press(Key.LeftShift, down: false);
        Assert.False(home.IsWarriorSpawnPoint(home.RecallDestination));
        Pass(90);
        Assert.Equal(!goesOn, home.IsWarriorSpawnPoint(home.RecallDestination));
    }

    [Fact]
    public void Recruits_still_set_out_from_home_after_keys_have_passed_a_captured_camp()
    {
        Game.Load("Shatoy");
        Pass(3);
        var player = Find.First<Commander>()!;
        var home = player.LocalVillage!;
        MapRewardGameplayProbe.CaptureCamp(MapRewardGameplayProbe.Camps(Find.First<CameraMove>()!.Camera)[^1].Path);
        Pass(3);
        player.SelectEntity(home.Get<EntitySelectionTarget>());
        Pass(3);
        foreach (var _ in Find.All<DestinationSelectionTarget>()) Tap(Key.Tab);
        Assert.True(home.IsWarriorSpawnPoint(home.RecallDestination));
    }

    [Theory]
    [InlineData(false, "A builder fell on the road. Send swords too")]
    [InlineData(true, "")]
    public void A_player_whose_builder_falls_is_told_to_send_swords_unless_they_are_on_their_way(bool escorted, string notice)
    {
        var (home, hud) = (controller.LocalVillage!, Find.First<BattleInterface>()!.Hud!);
        home.Purse!.AddResources(1000);
        var ruin = Find.First<Tower>()!.Get<WarriorDestination>();
        Assert.True(home.SpawnWarriors(WarriorType.Builder, ruin, 1));
        if (escorted) Assert.True(home.SpawnWarriors(WarriorType.Swordsman, ruin, 1));
        Pass(3);
        hud.ClearNotices();
        Find.All<Warrior>().Single(static warrior => warrior.WarriorType == WarriorType.Builder).TakeDamage(9999);
        Pass(3);
        Assert.Equal(notice, hud.CurrentNotice);
    }

    /// <summary>If this fails, an order that has worked looks as if it had been refused as well.</summary>
    [Fact]
    public void A_refusal_disappears_as_soon_as_an_order_works()
    {
        var (purse, hud) = (controller.LocalVillage!.Purse!, Find.First<BattleInterface>()!.Hud!);
        controller.SelectEntity(Find.First<Tower>()!.Get<EntitySelectionTarget>());
        foreach (var (gold, notice) in (ReadOnlySpan<(long, string)>)[(0, "Not enough gold yet"), (1000, "")])
        {
            purse.SetResources(gold);
            Pass(2);
            var (low, high) = hud.Recruits.Roles[0].Press.Get<Box>()!.OnScreen();
            Touch(1, (low + high) / 2);
            Lift(1, (low + high) / 2);
            Assert.Equal(notice, hud.CurrentNotice);
        }
    }

    /// <summary>The shop opens under the finger that has just pressed its handle. If this fails, the next tap buys something.</summary>
    [Fact]
    public void Every_second_tap_on_the_shops_handle_closes_it_again_and_buys_nothing()
    {
        Screen.Resize(1080, 2340);
        Pass(2);
        var handle = Button("TrayToggle").Get<Box>()!;
        var (place, (low, high)) = (handle.Position, handle.OnScreen());
        for (var taps = 0; taps < 4; taps++)
        {
            Touch(1, (low + high) / 2);
            Lift(1, (low + high) / 2);
            Pass(30);
        }
        Assert.Equal(place, handle.Position);
        Assert.Empty(controller.LocalBuffSystem!.GetActiveBuffs());
    }

    [Fact]
    public void B_on_a_pad_clears_the_selection_before_it_asks_whether_to_leave()
    {
        Tap(GamepadMap.RB);
        Assert.NotNull(controller.SelectedEntity);
        Find.First<BattleInterface>()!.Hud!.Narration.Close.Click();
        Tap(GamepadMap.B);
        Assert.Null(controller.SelectedEntity);
        Assert.Null(Find.First<LeaveQuestion>());
        Tap(GamepadMap.B);
        Assert.NotNull(Find.First<LeaveQuestion>());
    }

    [Fact]
    public void A_finger_that_rested_on_the_land_takes_no_choice_away()
    {
        var tower = Find.First<Tower>()!.Get<EntitySelectionTarget>()!;
        foreach (var (frames, kept) in (ReadOnlySpan<(int, bool)>)[(60, true), (2, false)])
        {
            controller.SelectEntity(tower);
            Touch(1, Free);
            Pass(frames);
            Lift(1, Free);
            Assert.Equal(kept ? tower : null, controller.SelectedEntity);
        }
    }

    [Fact]
    public void A_ruin_behind_the_village_is_hit_over_its_roofs()
    {
        Game.Load("ItumKali");
        Pass(3);
        var (eye, hand) = (Find.First<CameraMove>()!, Find.First<Commander>()!);
        Find.First<OpeningView>()!.Destroy();
        var home = hand.LocalVillage!.Transform.Position;
        var ruin = Find.All<Tower>().MinBy(tower => Vector3.Distance(tower.Transform.Position, home))!;
        eye.FocusOn(home);
        foreach (var aside in (ReadOnlySpan<float>)[-3, 0, 3])
        {
            hand.ClearSelection();
            var spot = eye.Camera.WorldToScreen(ruin.Transform.Position + new Vector3(aside, 0, 0));
            hand.Click(new(spot.X, spot.Y));
            Assert.Equal(ruin.Get<EntitySelectionTarget>(), hand.SelectedEntity);
        }
    }

    [Theory]
    [InlineData(8, true)]
    [InlineData(11, false)]
    public void A_tap_selects_a_ruin_within_its_ring_but_not_beyond(float aside, bool isMeant)
    {
        var tower = Find.First<Tower>()!;
        view.FocusOn(tower.Transform.Position + new Vector3(0, 0, 8));
        var spot = view.Camera.WorldToScreen(tower.Transform.Position + new Vector3(aside, 0, 0));
        Touch(1, new(spot.X, spot.Y));
        Lift(1, new(spot.X, spot.Y));
        Assert.Equal(isMeant ? tower.Get<EntitySelectionTarget>() : null, controller.SelectedEntity);
    }

    /// <summary>A boss's chests lie 2 m around his place, and a finger often meets the ground between them.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void A_tap_within_the_light_around_loot_opens_it(float aside, bool isMeant)
    {
        var ground = (controller.LocalVillage!.Transform.Position + Find.First<EnemyCamp>()!.Transform.Position) / 2;
        view.FocusOn(ground);
        SceneObject loot = new("Loot");
        loot.Transform.Position = ground;
        loot.Add<LootDrop>();
        var offers = 0;
        Find.First<LootOpener>()!.RewardOffered += _ => offers++;
        var spot = view.Camera.WorldToScreen(ground + aside * Vector3.UnitX);
        controller.Click(new(spot.X, spot.Y));
        Assert.Equal(isMeant ? 1 : 0, offers);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Of_two_things_behind_each_other_a_tap_selects_the_one_in_front(bool isFrontBuiltFirst)
    {
        var ground = (controller.LocalVillage!.Transform.Position + Find.First<EnemyCamp>()!.Transform.Position) / 2;
        view.FocusOn(ground);
        var away = Vector3.Normalize(view.Camera.ScreenToRay(Screen.Size / 2).Direction with { Y = 0 });
        EntitySelectionTarget[] made = [Build(isFrontBuiltFirst ? 0 : 3), Build(isFrontBuiltFirst ? 3 : 0)];
        var spot = view.Camera.WorldToScreen(ground + 3 * Vector3.UnitY);
        controller.Click(new(spot.X, spot.Y));
        Assert.Equal(made[isFrontBuiltFirst ? 0 : 1], controller.SelectedEntity);

        EntitySelectionTarget Build(float behind)
        {
            var target = new SceneObject($"{behind} m behind").Add<EntitySelectionTarget>();
            target.Transform.Position = ground + behind * away;
            target.EnsureSelectionHitTarget(new(0, 6, 0), radius: 2, height: 12);
            return target;
        }
    }

    [Theory]
    [InlineData(4, 0)]
    [InlineData(8, 12)]
    public void A_tap_where_two_rings_overlap_selects_the_nearer_place(float tapped, float selected)
    {
        var ground = (controller.LocalVillage!.Transform.Position + Find.First<EnemyCamp>()!.Transform.Position) / 2;
        view.FocusOn(ground);
        var places = new[] { 0f, 12 }.ToDictionary(
            static east => east, east => DestinationSelectionTarget.Ensure(Field.Destination(ground + east * Vector3.UnitX)).SelectionTarget);
        var spot = view.Camera.WorldToScreen(ground + tapped * Vector3.UnitX);
        controller.Click(new(spot.X, spot.Y));
        Assert.Equal(places[selected], controller.SelectedEntity);
    }

    [Fact]
    public void A_player_who_selects_a_ruin_at_once_reads_what_to_do_with_it()
    {
        Game.Load("Shatoy");
        Pass(3);
        var (hand, hud) = (Find.First<Commander>()!, Find.First<BattleInterface>()!.Hud!);
        Frames.Until(static () => Find.First<OpeningView>()!.HasEnded);
        hand.SelectEntity(Find.First<Tower>()!.Get<EntitySelectionTarget>());
        Frames.Until(() => hud.Narration.Box.Owner.Active);
        Assert.Contains(hud.Narration.Box.Owner.GetAllInChildren<Label>(), static label => label.Text.Contains("Send BUILDERS"));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(540, 960)]
    [InlineData(1080, 2340)]
    public void A_beginner_reads_his_first_page_whole_beside_every_ruin_in_sight_and_no_mark_lies_on_it(int width, int height)
    {
        Screen.Resize(width, height);
        Game.Load("Tutorial");
        Pass(3);
        Frames.Until(static () => Find.First<OpeningView>()!.HasEnded);
        Pass(2);
        var (eye, hand, hud) = (Find.First<CameraMove>()!, Find.First<Commander>()!, Find.First<BattleInterface>()!.Hud!);
        // The page would cover the village, so it waits until he has seen that.
        var home = eye.Camera.WorldToScreen(hand.LocalVillage!.Transform.Position);
        Assert.False(PointerEvents.IsOver(new(home.X, home.Y)));
        Frames.Until(() => hud.Narration.Box.Owner.Active);
        Judge();
        // The page must also fit when it comes back after another place was chosen.
        hud.Narration.Close.Click();
        hand.SelectEntity(hand.LocalVillage!.Get<EntitySelectionTarget>());
        hand.ClearSelection();
        hud.Help.Click();
        Judge();

        SceneObject raiders = new("Raiders");
        raiders.Transform.Position = eye.ViewFocusPosition + new Vector3(-500, 0, 60);
        Find.First<OffscreenAttentionIndicator>()!.Show(raiders.Transform, AttentionIndicatorStyle.Attack);
        Pass(1);
        var mark = Find.All<Box>().Single(static box => box.Owner.Name == "OffscreenAttentionIndicator").OnScreen();
        var page = hud.Narration.Box.OnScreen();
        Assert.True(
            mark.High.Y < page.Low.Y + 1 || mark.Low.Y > page.High.Y - 1 || mark.High.X < page.Low.X + 1 || mark.Low.X > page.High.X - 1);

        void Judge()
        {
            Assert.True(hud.Narration.Box.Owner.Active);
            var text = hud.Narration.Box.Owner.GetInChildren<ScrollView>()!;
            Assert.InRange(text.Content!.Size.Y, 1, text.Get<Box>()!.Size.Y + 1);
            foreach (var tower in Find.All<Tower>())
            {
                var at = eye.Camera.WorldToScreen(tower.Transform.Position);
                Assert.False(PointerEvents.IsOver(new(at.X, at.Y)), $"{tower.Name} is covered.");
            }
        }
    }

    [Fact]
    public void The_narrator_makes_room_for_what_the_player_asks_to_see()
    {
        Screen.Resize(960, 540);
        Find.First<OpeningView>()!.Destroy();
        Pass(2);
        Touch(1, Free);
        Lift(1, Free);
        Frames.Until(static () => Find.First<BattleInterface>()!.Hud!.Narration.Box.Owner.Active);
        var home = controller.LocalVillage!.Transform.Position;
        // At half the height of the screen, the page is the only thing that covers the land.
        var page = Enumerable.Range(1, 8).Select(static step => new Vector2(.1f * step, .5f))
            .First(static share => PointerEvents.IsOver(share * new Vector2(960, 540)));
        view.FocusOn(view.FocusFor(home, page));
        Assert.True(IsCovered());
        controller.FocusOnLocalVillage();
        Assert.False(IsCovered());
        // The same must hold after the screen was turned.
        Screen.Resize(540, 960);
        Pass(1);
        controller.FocusOnLocalVillage();
        Screen.Resize(960, 540);
        Assert.False(IsCovered());

        bool IsCovered()
        {
            Pass(1);
            var at = view.Camera.WorldToScreen(home);
            return PointerEvents.IsOver(new(at.X, at.Y));
        }
    }

    [Theory]
    [InlineData(1, CameraMove.MinZoom)]
    [InlineData(-1, CameraMove.MaxZoom)]
    public void Zooming_stops_at_both_ends(float turns, float end)
    {
        Input.MoveMouse(Free, Free - Input.MousePosition);
        for (var i = 0; i < 60; i++)
        {
            Input.TurnWheel(turns);
            Pass(1);
        }
        Assert.Equal(end, view.ZoomLevel);
    }

    [Fact]
    public void Every_notch_of_the_wheel_over_the_shop_brings_its_next_card()
    {
        var cards = Find.First<BattleInterface>()!.Hud!.Shop.Cards;
        var (low, high) = cards[1].Press.Get<Box>()!.OnScreen();
        Input.MoveMouse((low + high) / 2, default);
        Input.TurnWheel(-2);
        Pass(1);
        Assert.Equal(low.X, cards[3].Press.Get<Box>()!.OnScreen().Low.X, 1f);
    }

    [Fact]
    public void After_a_notch_of_the_wheel_the_view_glides_to_where_it_belongs()
    {
        Find.First<OpeningView>()!.Destroy();
        Input.MoveMouse(Free, Free - Input.MousePosition);
        Pass(1);
        var (level, begin) = (view.ZoomLevel, view.Camera.Transform.Position.Y);
        Input.TurnWheel(1);
        List<float> heights = [begin];
        for (var i = 0; i < 30; i++)
        {
            Pass(1);
            heights.Add(view.Camera.Transform.Position.Y);
        }
        var way = begin - heights[^1];
        Assert.InRange(way, 1, 2 * (level - view.ZoomLevel));
        Assert.All(heights.Zip(heights.Skip(1)), step => Assert.InRange(step.First - step.Second, -.001f, way / 2));
    }

    /// <summary>Players type their names with the land of the coming match behind the panel. If this fails, the letters move the view.</summary>
    [Fact]
    public void Letters_that_are_written_move_no_view()
    {
        Find.First<OpeningView>()!.Destroy();
        var before = (view.Transform.Position, view.ZoomLevel);
        Input.TakesText = true;
        Tap(Key.W);
        Tap(Key.E);
        Input.TakesText = false;
        Assert.Equal(before, (view.Transform.Position, view.ZoomLevel));
    }

    [Fact]
    public void Touches_that_begin_over_the_interface_never_affect_the_battlefield()
    {
        var before = view.Transform.Position;
        var (low, high) = Button("Recall").Get<Box>()!.OnScreen();
        Touch(1, (low + high) / 2);
        Touch(1, Free);
        Lift(1, Free);
        Assert.Equal((before, null), (view.Transform.Position, controller.SelectedEntity));
    }

    /// <summary>The grass above the cards belongs to their dock. A thumb lies just there, and would think that the view is stuck.</summary>
    [Fact]
    public void A_swipe_that_begins_beside_the_cards_moves_the_view_but_a_tap_there_keeps_the_tower_selected()
    {
        Screen.Resize(2340, 1080);
        Find.First<OpeningView>()!.Destroy();
        Pass(2);
        var tower = Find.First<Tower>()!.Get<EntitySelectionTarget>()!;
        controller.SelectEntity(tower);
        var card = Button("Damage Boost").Get<Box>()!.OnScreen();
        Vector2 beside = new((card.Low.X + card.High.X) / 2, card.High.Y + 40);
        var before = view.Transform.Position;
        Touch(1, beside);
        Lift(1, beside);
        Assert.Equal((before, tower), (view.Transform.Position, controller.SelectedEntity));
        Touch(1, beside);
        Touch(1, beside + new Vector2(0, 100));
        Touch(1, beside + new Vector2(0, 300));
        Assert.NotEqual(before, view.Transform.Position);
        Lift(1, beside + new Vector2(0, 300));
        Assert.Equal(tower, controller.SelectedEntity);
    }

    /// <summary>If this fails, builders go to the tower that was selected before.</summary>
    [Fact]
    public void A_tower_that_is_seen_above_the_cards_can_be_selected_there()
    {
        Screen.Resize(1280, 720);
        Find.First<OpeningView>()!.Destroy();
        Pass(2);
        controller.SelectEntity(Find.First<Village>()!.Get<EntitySelectionTarget>());
        var tower = Find.First<Tower>()!;
        view.FocusOn(tower.Transform.Position);
        Vector2 place = new(640, Button("Damage Boost").Get<Box>()!.OnScreen().High.Y + 10);
        view.FocusOn(view.FocusFor(tower.Transform.Position, place / Screen.Size));
        Pass(2);
        Touch(1, place);
        Lift(1, place);
        Assert.Equal(tower.Get<EntitySelectionTarget>(), controller.SelectedEntity);
    }

    [Fact]
    public void The_last_change_of_the_game_speed_counts()
    {
        Assert.Equal(2, Clock.Scale);
        var (low, high) = Button("Speed").Get<Box>()!.OnScreen();
        Touch(1, (low + high) / 2);
        Pass(30);
        Assert.Equal(4, Clock.Scale);
        Lift(1, low);
        Assert.Equal(2, Clock.Scale);

        Button("Upgrades").Click();
        Pass(2);
        Assert.Equal(0, Clock.Scale);
        Assert.False(Button("Speed").IsUsable);
        Assert.Equal("Keep playing", Focus.Selected!.Name);
        Input.Press(Key.Escape, down: true);
        Input.Press(Key.Escape, down: false);
        Pass(2);
        Assert.Equal(2, Clock.Scale);
        Tap(GamepadMap.B);
        Assert.Equal(0, Clock.Scale);
        Tap(GamepadMap.B);
        Assert.Equal(2, Clock.Scale);
        Input.Press(Key.Escape, down: true);
        Pass(1);
        Assert.Equal(0, Clock.Scale);
        Input.Press(Key.Escape, down: false);
        Button("Keep playing").Click();
        Pass(2);
        Assert.Equal(2, Clock.Scale);

        controller.BattleWaves!.EndGame(false);
        Pass(2);
        Assert.Equal(0, Clock.Scale);
        Game.Load("Field");
        Pass(2);
        Assert.Equal(1, Clock.Scale);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Switching_to_another_window_pauses_the_battle(bool isAskedBefore, bool isAskedAtOnce)
    {
        var hud = Find.First<BattleInterface>()!.Hud!;
        hud.ClearNotices();
        if (isAskedBefore) Button("Upgrades").Click();
        Screen.HasFocus = false;
        Pass(2);
        Assert.Equal((0, isAskedBefore ? "" : "PAUSED"), (Clock.Scale, hud.CurrentNotice));
        Screen.HasFocus = true;
        if (isAskedAtOnce) Button("Upgrades").Click();
        Pass(2);
        Assert.Equal((isAskedBefore || isAskedAtOnce ? 0 : 2, ""), (Clock.Scale, hud.CurrentNotice));
        if (!isAskedBefore && !isAskedAtOnce) return;
        Button("Keep playing").Click();
        Pass(2);
        Assert.Equal(2, Clock.Scale);
    }

    [Fact]
    public void A_developer_changes_the_match_through_its_commands()
    {
        foreach (var isDown in (ReadOnlySpan<bool>)[true, false])
        {
            Input.Press(Key.LeftControl, isDown);
            Input.Press(Key.F9, isDown);
            Pass(1);
        }
        var purse = controller.LocalVillage!.Purse!;
        var before = purse.CurrentResources;
        Button("Add 10K Resources").Click();
        Assert.Equal(before + 10_000, purse.CurrentResources);
        Button("Finish Victory").Click();
        Assert.True(controller.BattleWaves!.HasEnded);
    }

    [Fact]
    public void A_pad_speeds_the_battle_up_while_A_is_held_and_pauses_it_with_Start()
    {
        Focus.Selected = Button("Speed");
        Input.Press(GamepadMap.A, down: true);
        Pass(30);
        Assert.Equal(4, Clock.Scale);
        Input.Press(GamepadMap.A, down: false);
        Pass(2);
        Assert.Equal(2, Clock.Scale);
        Tap(GamepadMap.A);
        Assert.Equal(1, Clock.Scale);
        foreach (var scale in (ReadOnlySpan<float>)[0, 1])
        {
            Tap(GamepadMap.Start);
            Assert.Equal(scale, Clock.Scale);
        }
    }

    private static Button Button(string name) => Engine.Canvas.Button.All.Single(button => button.Name == name);

    private static void Tap(Key key)
    {
        Input.Press(key, down: true);
        Pass(2);
        Input.Press(key, down: false);
        Pass(2);
    }

    private static void Touch(int finger, Vector2 at)
    {
        Input.Touch(finger, at, down: true);
        Pass(1);
    }

    private static void Lift(int finger, Vector2 at)
    {
        Input.Touch(finger, at, down: false);
        Pass(1);
    }

    private static void Pass(int frames)
    {
        for (var i = 0; i < frames; i++) Game.Step();
    }
}
