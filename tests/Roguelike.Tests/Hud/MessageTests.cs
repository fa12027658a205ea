using System.Numerics;
using Engine;
using Engine.Canvas;
using Roguelike.Boons;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Run;
using Varrow.Interface;

namespace Roguelike.Tests.Hud;

/// <summary>What players are told during a run, and where they can read it.</summary>
public sealed class MessageTests
{
    /// <summary>After each choice of a card, the map once lay over an empty banner that nobody had read.</summary>
    [Fact]
    public void A_message_that_the_map_covers_at_once_is_never_seen()
    {
        using Page page = new();
        page.Run.StartRun();
        page.Pass(200);
        RouteMapView.Pinned = true;
        NewsFeed.Tell("The way is open!", 2.5f);
        var fade = page.Hud.Owner.GetInChildren<AnnouncementBanner>()!.Get<FadeGroup>()!;
        for (var frame = 0; frame < 10; frame++)
        {
            page.Pass(1);
            Assert.InRange(fade.Alpha, 0, .2f);
        }
    }

    /// <summary>
    /// A host may pause while a guest is still choosing a card. The guest once found the world standing still, and wasn't told why.
    /// </summary>
    [Fact]
    public void A_guest_is_told_of_a_pause_as_long_as_it_lasts()
    {
        using Page page = new();
        page.Run.StartRun();
        var banner = page.Hud.Owner.GetInChildren<AnnouncementBanner>()!;
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(2).Select(RewardChoice.From)], static _ => { });
        NewsFeed.Tell(new News.HostPause(true));
        page.Pass(2);
        Assert.False(banner.Showing);
        RewardChest.ResolveNetworkChoices();
        NewsFeed.Tell("Hearth Bread", 1);
        Assert.Equal("Hearth Bread", Told());
        page.Pass(70);
        Assert.Equal((true, "Paused by host"), (banner.Showing, Told()));
        NewsFeed.Tell(new News.HostPause(false));
        Assert.Equal("Resumed", Told());
        page.Pass(100);
        Assert.False(banner.Showing);

        string Told() => banner.Owner.GetInChildren<Label>()!.Text;
    }

    /// <summary>
    /// The view of a boss has his body where messages usually stand, which hid how he came and raged. Later, they still stood there in
    /// the first picture.
    /// </summary>
    [Theory]
    [InlineData(15, true, false)]
    [InlineData(16, true, true)]
    [InlineData(16, false, true)]
    public void Messages_keep_clear_of_a_boss(int wave, bool isToldBefore, bool takesPlaqueOfWave)
    {
        using Page page = new();
        page.Run.StartRun();
        page.Pass(2);
        if (isToldBefore) NewsFeed.Tell("AN ELDER WARLORD RISES!", 3);
        NewsFeed.Tell(new News.HostWave(wave));
        if (!isToldBefore) NewsFeed.Tell("AN ELDER WARLORD RISES!", 3);
        Assert.Equal(takesPlaqueOfWave, TakesPlaque());
        // Six seconds later he has fallen.
        page.Pass(360);
        NewsFeed.Tell("The way is open!", 1);
        Assert.False(TakesPlaque());

        bool TakesPlaque()
        {
            var (message, plaque) = (Place("Announcement"), Place("WavePlaque"));
            return Vector2.Distance(message.Low, plaque.Low) + Vector2.Distance(message.High, plaque.High) < 1;
        }

        (Vector2 Low, Vector2 High) Place(string name) =>
            page.Hud.Owner.GetAllInChildren<Box>(includeInactive: true).First(box => box.Name == name).OnScreen();
    }

    /// <summary>
    /// A deed earned in a fight against a boss waits until he has fallen. By then the player is often choosing a card, or has the map of
    /// the road before him, which appears with the gates and once hid the deed for as long as it was told.
    /// </summary>
    [Fact]
    public void Deeds_wait_until_neither_cards_nor_the_map_cover_them()
    {
        using Page page = new();
        page.Run.StartRun();
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(2).Select(RewardChoice.From)], static _ => { });
        NewsFeed.Tell(new News.DeedEarned(DeedCatalog.All[0], 1, 20));
        page.Pass(60);
        Assert.False(page.Shows("DeedToast"));
        RewardChest.ResolveNetworkChoices();
        page.Pass(2);
        RouteMapView.Pinned = true;
        page.Pass(60);
        Assert.Equal((true, false), (page.Shows("RouteMap"), page.Shows("DeedToast")));
        RouteMapView.Pinned = false;
        page.Pass(60);
        Assert.Equal((false, true), (page.Shows("RouteMap"), page.Shows("DeedToast")));
    }

    /// <summary>His deed once appeared just as the player reached the hoard, and was over before the cards and the map had gone.</summary>
    [Fact]
    public void A_deed_that_waited_for_a_boss_waits_for_his_hoard_too()
    {
        using Page page = new();
        page.Run.StartRun();
        NewsFeed.Tell(new News.HostWave(16));
        NewsFeed.Tell(new News.DeedEarned(DeedCatalog.All[0], 1, 20));
        var hoard = new SceneObject("Hoard").Add<RewardChest>();
        hoard.Transform.Position = page.Hero.Transform.Position + new Vector3(8, 0, 0);
        hoard.Unseal();
        page.Pass(400);
        Assert.False(page.Shows("DeedToast"));
        hoard.ShowClaimed();
        page.Pass(60);
        Assert.True(page.Shows("DeedToast"));
    }

    /// <summary>
    /// The last blow of a wave often earns a deed. The cards of the hoard, which opens then, once covered it until it was over.
    /// </summary>
    [Theory]
    [InlineData(60, true)]
    [InlineData(180, false)]
    public void A_deed_is_told_again_if_cards_covered_it_before_it_was_read(int framesBefore, bool again)
    {
        using Page page = new();
        page.Run.StartRun();
        NewsFeed.Tell(new News.DeedEarned(DeedCatalog.All[0], 1, 20));
        page.Pass(framesBefore);
        Assert.True(page.Shows("DeedToast"));
        RewardChest.OfferNetworkChoices([.. BoonCatalog.All.Take(2).Select(RewardChoice.From)], static _ => { });
        page.Pass(300);
        Assert.False(page.Shows("DeedToast"));
        RewardChest.ResolveNetworkChoices();
        page.Pass(60);
        Assert.Equal(again, page.Shows("DeedToast"));
        page.Pass(240);
        Assert.False(page.Shows("DeedToast"));
    }
}
