using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Harness.Capture;
using Roguelike.Boons;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.World;
using Varrow.Interface;

namespace Roguelike.Tests.Hud;

/// <summary>Checks every view in every language on common screens: no text may be cut off, covered or out of place.</summary>
public sealed partial class LayoutTests
{
    public static TheoryData<int, int, UiLanguage> Screens()
    {
        TheoryData<int, int, UiLanguage> cases = [];
        foreach (var (width, height) in new[] { (1920, 1080), (1440, 1080), (2520, 1080) })
            foreach (var language in Enum.GetValues<UiLanguage>())
                cases.Add(width, height, language);
        return cases;
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void The_title_holds_its_texts(int width, int height, UiLanguage language)
    {
        using Page page = new(width, height, language);
        List<string> flaws = [];
        var (hero, tier) = (HeroClasses.Selected, RunDifficulty.Selected);
        for (var i = 0; i < 4; i++)
        {
            flaws.AddRange(page.Flaws());
            foreach (var arrow in page.Hud.Owner.GetAllInChildren<Button>())
                if (arrow.Name == "Next") arrow.Click();
        }
        (HeroClasses.Selected, RunDifficulty.Selected) = (hero, tier);
        Assert.True(flaws.Count == 0, string.Join("\n", flaws.Distinct()));
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void The_fight_keeps_its_views_apart(int width, int height, UiLanguage language)
    {
        using Page page = new(width, height, language);
        // A notch on the left, and a bar for swiping at the bottom.
        Screen.SafeArea = new(60, 24, width - 60, height - 24);
        page.Run.StartRun();
        page.Grant(BoonCatalog.All.Where(static boon => boon.Kind == BoonKind.Active).Take(5));
        page.Grant(LongestNames(4));
        NewsFeed.Tell("A ONE-EYED WARLORD COMES — KEEP OUT OF ITS SIGHT!", 9);
        page.Pass(30);
        Assert.True(page.Flaws() is [], string.Join("\n", page.Flaws()));
        var regions = page.Hud.FixedRegions().Where(static region => region.Region.Owner.Active).ToList();
        foreach (var (name, region) in regions)
        {
            var (low, high) = region.OnScreen();
            Assert.True(low.X >= 60 && low.Y >= 24 && high.X <= width && high.Y <= height, $"{name} leaves the screen");
            foreach (var (other, box) in regions)
                Assert.False(name != other && TextFlaws.AreOverlapping(low, high, box.OnScreen().Low, box.OnScreen().High), $"{name} covers {other}");
        }
    }

    /// <summary>The cards and the map take the same share of the height as on a wide screen, and the title grows up to its corner.</summary>
    [Fact]
    public void A_small_window_uses_its_height()
    {
        using Page page = new(1000, 700);
        Assert.Empty(Meetings([("Controls", Part("Controls")), ("Party", Part("Party"))]));
        page.Run.StartRun();
        page.Hud.Boons.Open(map: true);
        page.Pass(2);
        Assert.Equal(64 / 1080f, Share("UpgradesTab"), .001f);
        page.Hud.Boons.Close();
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(3).Select(RewardChoice.From)], static _ => { });
        page.Pass(60);
        Assert.Equal(112 / 1080f, Share("Header"), .001f);

        Box Part(string name) => page.Hud.CanvasRect.Transform.Descendant(name)!.Get<Box>()!;

        float Share(string name) => Part(name).OnScreen() is var (low, high) ? (high.Y - low.Y) / Screen.Height : 0;
    }

    /// <summary>The map stretches with the page, but its signs don't.</summary>
    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1920, 1200)]
    [InlineData(1080, 2340)]
    public void The_map_keeps_its_signs_apart(int width, int height)
    {
        using Page page = new(width, height);
        page.Run.StartRun();
        RouteMapView.Pinned = true;
        page.Pass(30);
        RouteMapView.Pinned = false;
        var signs = page.Hud.Owner.GetAllInChildren<Box>().Where(static box => box.Name.StartsWith("Node") && box.Name != "Nodes")
            .Select(static box => box.OnScreen()).ToList();
        Assert.NotEmpty(signs);
        foreach (var (one, at) in signs.Select(static (sign, place) => (sign, place)))
            foreach (var other in signs.Skip(at + 1))
                Assert.InRange(Vector2.Distance(one.Low + one.High, other.Low + other.High) / 2, (one.High.X - one.Low.X) * .8f, 1e4f);
    }

    /// <summary>
    /// No text may be cut off or covered on an upright phone, nor after it is turned while a hoard is open or a player prepares for a
    /// match.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920, UiLanguage.English)]
    [InlineData(1080, 2340, UiLanguage.Russian)]
    [InlineData(1536, 2048, UiLanguage.Chechen)]
    public void An_upright_phone_shows_everything(int width, int height, UiLanguage language)
    {
        using TouchScreen touch = new(dotsPerInch: 400);
        using Page page = new(width, height, language);
        var flaws = page.Flaws();
        flaws.AddRange(Arm(page, () => page.Hud.Trials.OpenTrials(true)));
        flaws.AddRange(Arm(page, () =>
        {
            Screen.Resize(height, width);
            page.Hud.Trials.OpenPvp();
            page.Pass(2);
            Screen.Resize(width, height);
            page.Pass(2);
        }));
        page.Run.OpenHome();
        foreach (var building in Enum.GetValues<MetaBuilding>())
        {
            page.Hud.Home.SelectBuilding(building);
            flaws.AddRange(page.Flaws());
        }
        page.Hud.Home.SelectDeeds(0, 0);
        flaws.AddRange(page.Flaws());
        flaws.AddRange(Meetings(page.Hud.Home.Regions()));
        page.Run.CloseHome();
        page.Run.StartRun();
        page.Grant(BoonCatalog.All.Where(static boon => boon.Kind == BoonKind.Active).Take(6));
        NewsFeed.Tell("A ONE-EYED WARLORD COMES — KEEP OUT OF ITS SIGHT!", 1);
        page.Pass(30);
        flaws.AddRange(page.Flaws());
        RouteMapView.Pinned = true;
        page.Pass(60);
        RouteMapView.Pinned = false;
        flaws.AddRange(Meetings(page.Hud.FixedRegions().Where(static region => region.Region.Owner.Active)));
        foreach (var map in new[] { true, false })
        {
            page.Hud.Boons.Open(map);
            page.Pass(2);
            flaws.AddRange(page.Flaws());
            page.Hud.Boons.Close();
        }
        flaws.AddRange(OfferAll(page));
        Screen.Resize(height, width);
        page.Pass(2);
        flaws.AddRange(page.Flaws());
        flaws.AddRange(OfferAll(page));
        Screen.Resize(width, height);
        RewardChest.ResolveNetworkChoices();
        page.Run.TriggerGameOver();
        page.Pass(2);
        flaws.AddRange(page.Flaws());
        Assert.True(flaws.Count == 0, string.Join("\n", flaws.Distinct()));
    }

    /// <summary>Opens all pages of boons and returns the flaws found there.</summary>
    private static List<string> Arm(Page page, Action open)
    {
        List<string> flaws = [];
        open();
        for (var tab = 0; tab < 4; tab++)
        {
            page.Press($"Tab{tab}");
            page.Press("Upgrade0");
            flaws.AddRange(page.Flaws());
        }
        page.Hud.Trials.OpenTrials(false);
        return flaws;
    }

    private static IEnumerable<string> Meetings(IEnumerable<(string Name, Box Region)> regions)
    {
        var places = regions.Select(static region => (region.Name, Place: region.Region.OnScreen())).ToList();
        return from one in places
            from other in places
            where string.CompareOrdinal(one.Name, other.Name) < 0
                && TextFlaws.AreOverlapping(one.Place.Low, one.Place.High, other.Place.Low, other.Place.High)
            select $"{one.Name} meets {other.Name}";
    }

    private static IEnumerable<BoonDefinition> LongestNames(int count) =>
        BoonCatalog.All.OrderBy(static boon => UiLocalization.Text(boon.Name).Length).TakeLast(count);

    /// <summary>On a phone, the longest ones lost their end, or were too small to read on a single line.</summary>
    [Theory, Each<UiLanguage>]
    public void An_upright_title_shows_every_note_whole_and_large(UiLanguage language)
    {
        var (hero, tier) = (HeroClasses.Selected, RunDifficulty.Selected);
        using TouchScreen touch = new();
        using Page page = new(1080, 2340, language);
        List<string> unread = [];
        for (var i = 0; i < Math.Max(RunDifficulty.Max, Enum.GetValues<HeroClass>().Length); i++)
        {
            page.Pass(2);
            unread.AddRange(page.Hud.Owner.GetAllInChildren<Label>()
                .Where(static label => label.Name == "Note" && label.LayoutResult is { Overflows: true } or { FontSize: < 17 })
                .Select(static label => label.Text));
            foreach (var arrow in page.Hud.Owner.GetAllInChildren<Button>())
                if (arrow.Name == "Next") arrow.Click();
        }
        (HeroClasses.Selected, RunDifficulty.Selected) = (hero, tier);
        Assert.Empty(unread);
    }

    [Theory, Each<UiLanguage>]
    public void Every_card_has_room_for_its_boon(UiLanguage language)
    {
        using Page page = new(language: language);
        page.Run.StartRun();
        var flaws = OfferAll(page);
        Assert.True(flaws.Count == 0, string.Join("\n", flaws.Distinct()));
    }

    /// <summary>Offers all boons, three at a time, and returns the flaws found on their cards.</summary>
    private static List<string> OfferAll(Page page)
    {
        List<string> flaws = [];
        foreach (var boons in BoonCatalog.All.Chunk(3))
        {
            RewardChest.OfferNetworkChoices([.. boons.Select(RewardChoice.From)], static _ => { });
            flaws.AddRange(page.Flaws());
            foreach (var (block, field) in page.Hud.CardTextBlocks())
                if (block.Size.Y > field.Size.Y) flaws.Add($"{block.Size.Y:0} of {field.Size.Y:0}: from {boons[0].Id} on");
        }
        return flaws;
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void Pause_end_and_home_hold_their_texts(int width, int height, UiLanguage language)
    {
        using Page page = new(width, height, language);
        List<string> flaws = [];
        page.Run.OpenHome();
        foreach (var save in new[] { new() { Stones = 12600, Glory = 120 }, MetaSave.Half(), MetaSave.Maxed() })
            foreach (var building in Enum.GetValues<MetaBuilding>())
            {
                MetaSave.Borrow(save);
                page.Hud.Home.SelectBuilding(building);
                flaws.AddRange(page.Flaws());
            }
        page.Run.CloseHome();
        page.Run.StartRun();
        page.Grant(LongestNames(6));
        page.Run.Pause();
        var graphics = GraphicsSetting.Choice;
        for (var i = 0; i < 6; i++)
        {
            flaws.AddRange(page.Flaws());
            page.Hud.Owner.GetAllInChildren<Button>().First(static button => button.Name == "Next").Click();
        }
        GraphicsSetting.Choice = graphics;
        page.Run.Resume();
        page.Run.TriggerGameOver();
        page.Pass(140);
        flaws.AddRange(page.Flaws());
        Assert.True(flaws.Count == 0, string.Join("\n", flaws.Distinct()));
    }

    private static void HostFullParty(Page page)
    {
        RoguelikeNetworkManager.Ready.Port = FreePort.Next();
        page.Run.StartCoop(host: true);
        for (var i = 1; i < CoopStatsView.MaxRows; i++)
            RoguelikeNetworkManager.Share(FighterTemplates.Hero.Spawn(new(i, 0, 0), Quaternion.Identity), FighterTemplates.Hero);
        page.Pass(2);
    }

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1920, 1200)]
    [InlineData(1440, 1080)]
    [InlineData(2400, 1080)]
    public void A_fallen_hero_on_a_touch_screen_can_read_how_to_rise(int width, int height)
    {
        using TouchScreen touch = new();
        using Page page = new(width, height);
        HostFullParty(page);
        page.Run.Hero!.Health!.SetCurrentAndMaxHealth(0, 100);
        page.Pass(30);
        List<string> flaws = [.. Meetings(((string[])["FallenPlaque", "CoopStats", "Watching"]).Select(name =>
            (name, page.Hud.CanvasRect.Transform.Descendant(name)!.Owner.Get<Box>()!)))];
        flaws.AddRange(page.Flaws());
        RoguelikeNetworkManager.StopSession();
        Assert.True(flaws.Count == 0, string.Join("\n", flaws));
    }

    /// <summary>A tap beside the way home begins the next run.</summary>
    [Theory]
    [InlineData(2340, 1080)]
    [InlineData(1080, 2340)]
    public void A_thumb_doesnt_miss_the_way_home(int width, int height)
    {
        const float pixelsPerMm = 400 / 25.4f;
        using TouchScreen touch = new();
        using Page page = new(width, height);
        page.Run.StartRun();
        page.Run.TriggerGameOver();
        page.Pass(2);
        var (low, high) = page.Hud.PanelFor(RunState.GameOver).Transform.Descendant("HomePlate")!.Owner.Get<Box>()!.OnScreen();
        Assert.InRange((high.Y - low.Y) / pixelsPerMm, 7, 20);
    }

    /// <summary>In an upright window on a computer the results once took half its width.</summary>
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1080, 1920)]
    [InlineData(900, 1000)]
    public void An_upright_window_shows_the_results_of_a_run_as_large_as_they_fit(int width, int height)
    {
        using Page page = new(width, height, UiLanguage.Russian);
        page.Run.StartRun();
        page.Run.TriggerGameOver();
        page.Pass(180);
        var (low, high) = page.Hud.PanelFor(RunState.GameOver).Transform.Descendant("Slab")!.Owner.Get<Box>()!.OnScreen();
        Assert.InRange((high.X - low.X) / MathF.Min(width, height * 9 / 16f), .9f, 1);
        Assert.Empty(page.Flaws());
    }

    [Theory]
    [InlineData(1920, 1080, UiLanguage.English)]
    [InlineData(1440, 1080, UiLanguage.Russian)]
    [InlineData(1080, 1920, UiLanguage.Chechen)]
    public void A_full_party_has_its_table_above_the_page_of_its_end(int width, int height, UiLanguage language)
    {
        using Page page = new(width, height, language);
        HostFullParty(page);
        page.Run.TriggerGameOver();
        page.Pass(180);
        var (table, slab) = (Place("CoopTable"), Place("Slab"));
        var cut = page.Hud.PanelFor(RunState.GameOver).Transform.Descendant("CoopTable")!.Owner.GetAllInChildren<Label>()
            .Where(static label => label.LayoutResult.Overflows).Select(static label => label.Text).ToArray();
        RoguelikeNetworkManager.StopSession();
        Assert.Empty(cut);
        Assert.True(table.High.Y - table.Low.Y > .45f * (table.High.X - table.Low.X), $"{table} has no four rows");
        Assert.True(table.Low.Y > slab.High.Y && table.High.Y <= height, $"{table} and {slab}");

        (Vector2 Low, Vector2 High) Place(string name) =>
            page.Hud.PanelFor(RunState.GameOver).Transform.Descendant(name)!.Owner.Get<Box>()!.OnScreen();
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void Map_boons_deeds_and_trial_hold_their_texts(int width, int height, UiLanguage language)
    {
        using Page page = new(width, height, language);
        var flaws = Arm(page, () => page.Hud.Trials.OpenTrials(true));
        page.Run.OpenHome();
        foreach (var tab in new[] { 0, 1 })
            for (var sheet = 0; sheet < 3; sheet++)
            {
                page.Hud.Home.SelectDeeds(tab, sheet);
                flaws.AddRange(page.Flaws());
            }
        page.Run.CloseHome();
        page.Run.StartRun();
        page.Grant(LongestNames(9));
        foreach (var map in new[] { true, false })
        {
            page.Hud.Boons.Open(map);
            page.Pass(2);
            flaws.AddRange(page.Flaws());
            page.Hud.Boons.Close();
        }
        foreach (var deed in DeedCatalog.All) NewsFeed.Tell(new News.DeedEarned(deed, 3, 280));
        page.Pass(20);
        flaws.AddRange(page.Flaws());
        Assert.True(flaws.Count == 0, string.Join("\n", flaws.Distinct()));
    }

    [GeneratedRegex(@"\b(TAB|ESC|R)\b|1, 2", RegexOptions.IgnoreCase)]
    private static partial Regex KeyNames();

    /// <summary>A touch screen has no keys to press, so no language may name one.</summary>
    [Theory, Each<UiLanguage>]
    public void A_touch_screen_names_no_keys(UiLanguage language)
    {
        using TouchScreen touch = new();
        using Page page = new(2340, 1080);
        List<string> flaws = [];
        Look();
        UiLocalization.Select(language);
        Assert.False(page.Shows("CoopStatus"));
        page.Run.CoopStatus = "Looking for a host on this Wi-Fi...";
        page.Pass(1);
        Assert.True(page.Shows("CoopStatus"));
        Look();
        page.Run.StartRun();
        Assert.False(page.Shows("Hint"));
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(3).Select(RewardChoice.From)], static _ => { });
        Look();
        RewardChest.ResolveNetworkChoices();
        page.Run.Pause();
        Look();
        page.Run.Resume();
        page.Run.TriggerGameOver();
        Look();
        Assert.True(flaws.Count == 0, string.Join("\n", flaws.Distinct()));

        void Look()
        {
            flaws.AddRange(page.Flaws());
            flaws.AddRange(page.Hud.Owner.GetAllInChildren<Label>().Select(static label => label.Text).Where(static text => KeyNames().IsMatch(text)));
        }
    }
}
