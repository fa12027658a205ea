using System.Numerics;

namespace Engine.Numerics;

/// <summary>A value that runs through points (time, value) in straight lines and stays level before the first and after the last.</summary>
public sealed class Curve(params Vector2[] points)
{
    public static readonly Curve One = new(Vector2.One);

    public static Curve Line(float from, float to) => new(new(0, from), new(1, to));

    /// <summary>Returns a curve with the same value all along.</summary>
    public static Curve Level(float value) => new(new Vector2(0, value));

    /// <summary>Returns the course of a formula from 0 to 1.</summary>
    public static Curve Of(Func<float, float> formula, int steps = 32) =>
        new([.. Enumerable.Range(0, steps + 1).Select(step => new Vector2((float)step / steps, formula((float)step / steps)))]);

    public float At(float time)
    {
        if (time <= points[0].X) return points[0].Y;
        for (var i = 1; i < points.Length; i++)
        {
            var (from, to) = (points[i - 1], points[i]);
            if (time < to.X) return from.Y + (to.Y - from.Y) * (time - from.X) / (to.X - from.X);
        }
        return points[^1].Y;
    }
}
