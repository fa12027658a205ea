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
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Battlefield.Tests.Hud;

// What a player reads while he plays.
public sealed partial class PointerTests
{
    /// <summary>If this fails, a beginner who presses a trade first doesn't learn why nobody sets out.</summary>
    [Fact]
    public void A_player_is_told_to_choose_a_place_until_he_does()
    {
        var hud = Find.First<BattleInterface>()!.Hud!;
        Pass(2);
        Tap(hud.Recruits.Roles[0].Press);
        Assert.Equal("Choose a tower or camp you can send them to", hud.CurrentNotice);
        controller.SelectEntity(Find.First<Tower>()!.Get<EntitySelectionTarget>());
        Assert.Equal("", hud.CurrentNotice);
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
        Frames.Until(() => hud.Narration.Box.Owner.Active);
        Judge();
        // The page must also fit when it comes back after another place was chosen.
        hud.Narration.Close.Click();
        hand.SelectEntity(hand.LocalVillage!.Get<EntitySelectionTarget>());
        hand.ClearSelection();
        hud.Help.Click();
        Judge();

        SceneObject reward = new("Reward");
        reward.Transform.Position = eye.ViewFocusPosition + new Vector3(-500, 0, 60);
        Find.First<OffscreenAttentionIndicator>()!.Show(reward.Transform, AttentionIndicatorStyle.Loot);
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

    /// <summary>The view moves to loot that keys open. The page then lay on the tower to which the player was sending people.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(960, 600)]
    public void The_narrator_makes_room_for_the_chosen_tower_when_keys_open_loot_beside_it(int width, int height)
    {
        Screen.Resize(width, height);
        Find.First<OpeningView>()!.Destroy();
        Pass(2);
        Tap(Key.Tab);
        var chosen = controller.SelectedEntity!;
        var tower = chosen.Transform.Position;
        SceneObject loot = new("Loot");
        loot.Transform.Position = view.FocusFor(tower, new(.36f, .45f));
        loot.Add<LootDrop>();
        var battle = Find.First<BattleInterface>()!;
        Frames.Until(() => battle.Hud!.Narration.Box.Owner.Active);
        Tap(Key.Tab);
        Assert.Equal((true, chosen), (battle.IsAsking, controller.SelectedEntity));
        Pass(40);
        Tap(Key.Right);
        Tap(Key.Return);
        Assert.False(battle.IsAsking);
        Pass(3);
        Assert.True(battle.Hud!.Narration.Box.Owner.Active);
        var at = view.Camera.WorldToScreen(tower);
        foreach (var aside in (ReadOnlySpan<float>)[-50, 50]) Assert.False(PointerEvents.IsOver(new(at.X + aside, at.Y)));
    }

    [Fact]
    public void The_gem_that_announces_news_belongs_to_the_help_button()
    {
        var hud = Find.First<BattleInterface>()!.Hud!;
        hud.ShowHelp(isAvailable: true, hasNews: true, isUrgent: false);
        List<Graphic> found = [];
        PointerEvents.Find(hud.Help.Owner.GetAllInChildren<Box>().Single(static box => box.Name == "gem").OnScreen().High - Vector2.One, found);
        Assert.Same(hud.Help, PointerEvents.TargetOf(found[0]));
    }
}
