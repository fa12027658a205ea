using System.Numerics;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Engine.Tests.Text;

namespace Engine.Tests.Canvas;

public sealed class TextFieldTests : IDisposable
{
    private readonly CanvasRoot root;
    private readonly TextField first, second;

    public TextFieldTests()
    {
        (Clock.FixedFrameSeconds, Screen.Width, Screen.Height) = (.02f, 960, 540);
        root = new SceneObject("Page").Add<CanvasRoot>();
        (first, second) = (Add(300), Add(0));
    }

    public void Dispose() => root.Owner.DestroyNow();

    [Fact]
    public void Letters_go_where_the_cursor_stands()
    {
        first.Enter();
        Type("tower");
        Press(Key.Left, Key.Left);
        Type("X");
        Assert.Equal("towXer", first.Text);
        Press(Key.Backspace, Key.Right);
        Type("s");
        Assert.Equal("towesr", first.Text);
    }

    [Fact]
    public void A_text_field_accepts_no_more_letters_than_its_limit()
    {
        first.Limit = 4;
        first.Enter();
        Type("towers");
        Assert.Equal("towe", first.Text);
        Press(Key.SelectAll);
        Type("gates");
        Assert.Equal("gate", first.Text);
    }

    /// <summary>
    /// Hands press these keys without thinking, since they work in every other program. A player needed four tries to replace an address.
    /// </summary>
    [Theory]
    [InlineData("10.77.0.2", "x10.77.0.2", Key.Home)]
    [InlineData("10.77.0.2", "10.77.0.2x", Key.Home, Key.End, Key.Delete)]
    [InlineData("0.77.0.2", "x0.77.0.2", Key.Home, Key.Delete)]
    [InlineData("10.77.", "10.77.x", Key.LeftControl, Key.Backspace, Key.Backspace)]
    [InlineData("10.77.0.2", "x", Key.SelectAll)]
    [InlineData("", "x", Key.SelectAll, Key.Delete)]
    [InlineData("", "x", Key.SelectAll, Key.Backspace)]
    [InlineData("", "x", Key.SelectAll, Key.Cut)]
    [InlineData("10.77.0.2", "x10.77.0.2", Key.SelectAll, Key.Left)]
    [InlineData("10.77.0.2", "10.77.0.2x", Key.SelectAll, Key.Right)]
    [InlineData("10.77.0.2", "x10.77.0.2", Key.SelectAll, Key.MouseLeft)]
    [InlineData("10.77.0.2", "x", Key.MouseLeft, Key.MouseLeft)]
    public void Keys_and_clicks_do_what_they_do_in_other_programs(string left, string afterLetter, params Key[] keys)
    {
        first.Text = "10.77.0.2";
        first.Enter();
        Game.Step();
        Input.Input.MoveMouse(first.Get<Box>()!.OnScreen().Low + new Vector2(2), default);
        foreach (var key in keys)
        {
            Input.Input.Press(key, true);
            Game.Step();
            Input.Input.Press(key, key == Key.LeftControl);
            Game.Step();
        }
        Input.Input.Press(Key.LeftControl, false);
        Assert.Equal(left, first.Text);
        Type("x");
        Assert.Equal(afterLetter, first.Text);
    }

    [Theory]
    [InlineData(false, "", "hunter2")]
    [InlineData(true, "hunter2", null)]
    public void What_is_cut_goes_to_the_clipboard_unless_it_is_a_password(bool isSecret, string left, string? copied)
    {
        string? clipboard = null;
        Action<string> copy = text => clipboard = text;
        Input.Input.Copied += copy;
        first.IsSecret = isSecret;
        first.Enter();
        Type("hunter2");
        Press(Key.Cut);
        Assert.Null(clipboard);
        Press(Key.SelectAll, Key.Cut);
        Input.Input.Copied -= copy;
        Assert.Equal((left, copied), (first.Text, clipboard));
    }

    [Fact]
    public void Tab_leads_to_the_next_field_and_a_press_beside_it_ends_writing()
    {
        first.Enter();
        Press(Key.Tab);
        Assert.Equal(second, TextField.Active);
        Type("a");
        Assert.Equal(("", "a"), (first.Text, second.Text));
        Input.Input.Touch(1, new(5, 5), true);
        Game.Step();
        Input.Input.Touch(1, new(5, 5), false);
        Game.Step();
        Assert.Null(TextField.Active);
        Assert.False(Input.Input.TakesText);
    }

    [Fact]
    public void Tab_passes_over_fields_that_a_group_forbids()
    {
        Add(-150).Owner.Add<FadeGroup>().Interactable = false;
        second.Enter();
        Press(Key.Tab);
        Assert.Equal(first, TextField.Active);
    }

    [Fact]
    public void A_finger_sets_the_cursor_between_two_letters()
    {
        first.Text = "iiii";
        Game.Step();
        var (low, high) = first.Get<Box>()!.OnScreen();
        Input.Input.Touch(1, low with { Y = (low.Y + high.Y) / 2 }, true);
        Game.Step();
        Input.Input.Touch(1, low, false);
        Type("a");
        Assert.Equal("aiiii", first.Text);
    }

    /// <summary>Where frames last long, the last letters before a click or Tab were written into the next field.</summary>
    [Fact]
    public void Letters_stay_in_their_field_when_all_is_done_within_one_frame()
    {
        first.Enter();
        Game.Step();
        var (_, corner) = first.Get<Box>()!.OnScreen();
        Input.Input.Type("towwr");
        Tap(Key.Left);
        Tap(Key.Backspace);
        Input.Input.Type("e");
        Tap(Key.Tab);
        Input.Input.Type("gate");
        Input.Input.MoveMouse(corner - new Vector2(5, 5), default);
        Tap(Key.MouseLeft);
        Input.Input.Type("s");
        for (var i = 0; i < 8; i++) Game.Step();
        Assert.Equal(("towers", "gate"), (first.Text, second.Text));

        static void Tap(Key key)
        {
            Input.Input.Press(key, true);
            Input.Input.Press(key, false);
        }
    }

    [Fact]
    public void Return_says_that_the_line_is_done()
    {
        var done = 0;
        first.Submitted += () => done++;
        first.Enter();
        Press(Key.Return);
        Assert.Equal(1, done);
    }

    /// <summary>The page counts as new when the answer arrives. If this fails, an impatient player clicks in vain.</summary>
    [Fact]
    public void A_click_on_a_field_counts_as_soon_as_an_answer_has_unlocked_it()
    {
        Game.Step();
        var (low, high) = first.Get<Box>()!.OnScreen();
        Input.Input.MoveMouse((low + high) / 2, default);
        first.Interactable = false;
        Press(Key.MouseLeft);
        NewPage.Open();
        first.Interactable = true;
        Game.Step();
        Press(Key.MouseLeft);
        Assert.Equal(first, TextField.Active);
    }

    private static void Type(string letters)
    {
        Input.Input.Type(letters);
        Game.Step();
    }

    private static void Press(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
        {
            Input.Input.Press(key, true);
            Game.Step();
            Input.Input.Press(key, false);
            Game.Step();
        }
    }

    private TextField Add(float height)
    {
        var plate = new SceneObject("Field", root.Box.Transform).Add<Image>();
        plate.TakesPointers = true;
        plate.Box.Place(new(.5f), new(.5f), new(0, height), new(400, 60));
        var field = plate.Add<TextField>();
        field.Style = new(Fonts.Plain, 30);
        return field;
    }
}
