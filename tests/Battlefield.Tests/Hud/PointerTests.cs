using System.Numerics;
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
public sealed partial class PointerTests : IDisposable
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

    /// <summary>Players steer with one hand while they click with the other. The view once leapt back by up to 35 m then.</summary>
    [Fact]
    public void A_drag_takes_back_nothing_of_what_keys_have_moved()
    {
        Find.First<OpeningView>()!.Destroy();
        Touch(1, Free);
        Touch(1, Free + new Vector2(0, 40));
        Tap(Key.D);
        var reached = view.Transform.Position;
        Touch(1, Free + new Vector2(0, 41));
        Assert.InRange(Vector3.Distance(reached, view.Transform.Position), 0, .5f);
        Lift(1, Free + new Vector2(0, 41));
    }

    [Fact]
    public void The_view_keeps_its_height_when_one_of_three_fingers_is_lifted()
    {
        Touch(1, Free);
        Touch(2, Free + new Vector2(60, 0));
        Touch(3, Free + new Vector2(460, 0));
        var before = view.ZoomLevel;
        Lift(1, Free);
        Touch(3, Free + new Vector2(461, 0));
        Assert.InRange(MathF.Abs(view.ZoomLevel - before), 0, .1f);
        foreach (var finger in (ReadOnlySpan<int>)[2, 3]) Lift(finger, Free);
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

    /// <summary>
    /// At the start of a duel the rival's village is already selected. The first click on it, and every double-click, once left the
    /// player's people with nowhere to go.
    /// </summary>
    [Fact]
    public void Only_a_later_click_on_a_selected_tower_drops_it()
    {
        var tower = Find.First<Tower>()!.Get<EntitySelectionTarget>()!;
        view.FocusOn(tower.Transform.Position + new Vector3(0, 0, 8));
        var spot = view.Camera.WorldToScreen(tower.Transform.Position);
        Click();
        // In a match, a press on a rival's name selects his village as well, even if a click has done so before.
        controller.SelectEntity(tower);
        foreach (var (frames, isKept) in (ReadOnlySpan<(int, bool)>)[(60, true), (3, true), (60, false), (60, true), (3, true), (60, false)])
        {
            Pass(frames);
            Click();
            Assert.Equal(isKept ? tower : null, controller.SelectedEntity);
        }

        void Click()
        {
            Touch(1, new(spot.X, spot.Y));
            Lift(1, new(spot.X, spot.Y));
        }
    }

    /// <summary>If this fails, the line flashes whenever a tower is selected, and with each archer who comes in and extends its range.</summary>
    [Fact]
    public void The_line_that_shows_a_towers_range_is_thin_from_its_first_frame_on()
    {
        controller.SelectEntity(Field.RaiseTower(controller.LocalVillage!).Get<EntitySelectionTarget>());
        Pass(1);
        var line = Assert.Single(Find.All<LineRenderer>(), static line => line.Name == "Range");
        Assert.InRange(line.Width.At(0), .3f, .6f);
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

    [Theory]
    [InlineData(1, CameraMove.MinZoom)]
    [InlineData(-1, CameraMove.MaxZoom)]
    public void Zooming_stops_at_both_ends(float turns, float end)
    {
        // Roofs would keep the view up.
        view.FocusOn(default);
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

    [Fact]
    public void A_player_buys_a_boost_sends_five_people_at_once_and_calls_them_back()
    {
        Game.Load("Shatoy");
        Pass(3);
        var (hud, hand) = (Find.First<BattleInterface>()!.Hud!, Find.First<Commander>()!);
        var home = hand.LocalVillage!;
        var boost = home.VillageBuffs!.AvailableBuffs[0];
        var price = home.VillageBuffs.GetCurrentCost(boost);
        home.Purse!.SetResources(price);
        Pass(1);
        Tap(hud.Shop.Cards[0].Press);
        Assert.True(home.VillageBuffs.IsBuffActive(boost));
        Assert.InRange(home.Purse.CurrentResources, 0, price / 10);

        home.Purse.SetResources(10_000);
        hand.SelectEntity(Find.First<Tower>()!.Get<EntitySelectionTarget>());
        Pass(1);
        Tap(hud.Recruits.Batch);
        Tap(hud.Recruits.Roles[0].Press);
        Assert.Equal(5, home.GetAssignedWarriors(hand.SelectedDestination).Builders);
        Tap(hud.Recruits.Recall);
        Assert.Equal(5, home.GetAssignedWarriors(home.RecallDestination).Builders);
    }

    private static Button Button(string name) => Engine.Canvas.Button.All.Single(button => button.Name == name);

    private static void Tap(Key key)
    {
        Input.Press(key, down: true);
        Pass(2);
        Input.Press(key, down: false);
        Pass(2);
    }

    private static void Tap(Button button)
    {
        var (low, high) = button.Get<Box>()!.OnScreen();
        Touch(1, (low + high) / 2);
        Lift(1, (low + high) / 2);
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
