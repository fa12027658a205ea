using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;
using Engine.Text;

namespace Engine.Tests.Text;

public sealed class TextLayoutTests
{
    private const string Tale = "Giants of the old tales have come down from the mountains";

    private readonly TextLayout layout = new();
    private readonly TextStyle style = new(Fonts.Plain, 20);

    [Theory]
    [InlineData(TextAlignment.TopLeft, 0, 1)]
    [InlineData(TextAlignment.Centre, .5f, .5f)]
    [InlineData(TextAlignment.BottomRight, 1, 0)]
    [InlineData(TextAlignment.Top, .5f, 1)]
    [InlineData(TextAlignment.Left, 0, .5f)]
    public void Text_stands_where_it_is_told_and_is_as_large_as_it_was_measured(TextAlignment alignment, float side, float height)
    {
        var measured = layout.Measure(Tale, style, 300);
        layout.Lay(Tale, style with { Alignment = alignment }, new(400, 500));
        Assert.NotEqual(measured, layout.Size);
        layout.Lay(Tale, style with { Alignment = alignment, Margins = new(60, 20, 40, 80) }, new(400, 500));
        Assert.Equal(measured, layout.Size);
        float left = float.MaxValue, right = 0, low = float.MaxValue, high = 0;
        foreach (var glyph in layout.Glyphs)
        {
            (left, right) = (MathF.Min(left, glyph.X), MathF.Max(right, glyph.X + glyph.Glyph.Advance * glyph.Size));
            (low, high) = (MathF.Min(low, glyph.Baseline), MathF.Max(high, glyph.Baseline));
        }
        Assert.Equal(60 + (300 - measured.X) * side, left, .1f);
        if (side == 1) Assert.Equal(360, right, .1f);
        Assert.Equal(20 + (400 - measured.Y) * height + Fonts.Plain.Baseline * 20, low, .1f);
        Assert.Equal(measured.Y, high - low + Fonts.Plain.LineHeight * 20, .1f);
    }

    [Fact]
    public void Lines_break_at_spaces_which_then_take_no_room()
    {
        var word = layout.Measure("mountains", style).X;
        Assert.Equal(new(word, 3 * Line), layout.Measure("mountains  mountains mountains ", style, word));
        Assert.Equal(Line, layout.Measure("mountains mountains", style with { Wraps = false }, word).Y, .01f);
    }

    [Theory]
    [InlineData(TextAlignment.Top, "Giants of the old tales have come down", "havecomedown")]
    [InlineData(TextAlignment.TopLeft, "Giants of the old tales have come down", "down")]
    [InlineData(TextAlignment.Top, "Giants of the old tales have come\ndown", "down")]
    public void Only_centred_text_shares_its_words_among_the_lines(TextAlignment alignment, string text, string lastLine)
    {
        layout.Lay(text, style with { Alignment = alignment }, new(layout.Measure("Giants of the old tales have come", style).X, 500));
        Assert.Equal(2 * Line, layout.Size.Y, .01f);
        var low = layout.Glyphs[^1].Baseline;
        Assert.Equal(lastLine.Length, layout.Glyphs.ToArray().Count(glyph => glyph.Baseline == low));
    }

    [Fact]
    public void A_word_too_long_for_its_line_is_broken_rather_than_lost()
    {
        var width = layout.Measure("mount", style).X;
        layout.Lay("a mountainside", style, new(width, 500));
        Assert.Equal("amountainside".Length, layout.Glyphs.Length);
        foreach (var glyph in layout.Glyphs) Assert.InRange(glyph.X + glyph.Glyph.Advance * glyph.Size, 0, width + .1f);
    }

    [Theory]
    [InlineData("", 1)]
    [InlineData("a\n\nb", 3)]
    [InlineData("a\n<size=10>\n</size>b", 2.5f)]
    [InlineData("a <size=200%>b</size>", 2)]
    [InlineData("a\n", 2)]
    public void Every_line_is_as_high_as_its_largest_letter(string text, float lines) =>
        Assert.Equal(lines * Line, layout.Measure(text, style).Y, .01f);

    [Fact]
    public void Automatic_size_is_the_largest_that_fits()
    {
        Vector2 box = new(200, 90);
        layout.Lay(Tale, style with { Size = 60, SmallestSize = 8 }, box);
        Assert.False(layout.Overflows);
        Assert.True(layout.Size.X <= box.X && layout.Size.Y <= box.Y);
        layout.Lay(Tale, style with { Size = layout.FontSize + .5f }, box);
        Assert.True(layout.Overflows);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Text_that_must_stay_in_its_box_ends_in_dots_there(bool wraps)
    {
        Vector2 box = new(150, 2 * Line);
        layout.Lay(Tale, style with { Overflow = TextOverflow.Ellipsis, Wraps = wraps }, box);
        Assert.True(layout.Overflows);
        var last = layout.Glyphs[^1];
        Assert.Equal(Fonts.Plain.Find('…', out _), last.Glyph);
        Assert.InRange(last.X + last.Glyph.Advance * last.Size, 100, box.X + .1f);
        Assert.True(layout.Size.Y <= box.Y + .01f);

        layout.Lay("short", style with { Overflow = TextOverflow.Ellipsis, Wraps = wraps }, box);
        Assert.Equal(5, layout.Glyphs.Length);
    }

    [Fact]
    public void Markup_tags_take_effect_unless_they_are_switched_off()
    {
        const string text = "<color=#FF0000>a<b>b</b></color><size=50%>c</size>d <e>";
        layout.Lay(text, style, new(500, 50));
        var glyphs = layout.Glyphs;
        Assert.Equal(new Colour(1, 0, 0), glyphs[0].Tint);
        Assert.True(glyphs[1].Heavy && !glyphs[0].Heavy);
        Assert.Equal((10f, 20f), (glyphs[2].Size, glyphs[3].Size));
        Assert.Null(glyphs[3].Tint);

        layout.Lay(text, style with { Tags = false }, new(5000, 50));
        Assert.Equal(text.Count(letter => letter != ' '), layout.Glyphs.Length);
    }

    [Fact]
    public void Letters_stand_on_whole_pixels_wherever_their_box_is()
    {
        layout.Lay("HEH", style, new(100, 40));
        CanvasBatch canvas = new();
        layout.Draw(canvas, Matrix3x2.CreateScale(.7f) * Matrix3x2.CreateTranslation(3.3f, 8.6f), Colour.White, null, CanvasClip.None);
        var box = layout.Glyphs[0].Glyph.Box;
        float low = canvas.Vertices[0].Place.Y, high = canvas.Vertices[1].Place.Y, baseline = low - (high - low) * box.Y / (box.W - box.Y);
        Assert.Equal(MathF.Round(baseline), baseline, 1e-3f);
        Assert.Equal(12, canvas.Vertices.Length);
        Assert.Same(Fonts.Plain.Sheet, Assert.Single(canvas.Commands.ToArray()).Texture);
    }

    [Fact]
    public void Changing_a_text_takes_nothing_from_the_heap()
    {
        CanvasBatch canvas = new();
        Round("Foes remaining: 12");
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 50; i++) Round(i % 2 == 0 ? "Foes remaining: 11" : "Foes <b>remaining</b>: 9");
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Round(string text)
        {
            canvas.Clear();
            layout.Lay(text, style with { SmallestSize = 10, Overflow = TextOverflow.Ellipsis }, new(90, 30));
            layout.Draw(canvas, Matrix3x2.Identity, Colour.White, null, CanvasClip.None);
        }
    }

    private float Line => Fonts.Plain.LineHeight * style.Size;
}
