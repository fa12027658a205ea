using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>An opening in a wall, in metres from the wall's left foot.</summary>
internal readonly record struct WallOpening(float Left, float Right, float Low, float High);

/// <summary>Walls laid without mortar: courses of different slabs that stand out a little from the dark joints.</summary>
internal static class Stonework
{
    public static readonly Vector3 Stone = new(.62f, .55f, .45f);
    private static readonly Vector3 Joint = new(.29f, .25f, .215f);

    /// <summary>Lays a flat wall between four corners as seen from outside: left foot, right foot, right top and left top.</summary>
    public static void Wall(this Shape shape, Dice dice, Vector3 foot, Vector3 right, Vector3 rightTop, Vector3 top, Vector3 stone,
        params ReadOnlySpan<WallOpening> openings)
    {
        float width = Vector3.Distance(foot, right), height = Vector3.Distance(foot, top);
        var outward = Vector3.Normalize(Vector3.Cross(top - foot, right - foot));
        shape.Slab(foot, right, rightTop, top, outward, Joint, Joint * .75f);
        shape.Courses(dice, width, height, Face, static (_, _) => true, stone, openings);

        Vector3 Face(float along, float up) =>
            Vector3.Lerp(Vector3.Lerp(foot, right, along / width), Vector3.Lerp(top, rightTop, along / width), up / height);
    }

    /// <summary>Lays a wall of any curve and height.</summary>
    /// <param name="face">Returns the place on its front so many metres along from the left, and so many up.</param>
    /// <param name="top">Returns its height so many metres along.</param>
    public static void Wall(this Shape shape, Dice dice, float width, Func<float, float, Vector3> face, Func<float, float> top, Vector3 stone)
    {
        var parts = (int)MathF.Ceiling(width / 1.4f);
        float highest = 0;
        for (var part = 0; part < parts; part++)
        {
            float left = width * part / parts, right = width * (part + 1) / parts, height = top(left), nextHeight = top(right);
            highest = MathF.Max(highest, height);
            if (MathF.Min(height, nextHeight) <= 0) continue;
            Vector3 a = face(left, 0), b = face(right, 0), c = face(right, nextHeight), d = face(left, height);
            shape.Slab(a, b, c, d, Vector3.Cross(d - a, b - a), Joint, Joint * .75f);
        }
        shape.Courses(dice, width, highest, face, (along, up) => up < top(along), stone);
    }

    private static void Courses(
        this Shape shape, Dice dice, float width, float height, Func<float, float, Vector3> face, Func<float, float, bool> stands, Vector3 stone,
        params ReadOnlySpan<WallOpening> openings)
    {
        for (float low = 0, course; low < height - .08f; low += course)
        {
            course = MathF.Min(dice.Between(.25f, .4f), height - low);
            for (float x = 0, end; x < width - .02f; x = end)
            {
                end = x + dice.Between(.4f, 1.05f);
                if (end > width - .35f) end = width;
                var tint = stone * dice.Between(.8f, 1.1f) * (.76f + .24f * MathF.Min(1, low / 1.6f))
                    + new Vector3(dice.Around(.02f), 0, dice.Around(.012f));
                float left = x, protrusion = dice.Between(.02f, .07f);
                if (!stands((x + end) / 2, low + course)) continue;
                foreach (var hole in openings)
                {
                    if (low + course <= hole.Low + .05f || low >= hole.High - .05f || end <= hole.Left || left >= hole.Right) continue;
                    if (left < hole.Left) Lay(left, hole.Left);
                    left = MathF.Max(left, hole.Right);
                }
                Lay(left, end);

                // Lays one stone, unless the space is too narrow for it.
                void Lay(float from, float to)
                {
                    if (to - from < .07f) return;
                    Vector3 a = face(from + .015f, low), b = face(to - .015f, low), c = face(to - .015f, low + course - .03f),
                        d = face(from + .015f, low + course - .03f);
                    var outward = Vector3.Normalize(Vector3.Cross(d - a, b - a));
                    var shift = outward * protrusion;
                    shape.Slab(a + shift, b + shift, c + shift, d + shift, outward, tint, tint * .84f);
                }
            }
        }
    }
}
