using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine.Text;

/// <summary>A closed shape made of short straight edges, which measures row by row how far points lie from its rim.</summary>
public sealed class Outline
{
    private const int MostPieces = 24;

    private readonly (Vector2 From, Vector2 To)[] edges;

    /// <summary>Picks the bits of the number of turns around a point that say whether it lies inside.</summary>
    private readonly int insideMask;

    /// <param name="fineness">The farthest that a straight edge may lie from the curve that it stands for.</param>
    public Outline(SKPath path, float fineness = .15f)
    {
        insideMask = path.FillType is SKPathFillType.EvenOdd ? 1 : -1;
        List<(Vector2, Vector2)> found = [];
        using var steps = path.CreateRawIterator();
        Span<SKPoint> points = stackalloc SKPoint[4];
        Vector2 start = default, last = default;
        for (var verb = steps.Next(points); verb != SKPathVerb.Done; verb = steps.Next(points))
        {
            Vector2 a = At(points[0]), b = At(points[1]), c = At(points[2]), d = At(points[3]);
            switch (verb)
            {
                case SKPathVerb.Move: Add(last, start); start = last = a; break;
                case SKPathVerb.Line: Add(a, b); last = b; break;
                case SKPathVerb.Quad: Curve(a, Vector2.Lerp(a, b, 2 / 3f), Vector2.Lerp(c, b, 2 / 3f), c); break;
                case SKPathVerb.Conic: Round(a, b, c, steps.ConicWeight()); break;
                case SKPathVerb.Cubic: Curve(a, b, c, d); break;
                case SKPathVerb.Close: Add(last, start); last = start; break;
            }
        }
        Add(last, start);
        edges = [.. found];

        void Add(Vector2 from, Vector2 to)
        {
            if (Vector2.DistanceSquared(from, to) > 1e-8f) found.Add((from, to));
        }

        void Curve(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
        {
            // The sum of how far the handles lie from the straight line. The curve leaves that line by less than .55 of it.
            var bend = Vector2.Distance(b, Vector2.Lerp(a, d, 1 / 3f)) + Vector2.Distance(c, Vector2.Lerp(a, d, 2 / 3f));
            for (int i = 1, pieces = Pieces(bend * .55f, fineness); i <= pieces; i++) Next(Cubic(a, b, c, d, (float)i / pieces));
        }

        void Round(Vector2 a, Vector2 b, Vector2 c, float weight)
        {
            // The curve leaves the straight line by less than this share of the way to its handle.
            var bend = Vector2.Distance(b, (a + c) / 2) * .7f;
            for (int i = 1, pieces = Pieces(bend, fineness); i <= pieces; i++) Next(Conic(a, b, c, weight, (float)i / pieces));
        }

        void Next(Vector2 point)
        {
            Add(last, point);
            last = point;
        }
    }

    /// <summary>Writes signed distances along a row: positive inside, and never further from zero than <paramref name="reach"/>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Measure(float y, float firstX, float step, float reach, Span<float> row)
    {
        Span<int> turns = stackalloc int[row.Length + 1];
        row.Fill(reach * reach);
        foreach (var (from, to) in edges)
        {
            if (from.Y <= y != to.Y <= y)
            {
                var crossing = from.X + (y - from.Y) * (to.X - from.X) / (to.Y - from.Y);
                turns[Math.Clamp((int)MathF.Floor((crossing - firstX) / step) + 1, 0, row.Length)] += to.Y > from.Y ? 1 : -1;
            }
            if (y < MathF.Min(from.Y, to.Y) - reach || y > MathF.Max(from.Y, to.Y) + reach) continue;
            var low = Math.Max(0, (int)((MathF.Min(from.X, to.X) - reach - firstX) / step));
            var high = Math.Min(row.Length, (int)((MathF.Max(from.X, to.X) + reach - firstX) / step) + 2);
            if (low < high) Near(from, to - from, y, firstX + low * step, step, row[low..high]);
        }
        var inside = 0;
        for (var i = 0; i < row.Length; i++)
        {
            inside += turns[i];
            row[i] = (inside & insideMask) != 0 ? MathF.Sqrt(row[i]) : -MathF.Sqrt(row[i]);
        }
    }

    /// <summary>Replaces the squared distance of each point to which this edge is nearer.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Near(Vector2 from, Vector2 along, float y, float firstX, float step, Span<float> row)
    {
        float inverse = 1 / along.LengthSquared(), down = y - from.Y;
        var i = 0;
        var x = new Vector<float>(firstX - from.X) + Vector<float>.Indices * step;
        Vector<float> stride = new(step * Vector<float>.Count);
        for (; i <= row.Length - Vector<float>.Count; i += Vector<float>.Count, x += stride)
        {
            var share = (x * along.X + new Vector<float>(down * along.Y)) * inverse;
            share = Vector.Min(Vector.Max(share, Vector<float>.Zero), Vector<float>.One);
            Vector<float> aside = x - share * along.X, below = new Vector<float>(down) - share * along.Y;
            Vector.Min(new Vector<float>(row[i..]), aside * aside + below * below).CopyTo(row[i..]);
        }
        for (; i < row.Length; i++)
        {
            var right = firstX - from.X + i * step;
            var share = Math.Clamp((right * along.X + down * along.Y) * inverse, 0, 1);
            float aside = right - share * along.X, below = down - share * along.Y;
            row[i] = MathF.Min(row[i], aside * aside + below * below);
        }
    }

    /// <summary>
    /// Returns the number of straight edges for a curve that bends so far away from a straight line. Twice as many edges lie four times as
    /// near to the curve, so the number grows with the square root.
    /// </summary>
    private static int Pieces(float bend, float fineness) =>
        Math.Clamp((int)MathF.Ceiling(MathF.Sqrt(bend / fineness) * 1.2f), 2, MostPieces);

    private static Vector2 At(SKPoint point) => new(point.X, point.Y);

    private static Vector2 Conic(Vector2 a, Vector2 b, Vector2 c, float weight, float t)
    {
        float first = (1 - t) * (1 - t), middle = 2 * weight * t * (1 - t), last = t * t;
        return (first * a + middle * b + last * c) / (first + middle + last);
    }

    private static Vector2 Cubic(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t)
    {
        var s = 1 - t;
        return s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d;
    }
}
