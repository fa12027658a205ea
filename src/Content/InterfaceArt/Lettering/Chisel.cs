using System.Numerics;
using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Lettering;

/// <summary>
/// Widens the ends of a letter's strokes a little, as a chisel does when it leaves the stone. This turns a plain typeface into an
/// inscription, in every alphabet that it has.
/// </summary>
public static class Chisel
{
    /// <summary>Line or curve of an outline. Only a curve uses its middle, which is its control point.</summary>
    private readonly record struct Step(Vector2 From, Vector2 Middle, Vector2 To, bool Curved)
    {
        public Vector2 Leaving => Vector2.Normalize((Curved ? Middle : To) - From);
        public Vector2 Arriving => Vector2.Normalize(To - (Curved ? Middle : From));
        public float Length => Vector2.Distance(From, To);
    }

    /// <param name="shape">Outline of a letter, one em high.</param>
    /// <param name="stem">Width of its main strokes, in ems.</param>
    /// <param name="flare">How far each end widens to both sides, in ems.</param>
    public static SKPath Open(SKPath shape, float stem, float flare)
    {
        List<List<Step>> rings = Rings(shape);
        // Holes run the other way round than outer edges, so the ring with the largest area tells on which side the ink lies.
        float side = rings.Count == 0 ? 1 : MathF.Sign(rings.Select(Area).MaxBy(MathF.Abs));
        // No end widens beyond the letter's bounds: the arms of an E only widen inwards.
        var bounds = shape.TightBounds;
        return Shapes.Draw(pen =>
        {
            foreach (List<Step> ring in rings)
                DrawRing(pen, ring, side, stem, flare, bounds);
        });
    }

    private static void DrawRing(SKPathBuilder pen, List<Step> ring, float side, float stem, float flare, SKRect bounds)
    {
        bool[] ends = [.. ring.Select((step, i) => IsEnd(ring[(i + ring.Count - 1) % ring.Count], step, ring[(i + 1) % ring.Count], side, stem))];
        // Both corners of an end move apart, and with them the sides that meet it there.
        var moved = new Vector2?[ring.Count];
        for (var i = 0; i < ring.Count; i++)
        {
            if (!ends[i])
                continue;
            Vector2 widening = Vector2.Normalize(ring[i].To - ring[i].From) * flare;
            moved[i] = Inside(ring[i].From - widening);
            moved[(i + 1) % ring.Count] = Inside(ring[i].To + widening);
        }

        Vector2 start = moved[0] ?? ring[0].From;
        pen.MoveTo(start.X, start.Y);
        for (var i = 0; i < ring.Count; i++)
        {
            Step step = ring[i];
            Vector2? from = moved[i], to = moved[(i + 1) % ring.Count];
            Vector2 end = to ?? step.To;
            if (step.Curved)
                pen.QuadTo(step.Middle.X, step.Middle.Y, end.X, end.Y);
            else if (ends[i])
                pen.LineTo(end.X, end.Y);
            else
                DrawSide(pen, step, from, to, stem);
        }
        pen.Close();

        Vector2 Inside(Vector2 corner) => corner with { Y = Math.Clamp(corner.Y, bounds.Top, bounds.Bottom) };
    }

    /// <summary>Draws a straight side, which bends outwards only near its corners that moved.</summary>
    private static void DrawSide(SKPathBuilder pen, Step step, Vector2? from, Vector2? to, float stem)
    {
        Vector2 along = step.Leaving;
        float bend = MathF.Min(step.Length * (from is null || to is null ? .8f : .45f), stem * 2.4f);
        if (from is not null)
            Curve(step.From + along * bend * .25f, step.From + along * bend);
        if (to is { } end)
        {
            Line(step.To - along * bend);
            Curve(step.To - along * bend * .25f, end);
        }
        else
            Line(step.To);

        void Line(Vector2 point) => pen.LineTo(point.X, point.Y);
        void Curve(Vector2 middle, Vector2 point) => pen.QuadTo(middle.X, middle.Y, point.X, point.Y);
    }

    /// <summary>Whether a line is the end of a stroke: a short straight cut, with two sides that run in opposite directions.</summary>
    private static bool IsEnd(Step before, Step step, Step after, float side, float stem) =>
        !step.Curved && step.Length > stem * .45f && step.Length < stem * 1.7f
        && before.Length > step.Length * 1.25f && after.Length > step.Length * 1.25f
        && Vector2.Dot(before.Arriving, after.Leaving) < -.55f
        && Cross(before.Arriving, step.Leaving) * side > .5f && Cross(step.Leaving, after.Leaving) * side > .5f;

    private static List<List<Step>> Rings(SKPath shape)
    {
        List<List<Step>> rings = [];
        List<Step> ring = [];
        using SKPath.RawIterator steps = shape.CreateRawIterator();
        Span<SKPoint> points = stackalloc SKPoint[4];
        Vector2 start = default, last = default;
        for (SKPathVerb verb = steps.Next(points); verb != SKPathVerb.Done; verb = steps.Next(points))
        {
            Vector2 second = new(points[1].X, points[1].Y), third = new(points[2].X, points[2].Y), fourth = new(points[3].X, points[3].Y);
            if (verb is SKPathVerb.Move)
                start = last = new Vector2(points[0].X, points[0].Y);
            else if (verb is SKPathVerb.Line)
                Add(second, second, curved: false);
            else if (verb is SKPathVerb.Quad)
                Add(second, third, curved: true);
            // On Windows, curves come with two points between their ends where the typeface has one.
            else if (verb is SKPathVerb.Cubic)
                Add((3 * (second + third) - last - fourth) / 4, fourth, curved: true);
            else if (verb is SKPathVerb.Close)
            {
                Add(start, start, curved: false);
                if (ring.Count > 2)
                    rings.Add(ring);
                ring = [];
            }
        }
        return rings;

        void Add(Vector2 middle, Vector2 to, bool curved)
        {
            if (Vector2.DistanceSquared(last, to) < 1e-9f)
                return;
            ring.Add(new Step(last, middle, to, curved));
            last = to;
        }
    }

    private static float Area(List<Step> ring) => ring.Sum(step => Cross(step.From, step.To));

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
