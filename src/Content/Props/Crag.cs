using System.Numerics;
using Content.Shaping;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Props;

/// <summary>
/// One block of a layered rock wall, a metre in each direction. Its front faces −z, it stands on y = 0 and lies level, so that many
/// blocks side by side look like one layer. Frost has broken its edges.
/// </summary>
public static class Crag
{
    /// <summary>Makes a block. Each seed breaks it in another way.</summary>
    public static Mesh Carve(int seed)
    {
        Dice dice = new(seed);
        Span<Vector4> planes = stackalloc Vector4[11];
        ReadOnlySpan<Vector3> walls = [new(0, .12f, -1), new(0, 0, 1), new(1, 0, -.1f), new(-1, 0, -.1f), new(0, 1, -.06f),
            -Vector3.UnitY];
        for (var i = 0; i < walls.Length; i++) planes[i] = Plane(walls[i], i == 4 ? .05f : .13f, .5f);
        // The front's upper edge, its corners, and a piece out of the top.
        planes[6] = Plane(new(dice.Around(.3f), 1, -1), .16f, dice.Between(.56f, .64f));
        planes[7] = Plane(new(1, dice.Around(.3f), -1), .2f, dice.Between(.5f, .62f));
        planes[8] = Plane(new(-1, dice.Around(.3f), -1), .2f, dice.Between(.5f, .62f));
        planes[9] = Plane(new(1, 1, -.4f), .25f, dice.Between(.56f, .7f));
        planes[10] = Plane(new(-1, 1, -.4f), .25f, dice.Between(.56f, .7f));

        Shape shape = new();
        foreach (var side in Solids.Cut(planes))
        {
            if (side.Facing.Y < -.8f) continue;   // the underside lies on the ground and is never seen
            var tint = dice.Between(.9f, 1.06f);
            var middle = side.Corners.Aggregate(Vector3.Zero, static (sum, corner) => sum + corner) / side.Corners.Length;
            int centre = Corner(middle, .97f, 0), first = centre + 1;
            foreach (var corner in side.Corners) Corner(corner, 1.05f, .24f);
            for (var i = 0; i < side.Corners.Length; i++) shape.Face(centre, first + i, first + (i + 1) % side.Corners.Length);

            int Corner(Vector3 at, float light, float roundness)
            {
                var normal = Vector3.Normalize(side.Facing + Vector3.Normalize(at) * roundness);
                return shape.Add(at + Vector3.UnitY * .5f, normal, Vector3.One
                    * (tint * light * (.66f + .36f * Math.Clamp(at.Y + .5f, 0, 1))));
            }
        }
        return shape.ToMesh("Crag");

        // Returns a plane through which a piece is cut off, turned a little at random.
        Vector4 Plane(Vector3 facing, float deviation, float distance) =>
            new(Vector3.Normalize(Vector3.Normalize(facing) + dice.Direction() * deviation), distance);
    }
}
