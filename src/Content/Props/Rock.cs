using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>Stones with flat sides and edges that a thousand winters have rounded, a metre across and standing on the ground.</summary>
public static class Rock
{
    /// <param name="sides">How many planes cut it: few make a slab, many a boulder.</param>
    /// <param name="stretch">Its measures across, up and along.</param>
    public static Shape Carve(int seed, int sides, Vector3 stretch)
    {
        Dice dice = new(seed);
        Span<Vector4> planes = stackalloc Vector4[sides];
        for (var i = 0; i < sides; i++)
        {
            // Spread evenly over the ball, then nudged: no side is lost and no two stones are alike.
            float height = 1 - 2 * (i + .5f) / sides, angle = i * 2.4f, flat = MathF.Sqrt(1 - height * height);
            var way = Vector3.Normalize(new Vector3(flat * MathF.Cos(angle), height, flat * MathF.Sin(angle)) + dice.Direction() * .42f);
            planes[i] = new(way, dice.Between(.74f, 1));
        }
        var turn = Turns.Euler(dice.Around(14), dice.Next() * 360, dice.Around(14));
        var rock = Vector3.Lerp(new(.47f, .46f, .45f), new(.55f, .51f, .45f), dice.Next());
        Shape shape = new();
        foreach (var side in Solids.Cut(planes))
        {
            var facing = Vector3.Transform(side.Facing, turn);
            var tint = rock * dice.Between(.9f, 1.07f);
            var middle = side.Corners.Aggregate(Vector3.Zero, static (sum, corner) => sum + corner) / side.Corners.Length;
            int count = side.Corners.Length, centre = Corner(middle, facing, 1), first = centre + 1;
            foreach (var corner in side.Corners) Corner(middle + (corner - middle) * .8f, facing, 1);
            foreach (var corner in side.Corners)
                Corner(corner * .965f, Vector3.Normalize(facing + Vector3.Normalize(Vector3.Transform(corner, turn)) * 1.6f), 1.1f);
            for (var i = 0; i < count; i++)
            {
                var next = (i + 1) % count;
                shape.Face(centre, first + i, first + next);
                shape.Face(first + i, first + count + i, first + count + next, first + next);
            }

            int Corner(Vector3 at, Vector3 normal, float worn)
            {
                var place = Vector3.Transform(at, turn) * stretch * .56f;
                place.Y += .36f * stretch.Y;
                return shape.Add(place, normal, tint * worn * (.68f + .32f * Math.Clamp(place.Y / (stretch.Y * .6f), 0, 1)));
            }
        }
        return shape;
    }
}
