namespace Roguelike.Maps;

/// <summary>A closed outline in the unit square, y up. It is drawn, or cut out of the shapes drawn before.</summary>
internal sealed class SignShape
{
    private readonly Vector2[] points;
    private readonly Vector2 low, high;

    private SignShape(bool erases, params Vector2[] outline)
    {
        (IsCutOut, points) = (erases, outline);
        (low, high) = (outline.Aggregate(Vector2.Min), outline.Aggregate(Vector2.Max));
    }

    public bool IsCutOut { get; }

    public static SignShape Polygon(params Vector2[] outline) => new(false, outline);

    public static SignShape Box(float left, float bottom, float right, float top, bool erases = false) =>
        new(erases, new(left, bottom), new(right, bottom), new(right, top), new(left, top));

    public static SignShape Disc(float x, float y, float radius, bool erases = false) =>
        new(erases, [.. Enumerable.Range(0, 20).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / 20);
            return new Vector2(x + radius * cos, y + radius * sin);
        })]);

    public static SignShape Bar(Vector2 from, Vector2 to, float width)
    {
        var along = Vector2.Normalize(to - from);
        var sideways = new Vector2(-along.Y, along.X) * (width / 2);
        return new(false, from + sideways, to + sideways, to - sideways, from - sideways);
    }

    public static IEnumerable<SignShape> Sword(Vector2 hilt, Vector2 tip)
    {
        var along = Vector2.Normalize(tip - hilt);
        Vector2 sideways = new(-along.Y, along.X), end = tip - .09f * along;
        yield return Bar(hilt, end, .075f);
        yield return Polygon(end + .0375f * sideways, end - .0375f * sideways, tip);
        yield return Bar(hilt - .12f * sideways, hilt + .12f * sideways, .06f);
        yield return Bar(hilt - .13f * along, hilt, .05f);
        var pommel = hilt - .15f * along;
        yield return Disc(pommel.X, pommel.Y, .045f);
    }

    public bool Contains(Vector2 point)
    {
        if (point.X < low.X || point.Y < low.Y || point.X > high.X || point.Y > high.Y) return false;
        var inside = false;
        for (int i = 0, before = points.Length - 1; i < points.Length; before = i++)
        {
            var (a, b) = (points[i], points[before]);
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X) inside = !inside;
        }
        return inside;
    }
}
