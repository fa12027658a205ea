using System.Numerics;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Run;
using Roguelike.Tests.Run;
using Varrow.Interface;

namespace Roguelike.Tests.Hud;

public sealed class TitlePanelTests
{
    /// <summary>The title once faded in over a view from behind the hero, which then swung to its place.</summary>
    [Fact]
    public void The_first_picture_is_the_whole_title_from_its_own_place()
    {
        using Valley valley = new();
        var (title, view) = (Find.First<RoguelikeHUD>()!.PanelFor(RunState.Title), Find.First<ThirdPersonCamera>()!.Transform);
        var (alpha, eye, look) = (title.Get<FadeGroup>()!.Alpha, view.Position, view.Forward);
        Valley.Pass(60);
        Assert.Equal((1, 0, 0), (alpha, Vector3.Distance(eye, view.Position), Vector3.Distance(look, view.Forward)));
    }

    /// <summary>After a fall, the view once flew from the arena to the village, through fog, trees and walls.</summary>
    [Fact]
    public void The_way_home_begins_in_the_village_and_ends_at_the_title()
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        Valley.Run.TriggerGameOver();
        Valley.Run.ReturnHome();
        Valley.Pass(2);
        var (village, view) = (AulDiorama.Find()!, Find.First<ThirdPersonCamera>()!.Transform);
        Assert.InRange(Vector3.Distance(view.Position, village.Views[0].Position), 0, 10);
        Valley.Run.CloseHome();
        Valley.Pass(1);
        var (eye, look) = (view.Position, view.Forward);
        Valley.Pass(60);
        Assert.Equal((0, 0), (Vector3.Distance(eye, view.Position), Vector3.Distance(look, view.Forward)));
    }

    /// <summary>After another page, or when a phone was turned, the title was shown from the old place, and the view then swung aside.</summary>
    [Fact]
    public void The_title_is_shown_from_its_own_place_after_other_pages_and_shapes_of_the_screen()
    {
        using Valley valley = new();
        var view = Find.First<ThirdPersonCamera>()!.Transform;
        var trials = Find.First<RoguelikeHUD>()!.Trials;
        ComeBack();
        Screen.Resize(1080, 1920);
        AssertStands();
        ComeBack();

        void ComeBack()
        {
            trials.OpenPvp();
            Valley.Pass(60);
            trials.OpenTrials(false);
            AssertStands();
        }

        void AssertStands()
        {
            Valley.Pass(1);
            var (eye, look) = (view.Position, view.Forward);
            Valley.Pass(60);
            Assert.Equal((0, 0), (Vector3.Distance(eye, view.Position), Vector3.Distance(look, view.Forward)));
        }
    }

    [Fact]
    public void Keys_that_write_an_address_do_nothing_else()
    {
        using Page page = new();
        page.Pass(40);
        var field = page.Hud.Owner.GetInChildren<TextField>()!;
        field.Enter();
        Input.Type("L");
        page.Tap(Key.L);
        Assert.Equal(("L", UiLanguage.English), (page.Run.JoinAddress, UiLocalization.Language));
        page.Tap(Key.Escape);
        Assert.Equal((RunState.Title, true), (page.Run.State, TextField.Active == null));
        // A pad's first press leaves the field, and the second one counts on the page.
        field.Enter();
        page.Tap(GamepadMap.X);
        Assert.Equal((RunState.Title, true), (page.Run.State, TextField.Active == null));
        page.Tap(GamepadMap.X);
        Assert.Equal(RunState.Playing, page.Run.State);
        // The address outlives the page.
        page.Run.JoinAddress = "";
    }

    /// <summary>
    /// Only the button that presses the selected control is taken by it. Any other begins the run, or a player who has chosen a class
    /// with a pad couldn't.
    /// </summary>
    [Fact]
    public void A_gamepad_can_start_a_run_after_selecting_a_control_on_the_title()
    {
        using Page page = new();
        page.Pass(40);
        Input.SetAxis("Ulmar DPad X", 1);
        page.Pass(1);
        Input.SetAxis("Ulmar DPad X", 0);
        page.Pass(1);
        Assert.Equal(("HomeButton", true, false), (Focus.Selected.OrNull()?.Name, page.Shows("Pad"), page.Shows("Keys")));
        Focus.Selected = page.Hud.Owner.GetAllInChildren<Button>().First(static button => button.Name == "Next");
        page.Tap(Key.Pad0);
        Assert.Equal(RunState.Title, page.Run.State);
        page.Tap(Key.Pad0 + 7);
        Assert.Equal(RunState.Playing, page.Run.State);
    }

    /// <summary>A click on an arrow with the right button, to step back, once began the run with whatever class was shown.</summary>
    [Theory]
    [InlineData(Key.MouseRight, true, RunState.Title)]
    [InlineData(Key.MouseMiddle, true, RunState.Title)]
    [InlineData(Key.MouseRight, false, RunState.Playing)]
    [InlineData(Key.Space, true, RunState.Playing)]
    public void Only_a_click_beside_all_controls_begins_a_run(Key press, bool isOverControl, RunState next)
    {
        using Page page = new();
        var (low, high) = page.Hud.Owner.GetAllInChildren<Button>().First(static button => button.Name == "Next").Get<Box>()!.OnScreen();
        Input.MoveMouse(isOverControl ? (low + high) / 2 : new(20, 700), default);
        page.Pass(40);
        page.Tap(press);
        Assert.Equal(next, page.Run.State);
    }

    [Fact]
    public void The_button_that_begins_a_trial_doesnt_make_the_hero_roll()
    {
        using Page page = new();
        var rolls = 0;
        page.Hero.CommandSource = new KeyboardCommandSource();
        page.Hero.OnDodge += () => rolls++;
        page.Hud.Trials.OpenTrials(true);
        page.Pass(40);
        Focus.Selected = page.Hud.Owner.GetAllInChildren<Button>().First(static button => button.Name == "Start");
        page.Tap(GamepadMap.A);
        Assert.Equal((RunState.Playing, 0), (page.Run.State, rolls));
        page.Tap(GamepadMap.A);
        Assert.Equal(1, rolls);
    }
}
