using System.Numerics;
using Engine;
using Engine.Canvas;
using Engine.Input;
using Roguelike.Hud;
using Roguelike.Run;
using Roguelike.Tests.Network;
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
    [InlineData("village", "Back", Key.MouseLeft, RunState.Title)]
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
            Input.MoveMouse(low + (high - low) * .4f, default);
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

    /// <summary>The pointer comes back wherever it was before the fight, and a touch of the trackpad gave up the run.</summary>
    /// <param name="slide">Pixels by which it still moves at first, since the player was turning the view.</param>
    /// <param name="way">Pixels by which the player moves it.</param>
    /// <param name="map">Whether the map lay over the fight, which shows the pointer as well.</param>
    [Theory]
    [InlineData("Abandon", 0, 0, false, RunState.Paused)]
    [InlineData("Abandon", 20, 0, false, RunState.Paused)]
    [InlineData("Abandon", 0, 0, true, RunState.Paused)]
    [InlineData("Abandon", 0, 20, false, RunState.Title)]
    [InlineData("Resume", 0, 0, false, RunState.Playing)]
    public void A_run_is_given_up_only_once_the_pointer_was_moved(string row, float slide, float way, bool map, RunState next)
    {
        Open("pause");
        var button = Button.All.First(shown => shown.Name == row);
        var (low, high) = button.Get<Box>()!.OnScreen();
        Input.MoveMouse((low + high) / 2, default);
        Game.Step();
        Valley.Run.Resume();
        Valley.Pass(1);
        if (map) Valley.Tap(Key.M);
        Valley.Run.Pause();
        Valley.Pass(5);
        Input.MoveMouse((low + high) / 2 + new Vector2(slide, 0), default);
        Valley.Pass(65);
        Input.MoveMouse((low + high) / 2 + new Vector2(slide + way, 0), default);
        Valley.Pass(10);
        // The row rises only when it can be pressed.
        Assert.Equal(next != RunState.Paused, button.Lifted.Scale.X > 1);
        Valley.Tap(Key.MouseLeft);
        Assert.Equal(next, Valley.Run.State);
    }

    /// <summary>A player who knows the game doesn't read the title and the village again before each run.</summary>
    [Theory]
    [InlineData("end", Key.R, Key.Space, RunState.Playing)]
    [InlineData("end", Key.R, Key.MouseLeft, RunState.Playing)]
    [InlineData("end", Key.Pad0 + 7, GamepadMap.A, RunState.Playing)]
    [InlineData("village", Key.Escape, Key.W, RunState.Playing)]
    [InlineData("title", Key.Tab, Key.Escape, RunState.Title)]
    public void Another_key_counts_as_soon_as_a_known_page_is_seen(string page, Key first, Key second, RunState next)
    {
        Open(page);
        Input.MoveMouse(new(200, 700), default);
        Valley.Pass(70);
        Valley.Tap(first);
        // He may be so quick that the page isn't there yet.
        Valley.Tap(second);
        Valley.Pass(1);
        Valley.Tap(second);
        Assert.Equal(next, Valley.Run.State);
    }

    /// <summary>
    /// The stick leads the hero and the D-pad uses abilities. Players who fell meanwhile had RETURN HOME selected, and the roll's button took
    /// them home before they had read the results.
    /// </summary>
    /// <param name="selected">The button that the page selects by itself, or null.</param>
    [Theory]
    [InlineData("pause", null)]
    [InlineData("end", null)]
    [InlineData("title", null)]
    [InlineData("village", "Build")]
    public void What_is_still_held_from_the_fight_selects_nothing(string page, string? selected)
    {
        foreach (var (axis, way) in (ReadOnlySpan<(string, float)>)[("Ulmar Move Y", 1), ("Ulmar DPad X", -1)])
        {
            Valley.Run.Restart();
            Valley.Pass(2);
            Valley.Run.StartRun();
            Input.SetAxis(axis, way);
            Valley.Pass(5);
            if (page == "pause") Valley.Run.Pause();
            else Valley.Run.TriggerGameOver();
            if (page == "title") Valley.Run.Restart();
            if (page == "village") Valley.Run.ReturnHome();
            Valley.Pass(70);
            Assert.Equal((axis, selected), (axis, Focus.Selected.OrNull()?.Name));
            // Whoever lets go and pushes again means a button.
            Input.SetAxis(axis, 0);
            Valley.Pass(1);
            Input.SetAxis(axis, way);
            Valley.Pass(1);
            Input.SetAxis(axis, 0);
            Valley.Pass(1);
            Assert.NotEqual((axis, selected), (axis, Focus.Selected.OrNull()?.Name));
        }
    }

    /// <summary>He still runs and rolls, and didn't see the button that this selected and pressed.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_stick_that_is_pushed_before_the_page_was_read_selects_nothing(bool onTitle)
    {
        Open("end");
        if (onTitle) Valley.Run.Restart();
        Valley.Pass(3);
        Push();
        Assert.Null(Focus.Selected.OrNull());
        Valley.Pass(70);
        Push();
        Assert.NotNull(Focus.Selected.OrNull());

        static void Push()
        {
            Input.SetAxis("Ulmar Move Y", 1);
            Valley.Pass(1);
            Input.SetAxis("Ulmar Move Y", 0);
            Valley.Pass(1);
        }
    }

    /// <summary>The page of a pause says that Enter resumes. After two steps, which a guest may still want to take, it gave up the run.</summary>
    [Fact]
    public void Enter_resumes_a_run_whatever_steps_were_tried_in_its_pause()
    {
        Open("pause");
        Valley.Pass(40);
        foreach (var key in (ReadOnlySpan<Key>)[Key.W, Key.S, Key.Return]) Valley.Tap(key);
        Assert.Equal(RunState.Playing, Valley.Run.State);
    }

    /// <summary>The fight goes on behind the page, so he still tries to walk and roll. That gave up the run.</summary>
    /// <param name="chosen">Rows down which the D-pad has led before.</param>
    [Theory, InlineData(0), InlineData(1)]
    public void A_guest_who_walks_and_rolls_in_his_pause_stays_in_the_run(int chosen)
    {
        using FarHost host = new();
        Open("pause");
        Valley.Pass(40);
        Push("Ulmar DPad Y", chosen);
        Push("Ulmar Move Y", 2 - chosen);
        Valley.Tap(GamepadMap.A);
        Assert.Equal(RunState.Paused, Valley.Run.State);
        // The page says that the D-pad and A give up the run.
        Push("Ulmar DPad Y", 2);
        Valley.Tap(GamepadMap.A);
        Valley.Pass(1);
        Assert.Equal(RunState.Title, Valley.Run.State);

        static void Push(string axis, int times)
        {
            for (var i = 0; i < 2 * times; i++)
            {
                Input.SetAxis(axis, i % 2 - 1);
                Valley.Pass(1);
            }
        }
    }

    /// <summary>He waited while the scene was being built, and needn't wait again for as long.</summary>
    [Theory]
    [InlineData(8, RunState.Title)]
    [InlineData(13, RunState.Playing)]
    public void The_same_key_counts_once_a_player_can_have_seen_a_slow_page(int frames, RunState next)
    {
        Open("end");
        Valley.Pass(70);
        Input.Press(Key.R, true);
        Game.Step();
        Input.Press(Key.R, false);
        Clock.FixedFrameSeconds = .5f;
        Game.Step();
        Clock.FixedFrameSeconds = 1 / 60f;
        Valley.Pass(frames);
        Valley.Tap(Key.R);
        Assert.Equal(next, Valley.Run.State);
    }

    /// <summary>He would never read why his party is gone.</summary>
    [Fact]
    public void Keys_of_a_fight_begin_no_run_when_the_host_has_left()
    {
        Valley.Run.StartRun();
        Valley.Pass(70);
        Valley.Run.HandleHostLost();
        Valley.Pass(4);
        foreach (var key in (ReadOnlySpan<Key>)[Key.J, Key.Space, Key.W]) Valley.Tap(key);
        Assert.Equal((RunState.Title, "The host has left the game"), (Valley.Run.State, Valley.Run.CoopStatus));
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

    private static (RunState State, int Stones, int Kinsmen, bool Writes) Look() =>
        (Valley.Run.State, MetaSave.Current.Stones, MetaSave.Current.Kinsmen, TextField.Active != null);
}
