using System.Numerics;

namespace Content.Shaping;

/// <summary>Flat side of a cut stone: its normal, and its corners in order.</summary>
public readonly record struct Side(Vector3 Facing, Vector3[] Corners);

/// <summary>Makes basic solids, from which other shapes are composed.</summary>
public static class Solids
{
    /// <summary>
    /// Adds a block between two corners, given in the frame's coordinates. Its edges are worn round: a bevel runs along each of them
    /// and shares its vertices with both sides, so that the shading passes smoothly over it.
    /// </summary>
    /// <param name="taper">How much narrower the top is, on each side.</param>
    /// <param name="foot">Brightness of the lowest vertices, relative to the highest.</param>
    /// <param name="hangs">
    /// Whether it juts out over what it lies on. Blocks without a bevel have an underside only then: a low sun would shine through them
    /// otherwise.
    /// </param>
    public static void Block(
        this Shape shape, Matrix4x4 frame, Vector3 low, Vector3 high, Vector3 colour, float bevel = .02f, float taper = 0,
            float foot = .8f, bool hangs = false)
    {
        if (bevel <= 0)
        {
            shape.Box(frame, low, high, colour, taper, foot, hangs);
            return;
        }
        // Each of the eight corners has three vertices, one for each side that meets there. The bits of a corner's number tell on which
        // end of each axis it lies.
        var first = shape.Vertices.Length;
        for (var corner = 0; corner < 8; corner++)
            for (var axis = 0; axis < 3; axis++)
            {
                Vector3 sign = new((corner & 1) * 2 - 1, (corner >> 1 & 1) * 2 - 1, (corner >> 2 & 1) * 2 - 1),
                    inset = new(bevel);
                inset[axis] = 0;
                var normal = Vector3.Zero;
                normal[axis] = sign[axis];
                var place = (low + high) / 2 + sign * ((high - low) / 2 - inset);
                if (sign.Y > 0) place -= new Vector3(sign.X, 0, sign.Z) * taper;
                var light = sign.Y > 0 ? axis == 1 ? 1.08f : 1 : foot;
                shape.Add(Vector3.Transform(place, frame), Vector3.Normalize(Vector3.TransformNormal(normal, frame)),
                    colour * light);
            }

        // Sides, bevels between two of them, and the small triangles where three bevels meet.
        for (var axis = 0; axis < 3; axis++)
        {
            int next = (axis + 1) % 3, third = (axis + 2) % 3;
            for (var side = 0; side < 2; side++)
            {
                Quad(At(side, 0, 0, axis), At(side, 1, 0, axis), At(side, 1, 1, axis), At(side, 0, 1, axis), side == 1);
                for (var other = 0; other < 2; other++)
                    Quad(At(side, other, 0, axis), At(side, other, 1, axis), At(side, other, 1, next), At(side, other, 0, next),
                        side != other);
            }

            // Returns the vertex for one side of a corner, which is given by its ends on the three axes, from this one on.
            int At(int a, int b, int c, int face) => first + ((a << axis) + (b << next) + (c << third)) * 3 + face;
        }
        for (var corner = 0; corner < 8; corner++)
        {
            var vertex = first + corner * 3;
            if (((corner & 1) + (corner >> 1 & 1) + (corner >> 2 & 1)) % 2 == 1) shape.Face(vertex, vertex + 1, vertex + 2);
            else shape.Face(vertex, vertex + 2, vertex + 1);
        }

        void Quad(int a, int b, int c, int d, bool straight)
        {
            if (straight) shape.Face(a, b, c, d);
            else shape.Face(a, d, c, b);
        }
    }

    /// <summary>Adds a block with sharp edges, for things that are never seen from near by.</summary>
    private static void Box(this Shape shape, Matrix4x4 frame, Vector3 low, Vector3 high, Vector3 colour, float taper, float foot, bool hangs)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        for (var i = 0; i < 8; i++)
        {
            var (top, inset) = (i >= 4, i >= 4 ? taper : 0);
            float x = (i & 1) == 0 ? low.X + inset : high.X - inset, z = (i & 2) == 0 ? low.Z + inset : high.Z - inset;
            corners[i] = Vector3.Transform(new(x, top ? high.Y : low.Y, z), frame);
        }
        var middle = Vector3.Transform((low + high) / 2, frame);
        foreach (var (a, b, light) in (ReadOnlySpan<(int, int, float)>)[(0, 1, 1), (1, 3, .95f), (3, 2, 1), (2, 0, .95f)])
            shape.Slab(corners[a], corners[b], corners[b + 4], corners[a + 4], (corners[a] + corners[b + 4]) / 2 - middle,
                colour * light, colour * light * foot);
        shape.Slab(corners[4], corners[5], corners[7], corners[6], corners[4] - corners[0], colour * 1.08f);
        if (!hangs) return;
        // It shares no corner with the sides, so that a simpler mesh for afar still treats both as open sheets and keeps their rims.
        var inside = (corners[4] - corners[0]) * .01f;
        shape.Slab(corners[0] + inside, corners[1] + inside, corners[3] + inside, corners[2] + inside, -inside, colour * foot);
    }

    /// <summary>Adds a body turned on a lathe about the y axis: rings from its foot upwards.</summary>
    public static void Lathe(this Shape shape, Matrix4x4 frame, int sides, params ReadOnlySpan<Ring> rings)
    {
        var first = shape.Vertices.Length;
        for (var ring = 0; ring < rings.Length; ring++)
        {
            Ring under = rings[Math.Max(ring - 1, 0)], over = rings[Math.Min(ring + 1, rings.Length - 1)];
            float rise = over.Height - under.Height, swell = over.Radius - under.Radius;
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * side / sides);
                var normal = Vector3.Normalize(new Vector3(sin * rise, -swell, cos * rise) + new Vector3(sin, 0, cos) * 1e-4f);
                Vector3 place = new(sin * rings[ring].Radius, rings[ring].Height, cos * rings[ring].Radius);
                shape.Add(Vector3.Transform(place, frame), Vector3.Normalize(Vector3.TransformNormal(normal, frame)),
                    rings[ring].Colour);
            }
        }
        shape.Tube(first, rings.Length, sides);
    }

    /// <summary>Returns the sides of what remains of a large block when everything beyond the given planes is cut away.</summary>
    /// <param name="planes">For each plane its direction and, in w, its distance from the middle.</param>
    public static List<Side> Cut(ReadOnlySpan<Vector4> planes)
    {
        List<Side> sides = [];
        for (int i = 0; i < planes.Length; i++)
        {
            Vector3 facing = new(planes[i].X, planes[i].Y, planes[i].Z);
            Vector3 across = Vector3.Normalize(Vector3.Cross(facing, MathF.Abs(facing.Y) < .8f ? Vector3.UnitY : Vector3.UnitX))
                * 4;
            Vector3 along = Vector3.Cross(facing, across);
            Vector3 middle = facing * planes[i].W;
            List<Vector3> corners = [middle - across - along, middle + across - along, middle + across + along,
                middle - across + along];
            for (int other = 0; other < planes.Length && corners.Count > 2; other++)
                if (other != i)
                    corners = Clip(corners, planes[other]);
            if (corners.Count > 2)
                sides.Add(new(facing, [.. corners]));
        }
        return sides;
    }

    private static List<Vector3> Clip(List<Vector3> corners, Vector4 plane)
    {
        List<Vector3> kept = [];
        for (int i = 0; i < corners.Count; i++)
        {
            Vector3 here = corners[i], next = corners[(i + 1) % corners.Count];
            float above = Vector4.Dot(plane with { W = -plane.W }, new(here, 1)),
                nextAbove = Vector4.Dot(plane with { W = -plane.W }, new(next, 1));
            if (above <= 0)
                kept.Add(here);
            if (above < 0 != nextAbove < 0)
                kept.Add(Vector3.Lerp(here, next, above / (above - nextAbove)));
        }
        return kept;
    }
}
