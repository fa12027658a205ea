using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>A hole that a wall leaves, in metres from its left foot.</summary>
internal readonly record struct Opening(float Left, float Right, float Low, float High);

/// <summary>Walls laid without mortar: courses of slabs, none like its neighbour, that stand a little proud of the dark between them.</summary>
internal static class Stonework
{
    public static readonly Vector3 Stone = new(.62f, .55f, .45f);
    private static readonly Vector3 Joint = new(.29f, .25f, .215f);

    /// <summary>Lays a wall between four corners: left foot, right foot, right top and left top, as one sees it from outside.</summary>
    public static void Wall(this Shape shape, Dice dice, Vector3 foot, Vector3 right, Vector3 rightTop, Vector3 top, Vector3 stone, params ReadOnlySpan<Opening> openings)
    {
        float wide = Vector3.Distance(foot, right), high = Vector3.Distance(foot, top);
        var outward = Vector3.Normalize(Vector3.Cross(top - foot, right - foot));
        shape.Slab(foot, right, rightTop, top, outward, Joint, Joint * .75f);
        for (float low = 0, course; low < high - .08f; low += course)
        {
            course = MathF.Min(dice.Between(.25f, .4f), high - low);
            for (float x = 0, end; x < wide - .02f; x = end)
            {
                end = x + dice.Between(.4f, 1.05f);
                if (end > wide - .35f) end = wide;
                var tint = stone * dice.Between(.8f, 1.1f) * (.76f + .24f * MathF.Min(1, low / 1.6f)) + new Vector3(dice.Around(.02f), 0, dice.Around(.012f));
                float left = x, proud = dice.Between(.02f, .07f);
                foreach (var hole in openings)
                {
                    if (low + course <= hole.Low + .05f || low >= hole.High - .05f || end <= hole.Left || left >= hole.Right) continue;
                    if (left < hole.Left) Lay(left, hole.Left);
                    left = MathF.Max(left, hole.Right);
                }
                if (end > left) Lay(left, end);

                void Lay(float from, float to)
                {
                    if (to - from < .07f) return;
                    shape.Slab(At(from + .015f, low), At(to - .015f, low), At(to - .015f, low + course - .03f), At(from + .015f, low + course - .03f), outward, tint, tint * .84f);
                }

                Vector3 At(float along, float up) =>
                    Vector3.Lerp(Vector3.Lerp(foot, right, along / wide), Vector3.Lerp(top, rightTop, along / wide), up / high) + outward * proud;
            }
        }
    }
}
