using System.Numerics;
using Engine;
using Engine.Canvas;
using Engine.Input;
using Engine.Numerics;
using Roguelike.Boons;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;

namespace Roguelike.Tests.Hud;

public sealed class BoonsViewTests
{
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
    public void A_click_on_the_key_above_the_button_closes_the_map()
    {
        using Page page = new();
        page.Run.StartRun();
        page.Pass(2);
        page.Tap(Key.M);
        var (low, high) = page.Hud.CanvasRect.Transform.Descendant("Close")!.Descendant("Key_Esc")!.Owner.Get<Box>()!.OnScreen();
        Input.MoveMouse(new((low.X + high.X) / 2, high.Y - 3), default);
        page.Pass(40);
        Assert.True(BoonsView.IsOpen);
        Input.Press(Key.MouseLeft, true);
        page.Pass(10);
        Input.Press(Key.MouseLeft, false);
        page.Pass(2);
        Assert.False(BoonsView.IsOpen);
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
}
