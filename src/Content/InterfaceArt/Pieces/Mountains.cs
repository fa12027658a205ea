using Content.InterfaceArt.Carving;
using Engine.Numerics;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>The ridges behind the route map, drawn as cut lines that fade towards their feet. White, to be tinted.</summary>
public static class Mountains
{
    private const float Width = 240, Height = 400;

    public static Picture Make() => Picture.Paint(Width, Height, 2, canvas =>
    {
        for (var range = 0; range < 4; range++)
            Draw(canvas, range, top: 20 + range * 96, height: 88 - range * 12);
    });

    private static void Draw(SKCanvas canvas, int range, float top, float height)
    {
        // Each range has one high summit, and its other peaks fall away to both sides.
        float summit = Width * (.2f + .6f * Noise.Hash(range, 12));
        List<SKPoint> ridge = [];
        for (float x = -12; x <= Width + 12; x += 15)
        {
            float near = MathF.Exp(-MathF.Abs(x - summit) / 70), rough = Noise.Hash(ridge.Count, range);
            ridge.Add(new(x + 5 * rough, top + height * (1 - near) + (ridge.Count % 2 == 0 ? 9 : 0) * (.4f + rough)));
        }
        var line = Shapes.Draw(pen => pen.AddPoly([.. ridge], false));
        var body = Shapes.Draw(pen =>
        {
            pen.AddPoly([.. ridge], false);
            pen.LineTo(Width + 12, Height);
            pen.LineTo(-12, Height);
            pen.Close();
        });
        using SKPaint erase = new() { BlendMode = SKBlendMode.Clear, IsAntialias = true };
        canvas.DrawPath(body, erase);
        using SKShader fade = SKShader.CreateLinearGradient(
            new(0, top), new(0, top + 130), [new SKColor(0x90FFFFFF), new SKColor(0x00FFFFFF)], SKShaderTileMode.Clamp);
        using SKPaint wash = new() { Shader = fade, IsAntialias = true };
        canvas.DrawPath(body, wash);
        Ornaments.Fill(canvas, line.Line(1.6f, join: SKStrokeJoin.Round));
    }
}
