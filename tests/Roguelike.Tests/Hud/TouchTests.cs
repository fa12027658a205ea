using System.Numerics;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Harness.Capture;
using Roguelike.Boons;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;

namespace Roguelike.Tests.Hud;

public sealed class TouchTests : IDisposable
{
    private readonly TouchScreen screen = new(dotsPerInch: 400);
    private readonly Page page = new(2340, 1080);
    private readonly TouchControls touch;

    public TouchTests()
    {
        page.Run.StartRun();
        page.Pass(2);
        touch = Find.First<TouchControls>()!;
    }

    public void Dispose()
    {
        page.Dispose();
        screen.Dispose();
    }

    [Theory]
    [InlineData(.1f, 0)]
    [InlineData(.56f, .5f)]
    [InlineData(3, 1)]
    public void The_stick_has_a_still_middle_and_a_rim(float pull, float speed)
    {
        Vector2 thumb = new(400, 400);
        var reach = Regions("stick").X / 2;
        Input.Touch(1, thumb, true);
        page.Pass(1);
        Input.Touch(1, thumb + new Vector2(0, pull * reach), true);
        page.Pass(1);
        Assert.Equal(speed, touch.ReadCommands().Move.Y, .01f);
        Input.Touch(1, thumb, false);
        page.Pass(1);
        Assert.Equal(Vector2.Zero, touch.ReadCommands().Move);
    }

    [Theory]
    [InlineData("strike", .15f, "light")]
    [InlineData("strike", .3f, "heavy")]
    [InlineData("lock", .3f, "cycle")]
    [InlineData("lock", .6f, "toggle")]
    [InlineData("dodge", .1f, "dodge")]
    public void How_long_a_button_is_touched_decides_what_it_does(string button, float seconds, string does)
    {
        HashSet<string> done = [];
        var at = Centre(button);
        page.Hero.CommandSource = null;
        Input.Touch(1, at, true);
        for (var i = 0; i < seconds * 60; i++) Read();
        Input.Touch(1, at, false);
        Read();
        Read();
        Assert.Equal(does, string.Join(' ', done));

        void Read()
        {
            page.Pass(1);
            var commands = touch.ReadCommands();
            if (commands.LightAttack) done.Add("light");
            if (commands.HeavyAttack) done.Add("heavy");
            if (commands.CycleTarget) done.Add("cycle");
            if (commands.ToggleLockOn) done.Add("toggle");
            if (commands.Dodge) done.Add("dodge");
        }
    }

    /// <summary>A guest's bow is drawn on the host, who tells his machine how far.</summary>
    [Theory]
    [InlineData(.5f, true)]
    [InlineData(-1, false)]
    public void The_thumb_that_draws_the_bow_also_aims_it(float draw, bool aims)
    {
        page.Hero.CommandSource = null;
        page.Hero.WireAim(draw, target: null);
        var at = Centre("strike");
        Input.Touch(1, at, true);
        page.Pass(1);
        touch.ReadCommands();
        Input.Touch(1, at + new Vector2(40, 0), true);
        page.Pass(1);
        Assert.Equal(aims, touch.ReadCommands().CameraYawDelta > 0);
    }

    [Fact]
    public void Buttons_are_as_large_as_thumbs_and_keep_apart()
    {
        Assert.Equal(14 / 25.4f * 400, Regions("strike").X, 1);
        Assert.True(touch.Transform.Descendant("AimTrack")!.Owner.Get<Box>()!.OnScreen().High.X <= 2340, "the aim's track leaves the screen");
        var regions = touch.Regions().Where(static region => region.Region.Owner.Active).ToList();
        foreach (var (name, box) in regions)
            foreach (var (other, near) in regions)
                Assert.False(
                    name != other && TextFlaws.AreOverlapping(box.OnScreen().Low, box.OnScreen().High, near.OnScreen().Low, near.OnScreen().High),
                    $"{name} covers {other}");
    }

    /// <summary>The zones for the thumbs fill the screen, and once took the touches that were meant for the list.</summary>
    [Fact]
    public void A_touch_opens_the_list_of_upgrades()
    {
        page.Pass(40);
        var (low, high) = Place("BoonPanel");
        Input.Touch(1, (low + high) / 2, true);
        page.Pass(1);
        Input.Touch(1, (low + high) / 2, false);
        page.Pass(1);
        Assert.True(BoonsView.IsOpen);
    }

    [Fact]
    public void A_touch_beside_the_pause_takes_no_card_below_it()
    {
        var picked = -1;
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(3).Select(RewardChoice.From)], index => picked = index);
        page.Pass(60);
        var (low, high) = Place("Option1");
        page.Run.Pause();
        Touch();
        Assert.Equal(-1, picked);
        page.Run.Resume();
        Touch();
        Assert.Equal(0, picked);

        void Touch()
        {
            page.Pass(40);
            Input.Touch(1, new(low.X + 20, (low.Y + high.Y) / 2), true);
            page.Pass(1);
            Input.Touch(1, new(low.X + 20, (low.Y + high.Y) / 2), false);
            page.Pass(1);
        }
    }

    /// <summary>A gamepad led from the pause to the cards below it and, from there, back to another control than the player saw.</summary>
    [Fact]
    public void A_gamepad_stays_on_the_page_of_the_pause()
    {
        RoguelikeNetworkManager.Ready.Port = FreePort.Next();
        page.Run.StartCoop(host: true);
        RoguelikeNetworkManager.Share(FighterTemplates.Hero.Spawn(Vector3.One, Quaternion.Identity), FighterTemplates.Hero);
        page.Pass(2);
        page.Run.Hero!.Health!.SetCurrentAndMaxHealth(0, 100);
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(3).Select(RewardChoice.From)], static _ => { });
        page.Run.Pause();
        page.Pass(2);
        Assert.Equal((true, true), (page.Shows("Option1"), page.Shows("WatchNext")));
        var pause = page.Hud.PanelFor(RunState.Paused).Transform;
        Assert.All(Button.All.Where(static button => button.IsReachable), button => Assert.True(button.Transform.IsUnder(pause), button.Name));
        RoguelikeNetworkManager.StopSession();
    }

    /// <summary>Nobody reads the controls then. A hero who was raised once turned, rolled and struck for all that had been touched.</summary>
    [Fact]
    public void What_a_player_touches_while_his_hero_lies_there_does_nothing_afterwards()
    {
        page.Hero.CommandSource = null;
        page.Pass(10);
        var free = new Vector2(1500, 700);
        foreach (var (from, to) in new[] { (Centre("dodge"), Centre("dodge")), (Centre("lock"), Centre("lock")), (free, free + new Vector2(300, 0)) })
            foreach (var (place, down) in new[] { (from, true), (to, true), (to, false) })
            {
                Input.Touch(1, place, down);
                page.Pass(1);
            }
        Assert.Equal(default, touch.ReadCommands());
    }

    /// <summary>Cards may be offered while one thumb holds the stick and the other strikes or is about to lock on.</summary>
    [Fact]
    public void A_hero_runs_and_strikes_no_more_while_cards_are_offered_and_then_runs_on()
    {
        page.Hero.CommandSource = null;
        Input.Touch(1, new(400, 400), true);
        page.Pass(1);
        Input.Touch(1, new(400, 900), true);
        Input.Touch(2, Centre("strike"), true);
        Input.Touch(3, Centre("lock"), true);
        page.Pass(1);
        Assert.Equal(1, touch.ReadCommands().Move.Y, .01f);
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(3).Select(RewardChoice.From)], static _ => { });
        for (var frame = 0; frame < 30; frame++)
        {
            page.Pass(1);
            Assert.Equal(default, touch.ReadCommands());
        }
        RewardChest.ResolveNetworkChoices();
        page.Pass(3);
        Assert.Equal((1, false), (touch.ReadCommands().Move.Y, touch.ReadCommands().HeavyHeld));
        foreach (var finger in (int[])[1, 2, 3]) Input.Touch(finger, default, false);
        page.Pass(1);
        Assert.Equal(default, touch.ReadCommands());
    }

    /// <summary>The last card appears over the buttons to guard and for abilities, and was taken unread by a thumb that still used them.</summary>
    [Fact]
    public void A_thumb_that_still_guards_takes_no_card()
    {
        var picked = -1;
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(3).Select(RewardChoice.From)], index => picked = index);
        page.Pass(10);
        var (low, high) = Place("Option3");
        Touch();
        Assert.Equal(-1, picked);
        page.Pass(20);
        Touch();
        Assert.Equal(2, picked);

        void Touch()
        {
            Input.Touch(1, (low + high) / 2, true);
            page.Pass(1);
            Input.Touch(1, (low + high) / 2, false);
            page.Pass(1);
        }
    }

    /// <summary>A player who plugs in a gamepad sees the abilities in a bar, and the map above it.</summary>
    [Fact]
    public void With_a_pad_the_map_stands_on_the_ability_bar()
    {
        Platform.Current.SetVariable("ROGUELIKE_PAD", "1");
        RouteMapView.Pinned = true;
        page.Pass(2);
        var (bar, map) = (Place("AbilityBar"), Place("RouteMap"));
        (RouteMapView.Pinned, var isHidden) = (false, touch.Hidden);
        Platform.Current.SetVariable("ROGUELIKE_PAD", null);
        Assert.True(isHidden && page.Shows("AbilityBar"));
        Assert.True(map.Low.Y > bar.High.Y, $"the map begins at {map.Low.Y}, the bar ends at {bar.High.Y}");
    }

    /// <summary>The strip of the party often appears while a message is shown, and the message must stay readable beside it.</summary>
    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1080, 1920)]
    [InlineData(2048, 1536)]
    public void A_message_makes_room_for_a_party_that_gathers(int width, int height)
    {
        Screen.Resize(width, height);
        NewsFeed.Tell("You're playing with somebody whose name is long", 9);
        page.Pass(2);
        RoguelikeNetworkManager.Ready.Port = FreePort.Next();
        page.Run.StartCoop(host: true);
        page.Pass(30);
        var (strip, message) = (Place("CoopStats"), Place("Announcement"));
        var watched = Place("Watching");
        RoguelikeNetworkManager.StopSession();
        Assert.True(strip.High.X > strip.Low.X && strip.High.Y > strip.Low.Y, "no strip");
        Assert.True(message.High.X - message.Low.X > strip.High.X - strip.Low.X, $"{message} is too narrow");
        foreach (var (low, high) in new[] { message, watched })
            Assert.False(TextFlaws.AreOverlapping(strip.Low, strip.High, low, high), $"{strip} covers {low} to {high}");
    }

    [Theory]
    [InlineData(2340, 1080)]
    [InlineData(1280, 800)]
    [InlineData(2048, 1536)]
    [InlineData(1080, 2340)]
    public void The_title_s_languages_keep_off_its_logo(int width, int height)
    {
        Screen.Resize(width, height);
        page.Pass(2);
        var (logo, languages) = (Place("Logo"), Place("TitleLanguage"));
        Assert.False(TextFlaws.AreOverlapping(logo.Low, logo.High, languages.Low, languages.High), $"{languages} covers {logo}");
    }

    /// <summary>Buttons must stay as large as thumbs when the window is dragged to a screen of another density.</summary>
    [Fact]
    public void Another_density_lays_everything_out_anew()
    {
        TouchControls.DpiOverride = 300;
        page.Pass(1);
        Assert.Equal(14 / 25.4f * 300, Regions("strike").X, 1);
    }

    private (Vector2 Low, Vector2 High) Place(string name) => page.Hud.CanvasRect.Transform.Descendant(name)!.Owner.Get<Box>()!.OnScreen();

    private Vector2 Regions(string name)
    {
        var (low, high) = touch.Regions().First(region => region.Name == name).Region.OnScreen();
        return high - low;
    }

    private Vector2 Centre(string name)
    {
        var (low, high) = touch.Regions().First(region => region.Name == name).Region.OnScreen();
        return (low + high) / 2;
    }
}
