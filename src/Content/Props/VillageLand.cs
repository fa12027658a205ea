using System.Numerics;
using Content.Land;
using Content.Shaping;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;
using static Content.Props.Matrices;

namespace Content.Props;

/// <summary>
/// The land of the village: a knoll with three terraces that curve around it, held by dry walls, with steps between them. The camera
/// looks along the z axis.
/// </summary>
public static class VillageLand
{
    /// <summary>Metres from the middle to the end of the land.</summary>
    public const float Reach = 58;

    /// <summary>Metres along each side of the square that the land's mask covers.</summary>
    public const float MaskSide = 88;

    /// <summary>Pixels along each side of that square.</summary>
    private const int MaskPixels = 512;

    /// <summary>Metres from the middle to the foot of the knoll.</summary>
    private const float KnollEnd = 39.5f;

    /// <summary>For each terrace: where it begins in the middle, how much it rises, and from where to where a wall holds it.</summary>
    private static readonly (float Edge, float Rise, float Left, float Right)[] Terraces =
        [(-5.5f, 2.2f, -11.5f, 17), (5, 2.4f, -18, 12.5f), (14.5f, 2.3f, -13, 15)];

    /// <summary>Place and width of the steps that lead up to each terrace.</summary>
    private static readonly (float X, float Width)[] Steps = [(2.6f, 2.1f), (.2f, 1.8f), (1.4f, 1.8f)];

    /// <summary>Paths that feet have worn: from the valley to the hearth, the smithy and the tower, and to each door.</summary>
    private static readonly Vector2[][] Paths =
    [
        [new(9, -40), new(7, -28), new(3.5f, -19), new(1.6f, -13), new(2.6f, -7.5f), new(2.6f, -4), new(-.6f, -1.5f), new(.2f, 3)],
        [new(.2f, 3), new(.2f, 7), new(.4f, 9.5f), new(1.4f, 13), new(1.4f, 16.5f), new(1, 19)],
        [new(2.6f, -4), new(7, -1.5f), new(13, 0)], [new(-1, -1.5f), new(-6, -1.8f), new(-13, .5f)],
        [new(-1, 9.5f), new(-9, 9.2f)], [new(-1, 9.5f), new(9, 9)], [new(1.6f, -13), new(-9, -12), new(-18, -9)],
    ];

    /// <summary>Places where feet have worn away the grass, each with its radius.</summary>
    private static readonly Vector3[] Yards = [new(-1.2f, -12.5f, 3.6f), new(-5, -.8f, 4.2f), new(1.4f, 20.3f, 5.2f)];

    /// <summary>Returns the height of the ground.</summary>
    public static float HeightAt(float x, float z)
    {
        float along = z - Bend(x), fromMiddle = Sqrt(x * x + z * z), height = .5f * Smooth.Step(-34, -18, along);
        foreach (var (edge, rise, left, right) in Terraces)
        {
            // Beyond its wall a terrace ends in a grassy bank.
            var soft = .12f + 1.9f * Smooth.Step(-1, 5, Max(left - x, x - right));
            height += rise * Math.Clamp((along - edge + soft) / (2 * soft), 0, 1) + .25f * Smooth.Step(edge, edge + 9, along);
        }
        height += .35f * (Noise.Layered(x * .13f + 5, z * .13f, 2) - .5f);
        return float.Lerp(-.45f, height, Smooth.Step(KnollEnd, 27, fromMiddle)) - .4f * Max(fromMiddle - KnollEnd, 0);
    }

    /// <summary>Returns the place on the ground.</summary>
    public static Vector3 On(float x, float z) => new(x, HeightAt(x, z), z);

    /// <summary>
    /// Returns where the wall of a terrace stands at x. The number after the last terrace stands for the fence before the village.
    /// </summary>
    public static float FootOf(int terrace, float x) => terrace < Terraces.Length ? Terraces[terrace].Edge + Bend(x) - .42f : -17 + Bend(x);

    /// <summary>Returns how worn the ground is, from 0 to 1.</summary>
    public static float Worn(float x, float z)
    {
        // The edges of paths are irregular.
        var place = new Vector2(x, z) + 1.3f * new Vector2(Noise.Layered(x * .5f, z * .5f, 2) - .5f, Noise.Layered(x * .5f + 40, z * .5f, 2) - .5f);
        float worn = 0;
        foreach (var path in Paths)
            for (var i = 0; i + 1 < path.Length; i++)
            {
                Vector2 stretch = path[i + 1] - path[i];
                var nearest = path[i] + stretch * Math.Clamp(Vector2.Dot(place - path[i], stretch) / stretch.LengthSquared(), 0, 1);
                worn = Max(worn, Smooth.Step(1.15f, .3f, Vector2.Distance(place, nearest)));
            }
        foreach (var yard in Yards) worn = Max(worn, Smooth.Step(yard.Z, yard.Z * .45f, Vector2.Distance(place, new(yard.X, yard.Y))));
        return worn;
    }

    /// <summary>Paints the mask that tells the ground's shader where it is dry (red), worn (green) and bare (blue).</summary>
    public static Texture Mask()
    {
        var pixels = new byte[MaskPixels * MaskPixels * 4];
        AllCores.For(0, MaskPixels, row =>
        {
            var z = ((row + .5f) / MaskPixels - .5f) * MaskSide;
            for (var column = 0; column < MaskPixels; column++)
            {
                var x = ((column + .5f) / MaskPixels - .5f) * MaskSide;
                var pixel = (row * MaskPixels + column) * 4;
                pixels[pixel] = (byte)(255 * Dry(x, z));
                pixels[pixel + 1] = (byte)(255 * Worn(x, z));
                pixels[pixel + 2] = (byte)(90 * Smooth.Step(.58f, .72f, Noise.Layered(x * .24f, z * .24f + 9, 2)));
                pixels[pixel + 3] = 255;
            }
        });
        return new(MaskPixels, MaskPixels, pixels, name: "VillageMask") { Repeats = false };
    }

    /// <summary>Grows grass where it is seen from nearby: on the green around the hearth and between the lower houses.</summary>
    public static List<Mesh> Grass()
    {
        const int cells = 96;
        const float extent = 24;
        byte[] cover = new byte[cells * cells], tone = new byte[cells * cells], dry = new byte[cells * cells];
        AllCores.For(0, cells, row =>
        {
            for (var column = 0; column < cells; column++)
            {
                float x = ((column + .5f) / cells * 2 - 1) * extent, z = ((row + .5f) / cells * 2 - 1) * extent, along = z - Bend(x);
                var near = Smooth.Step(-25, -20, along) * Smooth.Step(4.6f, 3.5f, along) * Smooth.Step(20, 10, Abs(x));
                if (Terraces.Any(terrace => Abs(along - terrace.Edge + .2f) < .45f)) near = 0;
                var cell = row * cells + column;
                (cover[cell], tone[cell], dry[cell]) = ((byte)(255 * near * (1 - Worn(x, z))), 150, (byte)(255 * Dry(x, z)));
            }
        });
        var chunks = Meadow.Grow(new(extent, cells, cover, tone, dry, new byte[cells * cells]), tuftsPerSquareMetre: 6.5f, chunkSize: 16);
        return [.. chunks.Select(static chunk => Lifted(chunk.Mesh))];
    }

    /// <summary>Raises grass that was grown on level ground to the height of the land.</summary>
    private static Mesh Lifted(Mesh grass)
    {
        for (var i = 0; i < grass.Positions.Length; i++)
        {
            var root = grass.Positions[i];
            grass.Positions[i].Y += HeightAt(root.X, root.Z);
        }
        grass.Bounds = Meadow.Around(grass);
        return grass;
    }

    /// <summary>Returns how dry the ground is, from 0 to 1.</summary>
    private static float Dry(float x, float z) => Math.Clamp(.6f + (Noise.Layered(x * .1f + 3, z * .1f, 3) - .5f) * 1.7f, 0, 1);

    /// <summary>Builds the ground. Its rows follow the terraces, so that each edge is sharp with few triangles.</summary>
    public static Mesh Ground()
    {
        const int columns = 76;
        List<float> rows = [];
        for (float along = -Reach - 1; along < Reach + 1; along += 1.5f)
            if (!Terraces.Any(terrace => Abs(along - terrace.Edge) < .8f)) rows.Add(along);
        foreach (var (edge, _, _, _) in Terraces) rows.AddRange([edge - .8f, edge - .13f, edge + .13f, edge + .8f]);
        rows.Sort();
        List<Vector3> points = [];
        List<int> triangles = [];
        foreach (var along in rows)
            for (var column = 0; column <= columns; column++)
            {
                float x = (2f * column / columns - 1) * (Reach + .5f), z = along + Bend(x) * Smooth.Step(30, 16, Abs(along));
                points.Add(On(x, z));
            }
        for (var row = 0; row + 1 < rows.Count; row++)
            for (var column = 0; column < columns; column++)
            {
                int a = row * (columns + 1) + column, b = a + columns + 1;
                var middle = (points[a] + points[b + 1]) / 2;
                if (middle.X * middle.X + middle.Z * middle.Z < Reach * Reach) triangles.AddRange([a, b, b + 1, a, b + 1, a + 1]);
            }
        var mesh = new Mesh("VillageGround") { Positions = [.. points], Triangles = [.. triangles] }.WithNormals().WithBounds();
        // Walls hide the edges of the terraces, whose steep normals would only darken the ground beside them.
        for (var i = 0; i < mesh.Normals.Length; i++) mesh.Normals[i] = Vector3.Normalize(mesh.Normals[i] + 1.5f * Vector3.UnitY);
        return mesh;
    }

    /// <summary>Builds the walls that hold the terraces, and the steps through them.</summary>
    public static Shape Walls()
    {
        Shape shape = new();
        Dice dice = new(17);
        for (var terrace = 0; terrace < Terraces.Length; terrace++)
        {
            var (_, rise, start, end) = Terraces[terrace];
            var width = end - start;
            var (door, breadth) = Steps[terrace];
            shape.Wall(dice, width, Face, Top, Stonework.Stone * .9f);
            for (var along = .3f; along < width - .3f; along += .62f)
                if (Top(along) > .5f) Cap(Face(along, Top(along)), Face(along + .1f, Top(along + .1f)));
            Flight(Foot(door), breadth, rise + .3f);

            Vector3 Foot(float x) => On(x, FootOf(terrace, x));

            Vector3 Face(float along, float up) => Foot(along + start) + new Vector3(0, up - .4f, .09f * up);

            // The wall ends where the terrace that it holds is low.
            float Top(float along)
            {
                var foot = Foot(along + start);
                var held = HeightAt(foot.X, foot.Z + .6f) - foot.Y;
                return held < .7f ? 0 : held + .65f;
            }
        }
        return shape;

        // Adds one of the flat stones on top of a wall.
        void Cap(Vector3 at, Vector3 next) => shape.Block(
            Turned(-Atan2(next.Z - at.Z, next.X - at.X) + dice.Around(.06f)) * Moved(at),
            new(-.3f, -.08f, -.14f), new(.3f, .06f + dice.Around(.05f), .4f), Stonework.Stone * dice.Between(.85f, 1.08f), bevel: .04f);

        void Flight(Vector3 foot, float width, float rise)
        {
            var count = (int)Ceiling(rise / .27f);
            for (var step = 0; step < count; step++)
            {
                var low = foot + new Vector3(0, step * rise / count, .45f - (count - step) * .36f);
                shape.Block(
                    Turned(dice.Around(.03f)) * Moved(low), new(-width / 2 + dice.Around(.08f), -1.2f, 0),
                    new(width / 2 + dice.Around(.08f), rise / count, .6f), Stonework.Stone * dice.Between(.88f, 1.04f), .05f, 0, .7f);
            }
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                shape.Block(Moved(foot), new(side * (width / 2 + .2f) - .2f, -1, -count * .2f), new(side * (width / 2 + .2f) + .2f, rise * .55f, .4f),
                    Stonework.Stone * .82f, .06f, .03f);
        }
    }

    /// <summary>Returns how far the terraces bend away from the camera at x, in metres along z.</summary>
    private static float Bend(float x) => .011f * x * x + .5f * Sin(x * .23f + 1);
}
