using System.Numerics;
using Engine.Canvas;
using Engine.Input;
using Roguelike.Boons;
using Roguelike.Hero;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.Interface;

namespace Roguelike.Tests.Hud;

public sealed class RunViewsTests
{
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

    [Fact]
    public void A_key_is_at_least_as_wide_as_high_and_wider_than_its_name()
    {
        using Page page = new();
        Assert.Equal(40, page.Hud.CanvasRect.Key("I", default, 0, 0, height: 40));
        var (cap, name) = page.Hud.CanvasRect.KeyCap("RMB+LMB", default, 0, 0, height: 40);
        Assert.InRange(cap.Box.ExtraSize.X, name.PreferredSize.X + 10, name.PreferredSize.X + 40);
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
