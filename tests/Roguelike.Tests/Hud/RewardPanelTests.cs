using Engine.Canvas;
using Engine.Input;
using Roguelike.Boons;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Run;
using Varrow.Interface;

namespace Roguelike.Tests.Hud;

public sealed class RewardPanelTests
{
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

    [Fact]
    public void A_card_says_what_it_gives_and_what_it_costs()
    {
        using Page page = new();
        page.Run.StartRun();
        var oath = BoonCatalog.All.First(static boon => boon.Cost.Length > 0);
        RewardChest.OfferNetworkChoices([RewardChoice.From(oath)], static _ => { });
        Assert.Equal((oath.Effect, oath.Cost), (page.Text("Description"), page.Text("Cost")));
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

    /// <summary>A mistyped name would leave a blank that is easily overlooked.</summary>
    [Fact]
    public void Every_card_ability_place_and_building_has_its_picture()
    {
        using Page page = new();
        UlmarUiSkin skin = new(StoneBronzeUiTheme.Skin);
        var blank = BoonCatalog.All.Where(boon => skin.BoonSign(boon) is null).Select(static boon => boon.Id);
        var unlocked = BoonCatalog.All.Where(static boon =>
            boon.Kind == BoonKind.Active && boon.Name.StartsWith("UNLOCK: ", StringComparison.Ordinal));
        var unsigned = unlocked.Select(static boon => boon.Name["UNLOCK: ".Length..]).Where(name => skin.AbilitySign(name) is null);
        string[] signs =
        [
            .. Enum.GetValues<RouteNode>().Select(static place => $"routeIcons/{place}"),
            .. Enum.GetValues<MetaBuilding>().Select(static building => $"aulIcons/{building}"),
        ];
        Assert.Empty(blank.Concat(unsigned).Concat(signs.Except(StoneBronzeUiTheme.Skin.Pictures.Keys)));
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
}
