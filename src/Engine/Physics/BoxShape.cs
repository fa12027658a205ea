using System.Numerics;

namespace Engine.Physics;

/// <summary>A turned box, given by its rotation and half its size.</summary>
internal readonly record struct BoxShape(Quaternion Rotation, Vector3 Half) : IShape
{
    public Gap Near(Vector3 centre, Vector3 half)
    {
        var toBox = Quaternion.Conjugate(Rotation);
        centre = Vector3.Transform(centre, toBox);
        if (half != Vector3.Zero)
        {
            half = Vector3.Transform(half, toBox);
            var nearest = centre + half * NearestShare(centre, half);
            if (nearest == Vector3.Clamp(nearest, -Half, Half)) return Through(centre, half);
            (centre, half) = (nearest, Vector3.Zero);
        }
        var surface = Vector3.Clamp(centre, -Half, Half);
        var way = centre - surface;
        var distance = way.Length();
        if (distance > Shapes.Touching) return Out(distance, way / distance, surface);
        return Through(centre, half);
    }

    /// <summary>Returns the side of the box at a place on its surface; at an edge, the side that looks up the most.</summary>
    public Vector3 FaceAt(Vector3 point, Vector3 up)
    {
        point = Vector3.Transform(point, Quaternion.Conjugate(Rotation));
        up = Vector3.Transform(up, Quaternion.Conjugate(Rotation));
        var best = -Vector3.Normalize(up);
        for (var axis = 0; axis < 3; axis++)
        {
            // Half a centimetre is allowed for rounding.
            if (MathF.Abs(point[axis]) < Half[axis] - .005f) continue;
            var face = Vector3.Zero;
            face[axis] = MathF.Sign(point[axis]);
            if (Vector3.Dot(face, up) > Vector3.Dot(best, up)) best = face;
        }
        return Vector3.Transform(best, Rotation);
    }

    private Gap Out(float distance, Vector3 normal, Vector3 point) =>
        new(distance, Vector3.Transform(normal, Rotation), Vector3.Transform(point, Rotation));

    /// <summary>Returns the shortest way out for a line that runs through the box: past the nearest of its six sides.</summary>
    private Gap Through(Vector3 centre, Vector3 half)
    {
        var depth = Half + Vector3.Abs(half) - Vector3.Abs(centre);
        var axis = depth.X < depth.Y ? depth.X < depth.Z ? 0 : 2 : depth.Y < depth.Z ? 1 : 2;
        var normal = Vector3.Zero;
        normal[axis] = centre[axis] < 0 ? -1 : 1;
        var point = Vector3.Clamp(centre, -Half, Half);
        point[axis] = Half[axis] * normal[axis];
        return Out(-depth[axis], normal, point);
    }

    /// <summary>
    /// Returns where along a line the box is nearest. The growth of the squared distance rises with the share and bends only where the
    /// line passes a side's plane, so between two such places its zero is found by proportion.
    /// </summary>
    private float NearestShare(Vector3 centre, Vector3 half)
    {
        float low = -1, high = 1, atLow = Growth(centre, half, low), atHigh = Growth(centre, half, high);
        if (atLow >= 0) return low;
        if (atHigh <= 0) return high;
        for (var side = 0; side < 6; side++)
        {
            var axis = side >> 1;
            if (half[axis] == 0) continue;
            var share = ((side & 1) == 0 ? Half[axis] - centre[axis] : -Half[axis] - centre[axis]) / half[axis];
            if (share <= low || share >= high) continue;
            var growth = Growth(centre, half, share);
            if (growth == 0) return share;
            if (growth < 0) (low, atLow) = (share, growth);
            else (high, atHigh) = (share, growth);
        }
        return low - atLow * (high - low) / (atHigh - atLow);
    }

    private float Growth(Vector3 centre, Vector3 half, float share)
    {
        var place = centre + half * share;
        return Vector3.Dot(half, place - Vector3.Clamp(place, -Half, Half));
    }
}
