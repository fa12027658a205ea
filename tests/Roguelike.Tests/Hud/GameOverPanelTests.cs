using Engine;
using Engine.Canvas;
using Engine.Input;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Network;
using Roguelike.Scenes;
using Varrow.Interface;

namespace Roguelike.Tests.Hud;

public sealed class GameOverPanelTests
{
    /// <summary>The name of the boss who had slain the hero looked out above the page.</summary>
    [Fact]
    public void The_results_of_a_run_stand_alone_without_the_names_of_bosses()
    {
        using Page page = new();
        page.Run.StartRun();
        var boss = Stage.Giant(new(0, 0, 9)).Owner;
        WoundBar.MakeBossBar(boss, UltimateBoss.Sarmak);
        var bar = boss.GetInChildren<WoundBar>()!.Transform.Child("Bar")!.Owner;
        page.Pass(2);
        Assert.True(bar.Active);
        page.Run.TriggerGameOver();
        page.Pass(90);
        Assert.False(bar.Active);
    }

    /// <summary>A player without keyboard and mouse must reach the settings, and the way home after the end.</summary>
    [Fact]
    public void A_pad_finds_the_controls_of_pause_and_end()
    {
        using Page page = new();
        page.Run.StartRun();
        page.Run.Pause();
        Assert.Equal("Resume", Pushed());
        // The map's button lies there, behind the page.
        Assert.Equal("Resume", Pushed(-1));
        page.Run.Resume();
        page.Run.TriggerGameOver();
        Assert.Equal("HomePlate", Pushed());

        string? Pushed(float direction = 1)
        {
            Input.SetAxis("Ulmar DPad X", direction);
            page.Pass(1);
            Input.SetAxis("Ulmar DPad X", 0);
            page.Pass(1);
            return Focus.Selected.OrNull()?.Name;
        }
    }

    [Fact]
    public void The_last_page_of_a_match_names_the_gamepads_button()
    {
        using Page page = new();
        RoguelikeNetworkManager.Ready.Port = FreePort.Next();
        page.Run.StartPvp(host: true);
        page.Run.TriggerGameOver();
        page.Pass(1);
        Assert.Equal("PRESS R FOR THE TITLE", page.Text("Restart"));
        page.Tap(GamepadMap.LB);
        Assert.Equal("START — TO THE TITLE", page.Text("Restart"));
        RoguelikeNetworkManager.StopSession();
    }
}
