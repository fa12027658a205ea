using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Value that changes over time in seconds: a gain, a pitch, a cutoff.</summary>
public readonly struct Envelope(Func<float, float> at)
{
    /// <summary>Returns the value at a time.</summary>
    public float At(float seconds) => at(seconds);

    public static implicit operator Envelope(float value) => new(_ => value);

    public static Envelope operator *(Envelope course, Envelope other) => new(time => course.At(time) * other.At(time));

    public static Envelope operator +(Envelope course, Envelope other) => new(time => course.At(time) + other.At(time));

    /// <summary>Returns a course of straight lines through points. The first value holds before them, the last one after them.</summary>
    public static Envelope Line(params (float Time, float Value)[] points) => new(time =>
    {
        if (time <= points[0].Time) return points[0].Value;
        for (var i = 1; i < points.Length; i++)
            if (time < points[i].Time)
                return float.Lerp(points[i - 1].Value, points[i].Value,
                    (time - points[i - 1].Time) / (points[i].Time - points[i - 1].Time));
        return points[^1].Value;
    });

    /// <summary>
    /// Returns a course through points like <see cref="Line"/>, but without corners, as a voice moves between notes. It never
    /// overshoots a point.
    /// </summary>
    public static Envelope Glide(params (float Time, float Value)[] points)
    {
        float Slope(int i) => (points[i + 1].Value - points[i].Value) / (points[i + 1].Time - points[i].Time);
        var slopes = new float[points.Length];
        for (var i = 1; i < points.Length - 1; i++)
        {
            var (before, after) = (Slope(i - 1), Slope(i));
            slopes[i] = before * after > 0 ? 2 * before * after / (before + after) : 0;
        }
        (slopes[0], slopes[^1]) = (Slope(0), Slope(points.Length - 2));
        return new(time =>
        {
            if (time <= points[0].Time) return points[0].Value;
            for (var i = 1; i < points.Length; i++)
            {
                if (time >= points[i].Time) continue;
                var (from, to) = (points[i - 1], points[i]);
                var (duration, share) = (to.Time - from.Time, (time - from.Time) / (to.Time - from.Time));
                // Between two points runs the cubic curve that has the given slope at each.
                var remaining = 1 - share;
                return from.Value * remaining * remaining * (1 + 2 * share) + to.Value * share * share * (3 - 2 * share) +
                    duration * share * remaining * (slopes[i - 1] * remaining - slopes[i] * share);
            }
            return points[^1].Value;
        });
    }

    /// <summary>Returns the loudness of a blow: a quick rise, then 60 dB down within the time of the fall.</summary>
    public static Envelope Hit(float rise, float fall) => new(time =>
        time < rise ? time / rise : MathF.Exp(-6.9f * (time - rise) / fall));   // e^-6.9 is 1/1000, or -60 dB

    /// <summary>
    /// Returns the loudness of something that passes by: 0 at the start, 1 at the top, 0 at the end. The steeper, the shorter is the
    /// loud part.
    /// </summary>
    public static Envelope Swell(float top, float end, float steepness = 2) => new(time =>
    {
        var share = time < top ? time / top : (end - time) / (end - top);
        return share <= 0 ? 0 : MathF.Pow(0.5f - 0.5f * MathF.Cos(MathF.PI * share), steepness);
    });

    /// <summary>Returns this course delayed by some seconds, with 0 before that.</summary>
    public Envelope From(float start)
    {
        var course = at;
        return new(time => time > start ? course(time - start) : 0);
    }

    /// <summary>Repeats the first second of this course, squeezed into the given period.</summary>
    public Envelope Every(float period)
    {
        var once = at;
        return new(time => once(time / period % 1));
    }

    /// <summary>Returns a course from one value to another: fast at first, and 95 % done within the given time.</summary>
    public static Envelope Slide(float from, float to, float seconds) =>
        new(time => to + (from - to) * MathF.Exp(-3f * time / seconds));   // e^-3 is 5 %

    /// <summary>Returns a course that wavers around 1, as wind, hands and muscles do. It repeats after the period, so it suits loops.</summary>
    /// <param name="rate">Approximate number of swings a second.</param>
    public static Envelope Unsteady(Dice dice, float depth, float rate, float period)
    {
        var knots = new float[Math.Max(4, (int)(2 * rate * period))];
        for (var i = 0; i < knots.Length; i++) knots[i] = MathF.Max(0, 1 + 1.6f * depth * dice.Bell());
        return new(time =>
        {
            var place = time / period * knots.Length;
            var knot = (int)place;
            var share = place - knot;
            return float.Lerp(knots[knot % knots.Length], knots[(knot + 1) % knots.Length], share * share * (3 - 2 * share));
        });
    }
}
