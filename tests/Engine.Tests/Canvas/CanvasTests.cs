using System.Numerics;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;

namespace Engine.Tests.Canvas;

public sealed class CanvasTests : IDisposable
{
    private readonly CanvasRoot root;

    public CanvasTests()
    {
        (Clock.FixedFrameSeconds, Screen.Width, Screen.Height) = (.02f, 960, 540);
        root = new SceneObject("Page").Add<CanvasRoot>();
    }

    public void Dispose() => root.Owner.DestroyNow();

    /// <summary>The page has 1920 by 1080 units, so a unit is half a pixel on this screen.</summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 10, 20, 5, 10, 55, 60)]
    [InlineData(1, 1, 1, 1, -10, -20, 905, 480, 955, 530)]
    [InlineData(.5f, .5f, .5f, .5f, 0, 0, 455, 245, 505, 295)]
    public void Boxes_stand_at_their_anchors(
        float anchorX, float anchorY, float pivotX, float pivotY, float x, float y, float left, float low, float right, float high)
    {
        var box = Add<Image>(root.Box).Box.Place(new(anchorX, anchorY), new(pivotX, pivotY), new(x, y), new(100));
        Assert.Equal((new Vector2(left, low), new Vector2(right, high)), box.OnScreen());
    }

    [Fact]
    public void Stretched_boxes_follow_their_parent_and_its_scale()
    {
        var outer = Add<Image>(root.Box).Box.Place(new(.5f), new(.5f), default, new(400, 200));
        var inner = Add<Image>(outer).Box.Fill(new(10, 20), new(30, 40));
        Assert.Equal(new(360, 140), inner.Size);
        outer.Scale = new(.5f);
        outer.ExtraSize = new(800, 200);
        Assert.Equal((new Vector2(382.5f, 250), new Vector2(572.5f, 285)), inner.OnScreen());
    }

    [Fact]
    public void A_press_reaches_the_topmost_button_and_ends_where_it_began()
    {
        var (below, above) = (Tappable("Below", 200), Tappable("Above", 100));
        Assert.True(PointerEvents.IsOver(new(480, 270)));
        Assert.False(PointerEvents.IsOver(new(20, 20)));
        Click(new(480, 270), new(480, 270));
        Assert.Equal((0, 1), (below.Count, above.Count));
        Click(new(480, 270), new(20, 20));
        Assert.Equal((0, 1), (below.Count, above.Count));
        above.Button.Owner.Add<FadeGroup>().BlocksPointers = false;
        Click(new(480, 270), new(480, 270));
        Assert.Equal((1, 1), (below.Count, above.Count));
        below.Button.Interactable = false;
        Click(new(480, 270), new(480, 270));
        Assert.Equal(1, below.Count);
    }

    [Fact]
    public void An_error_in_the_answer_to_a_click_doesnt_end_the_game()
    {
        var tapped = Tappable("Faulty", 100);
        tapped.Button.Clicked += static () => throw new InvalidOperationException("This mistake belongs to a test.");
        Click(new(480, 270), new(480, 270));
        Click(new(480, 270), new(480, 270));
        Assert.Equal(2, tapped.Count);
    }

    [Fact]
    public void A_part_that_juts_out_of_a_button_belongs_to_it()
    {
        var plate = Tappable("Plate", 100);
        var part = Add<Image>(plate.Button.Get<Box>()!);
        part.TakesPointers = true;
        part.Box.Place(Vector2.One, new(.5f), default, new(40));
        Click(new(510, 300), new(510, 300));
        Assert.Equal(1, plate.Count);
    }

    /// <summary>The buttons are 30 pixels wide and 60 apart, on a screen where a thumb needs 49.</summary>
    [Theory]
    [InlineData(502, true, "left")]
    [InlineData(518, true, "right")]
    [InlineData(570, true, "")]
    [InlineData(502, false, "")]
    public void A_finger_hits_the_small_button_that_it_came_down_beside(float x, bool isFinger, string wanted)
    {
        List<string> clicked = [];
        foreach (var (name, at) in (ReadOnlySpan<(string, float)>)[("left", 0), ("right", 120)])
        {
            var button = Tappable(name, 60).Button;
            button.Get<Box>()!.Position = new(at, 0);
            button.Clicked += () => clicked.Add(name);
        }
        if (isFinger)
        {
            Input.Input.Touch(1, new(x, 270), down: true);
            Game.Step();
            Input.Input.Touch(1, new(x, 270), down: false);
            Game.Step();
        }
        else Click(new(x, 270), new(x, 270));
        Assert.Equal(wanted, string.Join(' ', clicked));
    }

    [Theory]
    [InlineData(2340, 1080)]
    [InlineData(1080, 2340)]
    public void A_thumb_may_roll_as_far_however_the_phone_is_held(int width, int height)
    {
        (Screen.Width, Screen.Height) = (width, height);
        Assert.False(TouchSizes.HasStrayed(new(1, new(24, 0), Pressed: false), default));
        Assert.True(TouchSizes.HasStrayed(new(1, new(28, 0), Pressed: false), default));
        Assert.True(TouchSizes.HasStrayed(new(Pointer.Mouse, new(14, 0), Pressed: false), default));
    }

    /// <summary>On a slow machine several clicks share a frame, and at its end the mouse is already somewhere else.</summary>
    [Fact]
    public void Every_click_counts_where_it_was_made_however_many_share_a_frame()
    {
        List<string> clicked = [];
        foreach (var (name, x) in (ReadOnlySpan<(string, float)>)[("archer", -300), ("sword", 300)])
        {
            var button = Tappable(name, 100).Button;
            button.Get<Box>()!.Position = new(x, 0);
            button.Clicked += () => clicked.Add(name);
        }
        foreach (var x in (ReadOnlySpan<float>)[330, 630, 630, 480, 330])
        {
            Input.Input.MoveMouse(new(x, 270), default);
            Input.Input.Press(Key.MouseLeft, true);
            if (x == 330) Game.Step();
            Input.Input.Press(Key.MouseLeft, false);
        }
        Input.Input.MoveMouse(new(20, 20), default);
        for (var i = 0; i < 10; i++) Game.Step();
        Assert.Equal(["archer", "sword", "sword", "archer"], clicked);
        Assert.Equal(new(20, 20), Input.Input.MousePosition);
        Assert.All(Button.All, static button => Assert.False(button.IsHeld));
    }

    /// <summary>The same click would otherwise also hit the world behind the page.</summary>
    [Fact]
    public void A_click_that_closes_a_page_does_not_reach_the_world_behind_it()
    {
        var plate = Tappable("Close", 100).Button;
        plate.Clicked += () => plate.Owner.SetActive(false);
        Input.Input.MoveMouse(new(480, 270), default);
        Input.Input.Press(Key.MouseLeft, true);
        Input.Input.Press(Key.MouseLeft, false);
        Game.Step();
        Assert.Equal((false, true), (PointerEvents.IsOver(new(480, 270)), PointerEvents.HasCaught(Input.Input.Pointers[0])));
    }

    [Fact]
    public void A_press_that_is_lost_taken_back_or_made_by_a_captured_mouse_is_no_click()
    {
        var plate = Tappable("Plate", 200);
        Input.Input.MoveMouse(new(480, 270), default);
        Press(true);
        Assert.True(plate.Button.IsHeld);
        Input.Input.ReleaseAll();
        Game.Step();
        Press(true);
        plate.Button.CancelPress();
        Press(false);
        Cursor.Locked = true;
        Press(true);
        Assert.False(plate.Button.IsHeld);
        Press(false);
        Cursor.Locked = false;
        Assert.Equal(0, plate.Count);
        Press(true);
        Press(false);
        Assert.Equal(1, plate.Count);

        static void Press(bool down)
        {
            Input.Input.Press(Key.MouseLeft, down);
            Game.Step();
        }
    }

    [Fact]
    public void All_that_lies_under_a_point_can_be_asked_for_the_topmost_first()
    {
        var (below, above) = (Tappable("Below", 200), Tappable("Above", 100));
        List<Graphic> found = [];
        PointerEvents.Find(new(480, 270), found);
        Assert.Equal([above.Button, below.Button], found.Select(PointerEvents.TargetOf));
    }

    /// <summary>The button covers 30 pixels from 465 on, less while it is pressed, and more under the mouse.</summary>
    [Theory]
    [InlineData(464)]
    [InlineData(466)]
    [InlineData(494)]
    public void A_click_counts_at_the_very_edge_of_a_button(float x)
    {
        var plate = Tappable("Plate", 60);
        Input.Input.MoveMouse(new(480, 270), default);
        Pass();
        Input.Input.MoveMouse(new(x, 270), default);
        Pass();
        Input.Input.Press(Key.MouseLeft, true);
        Pass();
        Input.Input.Press(Key.MouseLeft, false);
        Pass();
        Assert.Equal(1, plate.Count);

        static void Pass()
        {
            for (var i = 0; i < 20; i++) Game.Step();
        }
    }

    [Fact]
    public void Usable_buttons_grow_under_the_mouse()
    {
        var (open, shut) = (Tappable("Open", 60).Button, Tappable("Shut", 60).Button);
        (open.Get<Box>()!.Position, shut.Get<Box>()!.Position, shut.Interactable) = (new(200, 0), new(-200, 0), false);
        Assert.Equal((true, 1), (ScaleAt(580, open) > 1, ScaleAt(20, open)));
        Assert.Equal(1, ScaleAt(380, shut));
        open.Get<Box>()!.Scale = new(1.5f);
        Assert.Equal((true, 1.5f), (ScaleAt(580, open) > 1.5f, ScaleAt(20, open)));

        static float ScaleAt(float x, Button button)
        {
            Input.Input.MoveMouse(new(x, 270), default);
            for (var i = 0; i < 20; i++) Game.Step();
            return button.Get<Box>()!.Scale.X;
        }
    }

    [Fact]
    public void The_focus_goes_to_the_nearest_neighbour_that_way()
    {
        var (middle, right, far) = (Tappable("Middle", 50), Tappable("Right", 50), Tappable("Far", 50));
        right.Button.Get<Box>()!.Position = new(200, 20);
        far.Button.Get<Box>()!.Position = new(600, 0);
        Focus.Selected = middle.Button;
        Focus.Move(Vector2.UnitX);
        Assert.Equal(right.Button, Focus.Selected);
        Focus.Submit();
        Assert.Equal(1, right.Count);
        Focus.Move(Vector2.UnitY);
        Assert.Equal(right.Button, Focus.Selected);
        // One that stands a little higher, far away in the same row, isn't above.
        Focus.Selected = far.Button;
        Focus.Move(Vector2.UnitY);
        Assert.Equal(far.Button, Focus.Selected);
    }

    /// <summary>A stick takes some frames to its end, and a page selects its first control as soon as it moves.</summary>
    [Fact]
    public void The_push_that_selects_a_control_does_not_lead_away_from_it()
    {
        var (first, second) = (Tappable("First", 50).Button, Tappable("Second", 50).Button);
        second.Get<Box>()!.Position = new(200, 0);
        Push(.3f);
        Focus.Selected = first;
        foreach (var deflection in (ReadOnlySpan<float>)[.3f, .45f, 1, 1]) Push(deflection);
        Assert.Equal(first, Focus.Selected);
        foreach (var deflection in (ReadOnlySpan<float>)[.2f, 1]) Push(deflection);
        Assert.Equal(second, Focus.Selected);
        Push(0);

        static void Push(float deflection)
        {
            Input.Input.SetAxis("Ulmar Move X", deflection);
            Game.Step();
        }
    }

    /// <summary>Otherwise the next press would use something that the player didn't mean, such as a boost for all his gold.</summary>
    [Theory]
    [InlineData(200, 60, true)]
    [InlineData(160, 60, false)] // above the end of a wide one
    [InlineData(300, 330, false)] // in a far corner
    public void The_focus_only_goes_aside_to_what_lies_there(float x, float y, bool isBeside)
    {
        var (from, other) = (Tappable("From", 50).Button, Tappable("Other", 50).Button);
        from.Get<Box>()!.Place(new(.5f), new(.5f), default, new(300, 50));
        other.Get<Box>()!.Position = new(x, y);
        Focus.Selected = from;
        Focus.Move(Vector2.UnitX);
        Assert.Equal(isBeside ? other : from, Focus.Selected);
        Focus.Selected = from;
        Focus.Move(Vector2.UnitY);
        Assert.Equal(other, Focus.Selected);
    }

    [Fact]
    public void The_focus_enters_a_list_where_it_can_be_seen()
    {
        var (outside, entry) = (Tappable("Outside", 50).Button, Tappable("Entry", 50).Button);
        var view = Add<ScrollView>(root.Box);
        view.Get<Box>()!.Place(new(.5f), new(.5f), new(0, -100), new(200, 50));
        entry.Transform.SetParent(view.Transform, keepWorldPlace: false);
        entry.Get<Box>()!.Position = new(200, 0);
        // The second place is right above the hidden entry.
        foreach (var x in (ReadOnlySpan<float>)[0, 200])
        {
            outside.Get<Box>()!.Position = new(x, 0);
            Focus.Selected = outside;
            Focus.Move(-Vector2.UnitY);
            Assert.Equal(outside, Focus.Selected);
        }
        outside.Get<Box>()!.Position = default;
        entry.Get<Box>()!.Position = new(90, 0);
        Focus.Move(-Vector2.UnitY);
        Assert.Equal(entry, Focus.Selected);
    }

    /// <summary>Down from Varrow's button for a new challenge, the focus went past all open ones to the last.</summary>
    [Fact]
    public void The_focus_enters_a_list_at_the_nearest_entry_though_all_lie_aside()
    {
        var outside = Tappable("Outside", 50).Button;
        var view = Add<ScrollView>(root.Box);
        view.Get<Box>()!.Place(new(.5f), new(.5f), new(200, 0), new(500, 300));
        var entries = Array.ConvertAll([100f, 0, -100], height =>
        {
            var entry = Tappable("Entry", 50).Button;
            entry.Transform.SetParent(view.Transform, keepWorldPlace: false);
            entry.Get<Box>()!.Position = new(200, height);
            return entry;
        });
        foreach (var (height, way, expected) in (ReadOnlySpan<(float, Vector2, Button)>)
            [(200, -Vector2.UnitY, entries[0]), (-200, Vector2.UnitY, entries[^1])])
        {
            outside.Get<Box>()!.Position = new(0, height);
            Focus.Selected = outside;
            Focus.Move(way);
            Assert.Equal(expected, Focus.Selected);
        }
    }

    /// <summary>The entry is scrolled to the left of its list, under a button between that and the one with the focus.</summary>
    [Fact]
    public void The_focus_goes_past_no_button_to_a_scrolled_entry_under_it()
    {
        var (from, between, entry) = (Tappable("From", 50).Button, Tappable("Between", 50).Button, Tappable("Entry", 50).Button);
        between.Get<Box>()!.Position = new(200, 0);
        var view = Add<ScrollView>(root.Box);
        view.Get<Box>()!.Place(new(.5f), new(.5f), new(500, 0), new(200, 50));
        entry.Transform.SetParent(view.Transform, keepWorldPlace: false);
        entry.Get<Box>()!.Position = new(-400, 0);
        Focus.Selected = from;
        Focus.Move(Vector2.UnitX);
        Assert.Equal(between, Focus.Selected);
        Focus.Move(-Vector2.UnitX);
        Assert.Equal(from, Focus.Selected);
    }

    /// <summary>The list hides 300 units, and a unit is half a pixel.</summary>
    [Fact]
    public void A_scroll_view_follows_wheel_and_finger_and_stops_at_both_ends()
    {
        var view = Add<ScrollView>(root.Box);
        view.Get<Box>()!.Place(new(.5f), new(.5f), default, new(200));
        var list = Add<Image>(view.Get<Box>()!);
        list.TakesPointers = true;
        view.Content = list.Box.Place(new(.5f, 1), new(.5f, 1), default, new(200, 500));
        var entry = Tappable("Entry", 100);
        entry.Button.Transform.SetParent(list.Transform, keepWorldPlace: false);

        Input.Input.MoveMouse(new(480, 270), default);
        Input.Input.TurnWheel(-3);
        Game.Step();
        Assert.Equal(120, list.Box.Position.Y, .01f);
        Input.Input.TurnWheel(20);
        Game.Step();
        Assert.Equal((0, 1), (list.Box.Position.Y, view.Position));

        // A press that moves the list doesn't click.
        view.Position = .5f;
        Input.Input.Press(Key.MouseLeft, true);
        Game.Step();
        Input.Input.MoveMouse(new(480, 300), new(0, 30));
        Game.Step();
        Assert.Equal(210, list.Box.Position.Y, .01f);
        Input.Input.Press(Key.MouseLeft, false);
        Game.Step();
        Assert.Equal(0, entry.Count);
    }

    /// <summary>A notch of the wheel brings the next card of a row, so a swipe of a few millimetres up or down leads to its end.</summary>
    [Fact]
    public void A_row_follows_two_fingers_that_move_sideways_on_a_touchpad()
    {
        var view = Add<ScrollView>(root.Box);
        view.Get<Box>()!.Place(new(.5f), new(.5f), default, new(200));
        var row = Add<Image>(view.Get<Box>()!).Box.Place(new(0, .5f), new(0, .5f), default, new(900, 200));
        (view.Content, view.IsHorizontal, view.WheelStep) = (row, true, 300);
        Input.Input.MoveMouse(new(480, 270), default);
        Input.Input.TurnWheel(-.4f, sideways: 5);
        Game.Step();
        Assert.Equal(-200, row.Position.X, .01f);
    }

    [Fact]
    public void A_row_follows_the_finger_aside_and_can_be_pressed_wherever_it_shows()
    {
        var view = Add<ScrollView>(root.Box);
        view.Get<Box>()!.Place(new(.5f), new(.5f), default, new(200));
        var row = Add<Image>(view.Get<Box>()!);
        row.TakesPointers = true;
        (view.Content, view.IsHorizontal) = (row.Box.Place(new(0, .5f), new(0, .5f), default, new(500, 200)), true);
        Assert.False(PointerEvents.IsOver(new(550, 270)));
        view.Get<ClipBox>()!.Beyond = new(0, 0, 100, 0);
        Assert.True(PointerEvents.IsOver(new(550, 270)));
        Assert.False(PointerEvents.IsOver(new(590, 270)));

        Pull(-30);
        Assert.Equal(-60, row.Box.Position.X, .01f);
        Pull(-500);
        Assert.Equal((-300, 0), (row.Box.Position.X, view.Position));
        Pull(500);
        Assert.Equal((0, 1), (row.Box.Position.X, view.Position));

        static void Pull(float pixels)
        {
            Input.Input.MoveMouse(new(480, 270), default);
            Input.Input.Press(Key.MouseLeft, true);
            Game.Step();
            Input.Input.MoveMouse(new(480 + pixels, 270), new(pixels, 0));
            Game.Step();
            Input.Input.Press(Key.MouseLeft, false);
            Game.Step();
        }
    }

    [Fact]
    public void A_button_shows_its_state()
    {
        Sprite pressed = new(Texture.White), disabled = new(Texture.White);
        var button = Tappable("Plate", 100).Button;
        var plate = button.Get<Image>()!;
        (button.Target, button.PressedSprite, button.DisabledSprite) = (plate, pressed, disabled);
        Input.Input.MoveMouse(new(480, 270), default);
        Input.Input.Press(Key.MouseLeft, true);
        Game.Step();
        Assert.Same(pressed, plate.TemporarySprite);
        Input.Input.Press(Key.MouseLeft, false);
        Game.Step();
        Assert.Null(plate.TemporarySprite);
        button.Interactable = false;
        Assert.Same(disabled, plate.TemporarySprite);
    }

    /// <summary>A bar of health empties towards the left, and the shadow over a resting ability is swept away as by a clock's hand.</summary>
    [Theory]
    [InlineData(ImageFill.Whole, 1, 480, 270)]
    [InlineData(ImageFill.FromLeft, .25f, 461.25f, 270)]
    [InlineData(ImageFill.WithTheClock, .25f, 492.5f, 282.5f)]
    [InlineData(ImageFill.AgainstTheClock, .25f, 467.5f, 282.5f)]
    public void An_image_can_show_a_quarter_of_itself(ImageFill fill, float share, float x, float y)
    {
        var image = Add<Image>(root.Box);
        image.Box.Place(new(.5f), new(.5f), default, new(100));
        (image.Sprite, image.Fill, image.Amount) = (new(Texture.White), fill, .25f);
        Game.Step();
        var (area, moment) = (0f, Vector2.Zero);
        var indices = CanvasBatch.Overlay.Indices;
        for (var i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = (Corner(indices[i]), Corner(indices[i + 1]), Corner(indices[i + 2]));
            var size = MathF.Abs((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X)) / 2;
            (area, moment) = (area + size, moment + size * (a + b + c) / 3);
        }
        Assert.Equal(share * 50 * 50, area, 1f);
        Assert.InRange(Vector2.Distance(new(x, y), moment / area), 0, .1f);

        static Vector2 Corner(int index) => CanvasBatch.Overlay.Vertices[index].Place;
    }

    [Fact]
    public void Groups_fade_all_that_is_below_them()
    {
        var outer = Add<Image>(root.Box);
        var inner = Add<Image>(outer.Box);
        foreach (var image in (Image[])[outer, inner])
        {
            image.Box.Place(new(.5f), new(.5f), default, new(100));
            image.Add<FadeGroup>().Alpha = .5f;
        }
        Game.Step();
        Assert.Equal([128u, 64u], CanvasBatch.Overlay.Vertices.ToArray().Select(static corner => corner.Colour >> 24).Distinct());
    }

    /// <summary>A unit is one pixel here.</summary>
    [Fact]
    public void Equal_lines_are_equally_thick_wherever_they_stand()
    {
        (Screen.Width, Screen.Height) = (1920, 1080);
        for (var i = 0; i < 8; i++) Add<Image>(root.Box).Box.Place(default, default, new(0, 10 * i + i / 8f), new(100, 1.5f));
        Game.Step();
        var corners = CanvasBatch.Overlay.Vertices;
        for (var i = 0; i < 8; i++)
        {
            var (low, high) = (corners[4 * i].Place.Y, corners[4 * i + 2].Place.Y);
            Assert.Equal(2, high - low, .001f);
            Assert.Equal(MathF.Round(low), low, .001f);
            Assert.InRange(low, 10 * i - 1, 10 * i + 1);
        }
    }

    /// <summary>A page that doesn't change costs nothing to prepare.</summary>
    [Fact]
    public void Only_a_change_that_can_be_seen_draws_anew()
    {
        var image = Add<Image>(root.Box);
        image.Box.Place(new(.5f), new(.5f), default, new(100));
        Game.Step();
        Assert.Equal(4, CanvasBatch.Overlay.Vertices.Length);
        var version = CanvasBatch.Overlay.Version;
        image.Colour = image.Colour;
        Game.Step();
        Assert.Equal(version, CanvasBatch.Overlay.Version);
        image.Owner.SetActive(false);
        Game.Step();
        Assert.Equal(0, CanvasBatch.Overlay.Vertices.Length);
    }

    /// <summary>A hoard's cards may be open when the player takes up another pad.</summary>
    [Fact]
    public void Names_of_buttons_change_with_the_pad()
    {
        var label = Add<Label>(root.Box);
        label.Style = new(Text.Fonts.Plain, 20);
        foreach (var (hasSigns, printed) in (ReadOnlySpan<(bool, string)>)[(true, "LT+□ ✕ △ ○"), (false, "LT+X A Y B")])
        {
            label.Text = "LT+Ⓧ Ⓐ Ⓨ Ⓑ";
            Game.Step();
            KeyCaps.SetPad(hasSigns);
            Game.Step();
            var shown = CanvasBatch.Overlay.Vertices.ToArray();
            label.Text = printed;
            Game.Step();
            Assert.Equal(CanvasBatch.Overlay.Vertices.ToArray(), shown);
        }
    }

    private static T Add<T>(Box parent)
        where T : Component, new() =>
        new SceneObject(typeof(T).Name, parent.Transform).Add<T>();

    private static void Click(Vector2 down, Vector2 up)
    {
        Input.Input.MoveMouse(down, default);
        Input.Input.Press(Key.MouseLeft, true);
        Game.Step();
        Input.Input.MoveMouse(up, default);
        Input.Input.Press(Key.MouseLeft, false);
        Game.Step();
    }

    private Counter Tappable(string name, float size)
    {
        var plate = Add<Image>(root.Box);
        plate.Owner.Name = name;
        plate.TakesPointers = true;
        plate.Box.Place(new(.5f), new(.5f), default, new(size));
        var button = plate.Add<Button>();
        Counter counter = new(button);
        button.Clicked += () => counter.Count++;
        return counter;
    }

    private sealed record Counter(Button Button)
    {
        public int Count { get; set; }
    }
}
