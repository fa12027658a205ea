using System.Numerics;
using Engine.Text;
using SkiaSharp;

namespace Engine.Tests.Text;

public sealed class FontTests
{
    [Fact]
    public void The_sheet_is_inked_inside_a_letter_and_empty_around_it()
    {
        var font = Fonts.Plain;
        var glyph = font.Find('I', out _);
        var size = new Vector2(font.Sheet.Width, font.Sheet.Height);
        Vector2 low = new Vector2(glyph.Cell.X, glyph.Cell.Y) * size, high = new Vector2(glyph.Cell.Z, glyph.Cell.W) * size;
        Assert.True(At((low + high) / 2) > 150);
        Assert.True(At(low) < 60 && At(high - Vector2.One) < 60);

        int At(Vector2 place) => font.Sheet.Pixels[(int)place.Y * font.Sheet.Width + (int)place.X];
    }

    /// <summary>Letters and signs are drawn from these distances, so a wrong one shows as a ragged rim.</summary>
    [Fact]
    public void An_outline_tells_how_far_every_point_lies_from_its_rim()
    {
        const float middle = 3, radius = 3, firstX = -2, step = .25f, reach = 1;
        using SKPathBuilder pen = new();
        pen.AddCircle(middle, 0, radius, SKPathDirection.Clockwise);
        Outline circle = new(pen.Detach(), .001f);
        var row = new float[48];
        for (var y = -4.5f; y < 5; y++)
        {
            circle.Measure(y, firstX, step, reach, row);
            for (var i = 0; i < row.Length; i++)
            {
                var inward = radius - Vector2.Distance(new(firstX + i * step, y), new(middle, 0));
                Assert.Equal(Math.Clamp(inward, -reach, reach), row[i], .01f);
            }
        }
    }

    [Fact]
    public void A_letter_missing_from_a_fonts_sheet_is_added_when_needed()
    {
        var font = Fonts.Make("Small", "abc");
        var version = font.Sheet.Version;
        Assert.True(font.Has('ł'));
        Assert.True(font.Find('ł', out var from).HasInk);
        Assert.Same(font, from);
        Assert.NotEqual(version, font.Sheet.Version);
    }

    [Fact]
    public void Letters_missing_from_a_font_come_from_its_fallbacks()
    {
        using SKPathBuilder pen = new();
        pen.AddRect(new(.1f, -.6f, .7f, 0), SKPathDirection.Clockwise, 0);
        FontSettings plan = new("Signs", "abc☃")
            { TexelsPerEm = 32, Spread = 4, Signs = new Dictionary<char, (SKPath, float)> { ['☃'] = (pen.Detach(), .8f) } };
        Font signs = new(Path.Combine(AppContext.BaseDirectory, "Fonts", "OpenSans-Regular.ttf"), plan), font = Fonts.Make("Poor", "abc");
        Assert.Equal(font.Find('?', out _), font.Find('☃', out _));

        font.Fallbacks.Add(signs);
        Assert.False(font.Has('☃'));
        Assert.Equal(.8f, font.Find('☃', out var from).Advance);
        Assert.Same(signs, from);
    }

    [Fact]
    public void Open_pairs_move_together_and_numbers_never_change_their_width()
    {
        TextLayout layout = new();
        TextStyle style = new(Fonts.Plain, 40);
        Assert.True(layout.Measure("AVAV", style).X < 2 * (layout.Measure("A", style).X + layout.Measure("V", style).X) - 2);
        Assert.Equal(layout.Measure("1171", style).X, layout.Measure("0482", style).X, 1e-3f);
    }
}
