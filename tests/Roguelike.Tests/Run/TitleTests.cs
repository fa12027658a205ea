using Engine;
using Engine.Graphics;
using Engine.Input;
using Roguelike.Run;

namespace Roguelike.Tests.Run;

public sealed class TitleTests
{
    /// <summary>Whoever leaves for another window or chooses a hero hasn't begun yet.</summary>
    [Theory]
    [InlineData(Key.LeftAlt, false)]
    [InlineData(Key.LeftShift, false)]
    [InlineData(Key.Escape, false)]
    [InlineData(Key.Down, false)]
    [InlineData(Key.Space, true)]
    [InlineData(Key.MouseLeft, true)]
    public void Only_a_key_that_means_it_starts_a_run(Key key, bool starts)
    {
        using Valley valley = new();
        Valley.Tap(key);
        Assert.Equal(starts ? RunState.Playing : RunState.Title, Valley.Run.State);
    }

    [Fact]
    public void Enter_presses_the_control_that_arrows_have_chosen()
    {
        using Valley valley = new();
        Valley.Tap(Key.Down);
        Valley.Tap(Key.Return);
        Assert.Equal(RunState.Home, Valley.Run.State);
    }

    [Fact]
    public void Who_goes_to_another_window_finds_the_fight_where_he_left_it()
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        Screen.HasFocus = false;
        Game.Step();
        Screen.HasFocus = true;
        Game.Step();
        Assert.Equal((RunState.Paused, 0), (Valley.Run.State, Clock.Scale));
        Valley.Run.Resume();
        Game.Step();
        Assert.Equal(RunState.Playing, Valley.Run.State);
    }
}
