using System.Numerics;
using static System.MathF;

namespace Content.Shaping;

/// <summary>Makes surfaces over a row of rings: blades, staves, hats, cups, belts and cloth.</summary>
public static class Loft
{
    /// <summary>Joins rings of equal point count to a surface. If the rings climb along z, each must run from x towards y.</summary>
    public static Solid Rings(IReadOnlyList<Vector3[]> rings, bool capStart = true, bool capEnd = true, bool closed = false)
    {
        var mesh = new Solid();
        var count = rings[0].Length;
        foreach (var ring in rings) mesh.Points.AddRange(ring);
        var bands = closed ? rings.Count : rings.Count - 1;
        for (var band = 0; band < bands; band++)
        for (var i = 0; i < count; i++)
        {
            int low = band * count, high = (band + 1) % rings.Count * count, next = (i + 1) % count;
            mesh.Quad(low + i, low + next, high + next, high + i);
        }
        if (!closed && capStart) Cap(mesh, 0, count, reversed: true);
        if (!closed && capEnd) Cap(mesh, (rings.Count - 1) * count, count, reversed: false);
        return mesh;
    }

    /// <summary>Returns the points of a circle in the x-y plane at height z, running from x to y.</summary>
    public static Vector3[] Circle(int sides, float radius, float z = 0, float startDegrees = 0)
    {
        var ring = new Vector3[sides];
        for (var i = 0; i < sides; i++)
        {
            var angle = (startDegrees / 360 + (float)i / sides) * Tau;
            ring[i] = new Vector3(Cos(angle) * radius, Sin(angle) * radius, z);
        }
        return ring;
    }

    /// <summary>Turns a profile of (radius, height) pairs around the z axis.</summary>
    public static Solid Lathe(int sides, params ReadOnlySpan<(float Radius, float Z)> profile)
    {
        var rings = new List<Vector3[]>();
        foreach (var (radius, z) in profile) rings.Add(Circle(sides, radius, z));
        return Rings(rings);
    }

    /// <summary>Makes a rod of changing thickness along a path.</summary>
    public static Solid Rod(int sides, params ReadOnlySpan<(Vector3 Point, float Radius)> path)
    {
        var rings = new List<Vector3[]>();
        for (var i = 0; i < path.Length; i++)
        {
            var along = Vector3.Normalize(path[Math.Min(i + 1, path.Length - 1)].Point - path[Math.Max(i - 1, 0)].Point);
            var helper = Abs(along.Y) < .9f ? Vector3.UnitY : Vector3.UnitX;
            var right = Vector3.Normalize(Vector3.Cross(helper, along));
            var up = Vector3.Cross(along, right);
            var ring = Circle(sides, path[i].Radius, 0, startDegrees: 45);
            for (var side = 0; side < sides; side++) ring[side] = path[i].Point + right * ring[side].X + up * ring[side].Y;
            rings.Add(ring);
        }
        return Rings(rings);
    }

    private static void Cap(Solid mesh, int first, int count, bool reversed)
    {
        for (var i = 1; i < count - 1; i++)
            mesh.Triangle(first, first + (reversed ? i + 1 : i), first + (reversed ? i : i + 1));
    }
}
