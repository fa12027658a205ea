using System.Numerics;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>A stone with flat sides and edges that a thousand winters have rounded.</summary>
public static class Boulder
{
    public static void Add(Shape shape, Vector3 foot, Vector3 size, Theme theme, Dice dice)
    {
        Span<Vector4> planes = stackalloc Vector4[size.X > .7f ? 15 : 10];
        for (int i = 0; i < planes.Length; i++)
        {
            // Spread evenly over the ball, then nudged: no side is lost and no two stones are alike.
            float height = 1 - 2 * (i + .5f) / planes.Length, angle = i * 2.4f, flat = MathF.Sqrt(1 - height * height);
            Vector3 way = Vector3.Normalize(new Vector3(flat * MathF.Cos(angle), height, flat * MathF.Sin(angle)) + dice.Direction() * .42f);
            planes[i] = new(way, dice.Between(.72f, 1));
        }
        Quaternion turn = Quaternion.CreateFromYawPitchRoll(dice.Next() * MathF.Tau, dice.Around(.3f), dice.Around(.3f));
        Vector3 rock = theme.Sooted(Vector3.Lerp(new(.42f, .41f, .4f), new(.5f, .46f, .41f), dice.Next()));
        Vector3 moss = theme.Weathered(new(.38f, .42f, .22f));
        foreach (Side side in Solids.Cut(planes))
        {
            Vector3 facing = Vector3.Transform(side.Facing, turn), middle = default, tint = rock * dice.Between(.9f, 1.06f);
            foreach (Vector3 corner in side.Corners)
                middle += corner / side.Corners.Length;
            uint count = (uint)side.Corners.Length, centre = Corner(middle, facing), first = centre + 1;
            foreach (Vector3 corner in side.Corners)
                Corner(middle + (corner - middle) * .8f, facing);
            foreach (Vector3 corner in side.Corners)
                Corner(corner * .965f, Vector3.Normalize(facing + Vector3.Normalize(Vector3.Transform(corner, turn)) * 1.6f), 1.1f);
            for (uint i = 0; i < count; i++)
            {
                uint next = (i + 1) % count;
                shape.Face(centre, first + i, first + next);
                shape.Face(first + i, first + count + i, first + count + next, first + next);
            }

            uint Corner(Vector3 at, Vector3 normal, float worn = 1)
            {
                Vector3 place = foot + Vector3.Transform(at, turn) * size + Vector3.UnitY * size.Y * .42f;
                float above = Math.Clamp((place.Y - foot.Y) / (size.Y * .8f), 0, 1);
                float patch = Smooth.Step(.42f, .6f, Noise.Soft(place.X * 2.3f + place.Y, place.Z * 2.3f));
                patch *= Smooth.Step(.25f, .8f, normal.Y) * (1 - theme.Burnt);
                return shape.Point(place, normal, theme.Snowed(Vector3.Lerp(tint * worn, moss, patch * .75f) * (.5f + .5f * above), normal));
            }
        }
    }
}
