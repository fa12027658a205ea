using System.Numerics;
using Engine.Graphics;

namespace Content.Land;

/// <summary>The flat disc of an arena and the ring of plain around it, which sinks towards the valley.</summary>
public static class Disc
{
    /// <summary>Turns a place on the disc into texture coordinates, which stand in x and y.</summary>
    public static readonly Matrix4x4 ToUv = new(
        1 / (2 * Ground.DiscRadius), 0, 0, 0, 0, 0, 0, 0, 0, 1 / (2 * Ground.DiscRadius), 0, 0, .5f, .5f, 0, 1);

    private const int Spokes = 64;

    /// <summary>Metres from the middle to the end of the plain.</summary>
    public const float PlainRadius = 40.5f;

    /// <summary>Metres from the middle to the beginning of the far land, the skirt, which overlaps the plain a little.</summary>
    public const float SkirtRadius = 39.5f;

    /// <summary>Height of the plain where the skirt begins.</summary>
    public const float SkirtHeight = -.45f;

    public static Mesh Floor() => Rings("Ground", [0, 3, 6, 9, 12, 15, 18, 21, 24, 27, 29.5f, Ground.DiscRadius], static _ => 0);

    public static Mesh Plain() => Rings("OuterPlain", [Ground.DiscRadius, 34, 36, 38, SkirtRadius, PlainRadius], HeightAt);

    /// <summary>The water of a pond: a flat disc a metre across.</summary>
    public static Mesh Pond() => Rings("BogPond", [0, .25f, .5f], static _ => 0, textureSize: 1);

    /// <summary>Returns the height of the plain at a distance from the middle.</summary>
    public static float HeightAt(float distance) =>
        SkirtHeight * Engine.Numerics.Smooth.Step(Ground.DiscRadius, SkirtRadius, distance) - .4f * Math.Max(distance - SkirtRadius, 0);

    /// <param name="textureSize">Metres that the texture covers.</param>
    /// <param name="height">Returns the height at a distance from the middle.</param>
    private static Mesh Rings(string name, float[] radii, Func<float, float> height, float textureSize = 2 * Ground.DiscRadius)
    {
        List<Vector3> points = [];
        List<int> triangles = [];
        foreach (var radius in radii)
            for (var spoke = 0; spoke < (radius == 0 ? 1 : Spokes); spoke++)
            {
                var (sin, cos) = MathF.SinCos(spoke * MathF.Tau / Spokes);
                points.Add(new(sin * radius, height(radius), cos * radius));
            }
        var firstOfRing = 0;
        for (var ring = 1; ring < radii.Length; ring++)
        {
            var (inner, outer) = (firstOfRing, firstOfRing + (radii[ring - 1] == 0 ? 1 : Spokes));
            for (var spoke = 0; spoke < Spokes; spoke++)
            {
                var next = (spoke + 1) % Spokes;
                if (radii[ring - 1] == 0) triangles.AddRange([inner, outer + spoke, outer + next]);
                else triangles.AddRange([inner + spoke, outer + spoke, outer + next, inner + spoke, outer + next, inner + next]);
            }
            firstOfRing = outer;
        }
        return new Mesh(name)
        {
            Positions = [.. points],
            Uv0 = [.. points.Select(at => new Vector4(at.X / textureSize + .5f, at.Z / textureSize + .5f, 0, 0))],
            Triangles = [.. triangles],
        }.WithNormals().WithBounds();
    }
}
