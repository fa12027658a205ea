using System.Numerics;
using static System.MathF;

namespace Content.Shaping;

/// <summary>Makes hard-edged bands that lie close on clay: belts, straps, trims, and cracks in rock.</summary>
public static class Strap
{
    /// <summary>Returns a belt around a body, in the plane through the centre with the given tilt.</summary>
    public static Solid Belt(Clay clay, Vector3 centre, float width, float thickness, int sides = 14, Quaternion? tilt = null)
    {
        var rotation = tilt ?? Quaternion.Identity;
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        var rings = new List<Vector3[]>();
        for (var i = 0; i < sides; i++)
        {
            var angle = Tau * i / sides;
            var outward = Vector3.Transform(new Vector3(Sin(angle), 0, Cos(angle)), rotation);
            var on = centre + outward * Reach(clay, centre, outward);
            rings.Add(Section(on, outward, -up, width, thickness));
        }
        return Loft.Rings(rings, closed: true);
    }

    /// <summary>Returns a band along a path, each point of which is pressed onto the surface.</summary>
    public static Solid Along(Clay clay, IReadOnlyList<Vector3> path, float width, float thickness, bool closed = false) =>
        Along(clay, path, _ => width, thickness, closed);

    /// <summary>Returns a band whose width changes from its start, at 0, to its end, at 1.</summary>
    public static Solid Along(
        Clay clay, IReadOnlyList<Vector3> path, Func<float, float> width, float thickness, bool closed = false)
    {
        var rings = new List<Vector3[]>();
        for (var i = 0; i < path.Count; i++)
        {
            var on = clay.Press(path[i]);
            var outward = clay.Normal(on);
            var before = path[closed ? (i + path.Count - 1) % path.Count : Math.Max(i - 1, 0)];
            var after = path[closed ? (i + 1) % path.Count : Math.Min(i + 1, path.Count - 1)];
            var side = Vector3.Normalize(Vector3.Cross(after - before, outward));
            rings.Add(Section(on, outward, side, width(i / (path.Count - 1f)), thickness));
        }
        return Loft.Rings(rings, closed: closed);
    }

    /// <summary>Returns a flat streak as if painted on the surface, without thickness: two triangles for each step of its path.</summary>
    public static Solid Streak(Clay clay, IReadOnlyList<Vector3> path, Func<float, float> width, float lift)
    {
        var mesh = new Solid();
        for (var i = 0; i < path.Count; i++)
        {
            var on = clay.Press(path[i], lift);
            var along = path[Math.Min(i + 1, path.Count - 1)] - path[Math.Max(i - 1, 0)];
            var side = Vector3.Normalize(Vector3.Cross(along, clay.Normal(on))) * width(i / (path.Count - 1f)) / 2;
            int left = mesh.Point(clay.Press(on - side, lift)), right = mesh.Point(clay.Press(on + side, lift));
            if (i > 0) mesh.Quad(left - 2, right - 2, right, left);
        }
        return mesh;
    }

    /// <summary>Returns the outline of a band where it is cut across. Its outer side is a little narrower, so that its edges slant.</summary>
    private static Vector3[] Section(Vector3 on, Vector3 outward, Vector3 side, float width, float thickness) =>
    [
        on - outward * thickness - side * width / 2,
        on + outward * thickness - side * width * .42f,
        on + outward * thickness + side * width * .42f,
        on - outward * thickness + side * width / 2,
    ];

    /// <summary>Returns the distance from a point inside to the surface, in one direction.</summary>
    public static float Reach(Clay clay, Vector3 centre, Vector3 outward)
    {
        // Each step is a little shorter than the distance, which is only an estimate, so that none passes the surface.
        var reach = 0f;
        for (var i = 0; i < 24; i++) reach -= clay.Distance(centre + outward * reach) * .9f;
        return reach;
    }
}
