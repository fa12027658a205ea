using Engine;
using Engine.Canvas;
using Engine.Input;
using Roguelike.Hud;
using Roguelike.Run;
using Roguelike.Tests.Run;
using Varrow.Interface;

namespace Roguelike.Tests.Hud;

/// <summary>A player who presses twice, though the first press has already led on to another page.</summary>
public sealed class NewPageTests : IDisposable
{
    private readonly Valley valley = new();

    public NewPageTests() => MetaSave.Borrow(new() { Stones = 1000 });

    public void Dispose()
    {
        valley.Dispose();
        MetaSave.Restore();
    }

    /// <param name="button">The button that is selected or lies under the mouse; null for a key that leads on by itself.</param>
    /// <param name="next">What the first press leads to.</param>
    [Theory]
    [InlineData("title", "HomeButton", GamepadMap.A, RunState.Home)]
    [InlineData("village", null, GamepadMap.B, RunState.Title)]
    [InlineData("village", "Back", GamepadMap.A, RunState.Title)]
    [InlineData("village", "Back", Key.Return, RunState.Title)]
    [InlineData("trials", null, GamepadMap.B, RunState.Title)]
    [InlineData("trials", "Back", Key.Return, RunState.Title)]
    [InlineData("trials", "Back", Key.MouseLeft, RunState.Title)]
    [InlineData("pause", null, Key.Q, RunState.Title)]
    [InlineData("pause", "Abandon", GamepadMap.A, RunState.Title)]
    [InlineData("pause", "Abandon", Key.MouseLeft, RunState.Title)]
    [InlineData("end", null, Key.R, RunState.Title)]
    [InlineData("end", null, Key.Pad0 + 7, RunState.Title)]
    [InlineData("end", "HomePlate", GamepadMap.A, RunState.Home)]
    [InlineData("end", "HomePlate", Key.MouseLeft, RunState.Home)]
    public void The_second_of_two_quick_presses_begins_and_buys_nothing(string page, string? button, Key press, RunState next)
    {
        Open(page);
        Valley.Pass(70);
        if (button is not null)
        {
            var chosen = Button.All.First(shown => shown.Name == button);
            var (low, high) = chosen.Get<Box>()!.OnScreen();
            Input.MoveMouse((low + high) / 2, default);
            if (press != Key.MouseLeft) Focus.Selected = chosen;
            Game.Step();
        }
        Valley.Tap(press);
        Valley.Pass(1);
        var before = Look();
        Assert.Equal(next, before.State);
        foreach (var frames in (ReadOnlySpan<int>)[1, 15])
        {
            Valley.Pass(frames);
            Valley.Tap(press);
            Assert.Equal(before, Look());
        }
        // Half a second later the player has seen the page, and means it.
        Valley.Pass(15);
        Valley.Tap(press);
        Assert.NotEqual(before, Look());
    }

    private static void Open(string page)
    {
        switch (page)
        {
            case "village": Valley.Run.OpenHome(); break;
            case "trials": Find.First<RoguelikeHUD>()!.Trials.OpenTrials(true); break;
            case "pause":
                Valley.Run.StartRun();
                Valley.Run.Pause();
                break;
            case "end":
                Valley.Run.StartRun();
                Valley.Run.TriggerGameOver();
                break;
        }
    }

    private static (RunState State, int Stones, int Kinsmen) Look() => (Valley.Run.State, MetaSave.Current.Stones, MetaSave.Current.Kinsmen);
}
