using Battlefield.Campaign;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Battlefield.Tests.Hud;

// The speed of the game, and what stops it.
public sealed partial class PointerTests
{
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

    [Theory]
    [InlineData(true, "Victory!", "Play again", "Tutorial")]
    [InlineData(false, "Game Over", "Upgrades", "VarrowUpgrades")]
    [InlineData(false, "Game Over", "Main menu", CampaignScenes.MainMenu)]
    public void The_last_page_tells_how_the_battle_went_and_leads_on(bool won, string title, string way, string scene)
    {
        CampaignScenes.Register();
        controller.BattleWaves!.EndGame(won);
        Pass(60);
        Assert.Contains(Find.All<Label>(), label => label.Name == "Title" && label.Text == title);
        Find.First<BattleInterface>()!.Hud!.Page.Owner.GetAllInChildren<Button>().Last(button => button.Name == way).Click();
        Pass(3);
        Assert.Equal((scene, false), (Game.Scene.Name, Game.Scene.First<BattleWaves>() is { HasEnded: true }));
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
}
