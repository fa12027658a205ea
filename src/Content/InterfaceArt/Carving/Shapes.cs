using SkiaSharp;

namespace Content.InterfaceArt.Carving;

/// <summary>Makes the basic shapes from which all pictures are composed. Y runs down, as on paper.</summary>
public static class Shapes
{
    /// <summary>Returns the shape that a pen draws.</summary>
    public static SKPath Draw(Action<SKPathBuilder> draw)
    {
        using SKPathBuilder builder = new();
        draw(builder);
        return builder.Detach();
    }

    /// <summary>Returns the shape that SVG path data describes.</summary>
    public static SKPath Traced(string data) =>
        SKPath.ParseSvgPathData(data) ?? throw new ArgumentException($"No shape can be read from '{data}'.");

    public static SKPath Polygon(params float[] points) => Draw(pen =>
    {
        pen.MoveTo(points[0], points[1]);
        for (int i = 2; i < points.Length; i += 2)
            pen.LineTo(points[i], points[i + 1]);
        pen.Close();
    });

    public static SKPath Box(float left, float top, float right, float bottom) =>
        Polygon(left, top, right, top, right, bottom, left, bottom);

    public static SKPath Disc(float x, float y, float radius) =>
        Draw(pen => pen.AddCircle(x, y, radius, SKPathDirection.Clockwise));

    public static SKPath Ring(float x, float y, float outer, float inner) => Disc(x, y, outer).Without(Disc(x, y, inner));

    public static SKPath Diamond(float x, float y, float width, float height) =>
        Polygon(x, y - height / 2, x + width / 2, y, x, y + height / 2, x - width / 2, y);

    public static SKPath Rounded(float left, float top, float right, float bottom, float radius) =>
        Draw(pen => pen.AddRoundRect(new SKRect(left, top, right, bottom), radius, radius, SKPathDirection.Clockwise));

    /// <summary>Returns a rectangle whose corners are cut off.</summary>
    public static SKPath Clipped(float left, float top, float right, float bottom, float corner) => Polygon(
        left + corner, top, right - corner, top, right, top + corner, right, bottom - corner,
        right - corner, bottom, left + corner, bottom, left, bottom - corner, left, top + corner);

    /// <summary>Returns a rectangle with a small square step in each corner, as on a door frame.</summary>
    public static SKPath Stepped(float left, float top, float right, float bottom, float step) => Polygon(
        left + step, top, right - step, top, right - step, top + step, right, top + step,
        right, bottom - step, right - step, bottom - step, right - step, bottom, left + step, bottom,
        left + step, bottom - step, left, bottom - step, left, top + step, left + step, top + step);

    /// <summary>Returns a straight stroke, narrow at its middle and broad at its ends, as a chisel cuts a letter.</summary>
    public static SKPath Stroke(float fromX, float fromY, float toX, float toY, float width, float flare = 0, float endWidth = 0) => Draw(pen =>
    {
        float length = MathF.Sqrt((toX - fromX) * (toX - fromX) + (toY - fromY) * (toY - fromY));
        float alongX = (toX - fromX) / length, alongY = (toY - fromY) / length, start = width / 2, end = (endWidth > 0 ? endWidth : width) / 2;
        float waist = (start + end) / 2;
        pen.MoveTo(At(0, start + flare));
        pen.CubicTo(At(.16f, waist), At(.84f, waist), At(1, end + flare));
        pen.LineTo(At(1, -end - flare));
        pen.CubicTo(At(.84f, -waist), At(.16f, -waist), At(0, -start - flare));
        pen.Close();

        SKPoint At(float along, float aside) =>
            new(fromX + alongX * length * along - alongY * aside, fromY + alongY * length * along + alongX * aside);
    });

    /// <summary>Returns the outline of a line of even width along the path.</summary>
    public static SKPath Line(this SKPath path, float width, SKStrokeCap cap = SKStrokeCap.Butt, SKStrokeJoin join = SKStrokeJoin.Miter)
    {
        using SKPaint pen = new() { Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeCap = cap, StrokeJoin = join, StrokeMiter = 8 };
        return pen.GetFillPath(path)!;
    }

    public static SKPath With(this SKPath path, SKPath other) => path.Op(other, SKPathOp.Union)!;

    public static SKPath Without(this SKPath path, SKPath other) => path.Op(other, SKPathOp.Difference)!;

    public static SKPath Within(this SKPath path, SKPath other) => path.Op(other, SKPathOp.Intersect)!;

    /// <summary>Returns the path rotated about the origin, then scaled, then moved.</summary>
    public static SKPath Moved(this SKPath path, float x, float y, float scale = 1, float turn = 0) =>
        Changed(path, SKMatrix.CreateRotationDegrees(turn).PostConcat(SKMatrix.CreateScaleTranslation(scale, scale, x, y)));

    /// <summary>Returns a shape from a square of 100 by 100, rotated about the square's middle and scaled from there.</summary>
    public static SKPath Turned(SKPath shape, float turn, float scale = 1) => shape.Moved(-50, -50).Moved(50, 50, scale, turn);

    public static SKPath Mirrored(this SKPath path, float axisX) =>
        Changed(path, SKMatrix.CreateScaleTranslation(-1, 1, 2 * axisX, 0));

    /// <summary>Returns the path mirrored in the diagonal, so that across becomes down.</summary>
    public static SKPath Swapped(this SKPath path) => Changed(path, new SKMatrix(0, 1, 0, 1, 0, 0, 0, 0, 1));

    public static SKPath Union(params SKPath[] paths) => paths.Aggregate((whole, next) => whole.With(next));

    /// <summary>Combines shapes that don't overlap, without the work of joining their outlines.</summary>
    public static SKPath Beside(IEnumerable<SKPath> paths) => Draw(pen =>
    {
        pen.FillType = SKPathFillType.EvenOdd;
        foreach (var path in paths)
            pen.AddPath(path, SKPathAddMode.Append);
    });

    private static SKPath Changed(SKPath path, SKMatrix change) => Draw(pen =>
    {
        pen.FillType = path.FillType;
        pen.AddPath(path, in change, SKPathAddMode.Append);
    });
}
