using System.Numerics;
using Engine.Graphics;
using SkiaSharp;

namespace Content.Effects;

/// <summary>The heavy letters of numbers and calls in the world, drawn side by side into one texture.</summary>
public static class PopupLetters
{
    /// <summary>Pixels from line to line.</summary>
    public const int Height = 64;

    private const int Columns = 16, Cell = 80, Rim = 5;

    private const string All =
        "0123456789+-!?.,:%x ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz'’—" +
        "АБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯабвгдеёжзийклмнопрстуфхцчшщъыьэюяӀӏ";

    private static readonly Dictionary<char, Letter> Letters = [];
    private static Texture? sheet;

    /// <summary>Red where ink is, alpha where ink and its rim are.</summary>
    public static Texture Sheet
    {
        get
        {
            if (sheet is null) Draw();
            return sheet!;
        }
    }

    /// <summary>The letter, or a question mark for one that isn't there.</summary>
    public static Letter Of(char letter)
    {
        if (sheet is null) Draw();
        return Letters.TryGetValue(letter, out var known) ? known : Letters['?'];
    }

    private static void Draw()
    {
        var rows = (All.Length + Columns - 1) / Columns;
        using var stream = typeof(PopupLetters).Assembly.GetManifestResourceStream("Fonts/Popup.ttf")!;
        using var face = SKTypeface.FromStream(stream);
        using SKFont font = new(face, Height * .8f) { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };
        using SKBitmap bitmap = new(Columns * Cell, rows * Cell, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using SKCanvas canvas = new(bitmap);
        canvas.Clear(SKColors.Transparent);
        using SKPaint rim = new() { IsAntialias = true, Color = SKColors.Black, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = Rim, StrokeJoin = SKStrokeJoin.Round };
        using SKPaint ink = new() { IsAntialias = true, Color = SKColors.White };
        for (var i = 0; i < All.Length; i++)
        {
            var text = All[i].ToString();
            var width = font.MeasureText(text);
            float left = i % Columns * Cell + (Cell - width) / 2, baseline = i / Columns * Cell + Cell * .72f;
            canvas.DrawText(text, left, baseline, SKTextAlign.Left, font, rim);
            canvas.DrawText(text, left, baseline, SKTextAlign.Left, font, ink);
            Vector2 size = new(bitmap.Width, bitmap.Height);
            Vector2 corner = new(i % Columns * Cell, bitmap.Height - (i / Columns + 1) * Cell);
            Letters[All[i]] = new(width, corner / size, (corner + new Vector2(Cell)) / size);
        }
        sheet = new(bitmap.Width, bitmap.Height, Upright(bitmap), name: "PopupLetters") { Repeats = false };
    }

    /// <summary>The engine's pictures begin with their lowest row.</summary>
    private static byte[] Upright(SKBitmap bitmap)
    {
        var width = bitmap.Width * 4;
        var rows = bitmap.GetPixelSpan();
        var pixels = new byte[rows.Length];
        for (var row = 0; row < bitmap.Height; row++)
            rows.Slice(row * width, width).CopyTo(pixels.AsSpan((bitmap.Height - 1 - row) * width));
        return pixels;
    }

    /// <param name="Advance">How far the next letter stands, in pixels.</param>
    /// <param name="Low">The lower left corner of its cell in the texture; the letter stands in the cell's middle.</param>
    public readonly record struct Letter(float Advance, Vector2 Low, Vector2 High)
    {
        /// <summary>The side of a cell in pixels.</summary>
        public static int Size => Cell;
    }
}
