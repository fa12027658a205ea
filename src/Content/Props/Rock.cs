using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>Stones with flat sides and rounded edges, a metre across, standing on the ground.</summary>
public static class Rock
{
    private static readonly Vector3[] Walls = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ,
        -Vector3.UnitZ];

    /// <param name="sides">Number of pieces that broke off: few leave a block, many a boulder.</param>
    /// <param name="stretch">Metres across, up and along.</param>
    /// <param name="colour">The stone's own colour. Without one it is white and takes its material's.</param>
    public static Shape Carve(int seed, int sides, Vector3 stretch, Vector3? colour = null)
    {
        Dice dice = new(seed);
        Span<Vector4> planes = stackalloc Vector4[Walls.Length + sides];
        for (var i = 0; i < Walls.Length; i++)
            planes[i] = new(Vector3.Normalize(Walls[i] + dice.Direction() * .24f), dice.Between(.74f, .84f));
        for (var i = 0; i < sides; i++)
        {
            // Pieces break off at the corners first, then at the edges, as frost does it.
            var direction = i < 8 ? new Vector3((i & 1) * 2 - 1, (i >> 1 & 1) * 2 - 1, (i >> 2 & 1) * 2 - 1) : dice.Direction() * 1.7f;
            planes[Walls.Length + i] = new(Vector3.Normalize(direction + dice.Direction() * .45f), dice.Between(.9f, 1.08f));
        }
        var rotation = Rotations.Euler(dice.Around(14), dice.Next() * 360, dice.Around(14));
        var rock = (colour ?? Vector3.One) * dice.Between(.94f, 1.06f)
            * Vector3.Lerp(new(.97f, .99f, 1.03f), new(1.04f, .99f, .93f), dice.Next());
        Shape shape = new();
        foreach (var side in Solids.Cut(planes))
        {
            var facing = Vector3.Transform(side.Facing, rotation);
            var tint = rock * dice.Between(.9f, 1.07f);
            var middle = side.Corners.Aggregate(Vector3.Zero, static (sum, corner) => sum + corner) / side.Corners.Length;
            int count = side.Corners.Length, centre = Corner(middle, facing, 1), first = centre + 1;

            // Normals at the corners lean outwards, and their colour is a little lighter, so that worn edges look round without more
            // triangles.
            foreach (var corner in side.Corners)
                Corner(corner, Vector3.Normalize(facing + Vector3.Normalize(Vector3.Transform(corner, rotation)) * .55f), 1.08f);
            for (var i = 0; i < count; i++) shape.Face(centre, first + i, first + (i + 1) % count);

            int Corner(Vector3 at, Vector3 normal, float light)
            {
                var place = Vector3.Transform(at, rotation);

                // Below its middle a stone doesn't narrow again, since it would seem to float.
                if (place.Y < 0) place = new Vector3(place.X, 0, place.Z)
                    * (1 / MathF.Sqrt(MathF.Max(1 - place.Y * place.Y, .56f))) + Vector3.UnitY * place.Y;
                place *= stretch * .54f;
                place.Y += .22f * stretch.Y;
                return shape.Add(place, normal, tint * light * (.68f + .32f * Math.Clamp(place.Y / (stretch.Y * .6f), 0, 1)));
            }
        }
        return shape;
    }
}
