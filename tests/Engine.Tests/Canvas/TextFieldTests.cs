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
