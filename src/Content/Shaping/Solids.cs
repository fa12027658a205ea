using System.Numerics;

namespace Content.Shaping;

/// <summary>One flat side of a cut stone: the way it faces and its corners in order.</summary>
public readonly record struct Side(Vector3 Facing, Vector3[] Corners);

/// <summary>Solid bodies that other shapes are made from.</summary>
public static class Solids
{
    /// <summary>What is left of a large block when everything beyond the given planes is cut away.</summary>
    /// <param name="planes">Each a direction and, in w, how far from the middle the cut runs.</param>
    public static List<Side> Cut(ReadOnlySpan<Vector4> planes)
    {
        List<Side> sides = [];
        for (int i = 0; i < planes.Length; i++)
        {
            Vector3 facing = new(planes[i].X, planes[i].Y, planes[i].Z);
            Vector3 across = Vector3.Normalize(Vector3.Cross(facing, MathF.Abs(facing.Y) < .8f ? Vector3.UnitY : Vector3.UnitX)) * 4;
            Vector3 along = Vector3.Cross(facing, across);
            Vector3 middle = facing * planes[i].W;
            List<Vector3> corners = [middle - across - along, middle + across - along, middle + across + along, middle - across + along];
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
            float above = Vector4.Dot(plane with { W = -plane.W }, new(here, 1)), nextAbove = Vector4.Dot(plane with { W = -plane.W }, new(next, 1));
            if (above <= 0)
                kept.Add(here);
            if (above < 0 != nextAbove < 0)
                kept.Add(Vector3.Lerp(here, next, above / (above - nextAbove)));
        }
        return kept;
    }
}
