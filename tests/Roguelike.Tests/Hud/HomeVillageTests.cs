using Engine;
using Engine.Canvas;
using Engine.Input;
using Roguelike.Boons;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Network;
using Roguelike.Run;

namespace Roguelike.Tests.Hud;

/// <summary>What is bought in the home village, and the way back to the title.</summary>
public sealed class HomeVillageTests
{
    [Fact]
    public void Valor_buys_a_gift_once_and_only_when_there_is_enough()
    {
        using Page page = new();
        var gift = ValorGifts.All[0];
        MetaSave.Borrow(new() { Valor = gift.Cost + 10 });
        page.Run.OpenHome();
        page.Hud.Home.SelectDeeds(1, 0);
        page.Press("Build");
        Assert.Equal((true, 10), (ValorGifts.Has(MetaSave.Current, gift.Id), MetaSave.Current.Valor));
        page.Press("Build");
        Assert.Equal(10, MetaSave.Current.Valor);
    }

    [Fact]
    public void Only_affordable_buildings_can_be_bought()
    {
        using Page page = new();
        var save = MetaSave.Current;
        var line = MetaCatalog.Of(MetaBuilding.Tower).First();
        var level = save.Level(line.Id);
        var price = line.NextCost(level);
        save.Stones = price - 1;
        page.Run.OpenHome();
        page.Hud.Home.BuyButtonFor(line.Id)!.Click();
        Assert.Equal(level, save.Level(line.Id));
        save.Stones = price;
        page.Hud.Home.SelectBuilding(MetaBuilding.Tower);
        page.Hud.Home.BuyButtonFor(line.Id)!.Click();
        Assert.Equal((level + 1, 0), (save.Level(line.Id), save.Stones));
    }

    /// <summary>All other arrows of the menus go round in a circle. Those of the kinsmen end, and looked as if they went on.</summary>
    [Fact]
    public void An_arrow_can_be_pressed_only_if_it_changes_how_many_kinsmen_come_along()
    {
        using Page page = new();
        page.Run.OpenHome();
        var (home, most) = (page.Hud.Home, MetaSave.Current.KinsmenMax);
        home.SelectBuilding(MetaBuilding.Tower);
        for (var kinsmen = most; kinsmen >= 0; kinsmen--)
        {
            Assert.Equal(kinsmen, MetaSave.Current.Kinsmen);
            Assert.Equal((kinsmen > 0, kinsmen < most), (home.KinsmenArrow(more: false).IsUsable, home.KinsmenArrow(more: true).IsUsable));
            home.KinsmenArrow(more: false).Click();
        }
    }

    /// <summary>Whoever comes home with a pad presses its button at once, and the first price in the list is the highest.</summary>
    [Fact]
    public void The_frame_lies_on_a_price_that_can_be_paid()
    {
        using Page page = new();
        var save = MetaSave.Current;
        save.Stones = MetaCatalog.Of(MetaBuilding.Tower).Min(line => line.NextCost(save.Level(line.Id)));
        page.Run.OpenHome();
        page.Pass(40);
        Focus.Submit();
        Assert.Equal(0, save.Stones);
    }

    /// <summary>The frame stayed on another price than the clicked one, and Enter then spent the stone on that.</summary>
    [Fact]
    public void Enter_buys_more_of_what_was_just_bought_with_a_click()
    {
        using Page page = new();
        var save = MetaSave.Current;
        var line = MetaCatalog.Of(MetaBuilding.Hearth).Last();
        var level = save.Level(line.Id);
        save.Stones = 1000;
        page.Run.OpenHome();
        page.Hud.Home.SelectBuilding(MetaBuilding.Hearth);
        page.Pass(40);
        page.Hud.Home.BuyButtonFor(line.Id)!.Click();
        Focus.Submit();
        Assert.Equal(level + 2, save.Level(line.Id));
    }

    /// <summary>The village frames what can be paid, and the frame looks like the button's own edge.</summary>
    [Fact]
    public void A_click_on_the_frame_of_a_price_pays_it()
    {
        using Page page = new();
        var save = MetaSave.Current;
        save.Stones = 1000;
        page.Run.OpenHome();
        page.Pass(40);
        var (low, high) = Focus.Selected!.Get<Box>()!.OnScreen();
        Input.MoveMouse(new(low.X - 4, (low.Y + high.Y) / 2), default);
        page.Pass(10);
        page.Tap(Key.MouseLeft);
        Assert.InRange(save.Stones, 0, 999);
    }
}
