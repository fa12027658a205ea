using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Props;

/// <summary>
/// A ring of sharpened stakes that lean outwards, tied by two rows of rope. A stake looks the same whatever gaps the ring has, so a
/// ring with an open gate can replace a closed one unnoticed.
/// </summary>
public static class Palisade
{
    public const float Radius = 27.5f;

    private const int Seed = 555;

    /// <summary>Number of sides that a stake has.</summary>
    private const int Corners = 5;

    /// <summary>Metres from the middle of a stake to that of the next.</summary>
    private const float Spacing = .4f;

    /// <summary>Usual radius of a stake, and height of a rope, in metres.</summary>
    private const float Thickness = .19f, RopeWidth = .07f;

    /// <summary>Metres above the ground at which the ropes run.</summary>
    private static readonly float[] RopeHeights = [.45f, 1.25f];

    /// <summary>Colours of fresh and of weathered wood, of which each stake has a mixture.</summary>
    private static readonly Vector3 Brown = new(.4f, .31f, .235f), Grey = new(.52f, .455f, .38f);

    private static readonly Vector3 Rope = new(.56f, .47f, .33f);

    /// <summary>Brightness of a stake at its foot, under its tip, and where it was cut to a point.</summary>
    private const float Foot = .5f, Top = 1, Cut = 1.42f;

    /// <summary>Whether a bearing lies in a gap, or at most so many degrees beside it.</summary>
    public static bool InGap(IReadOnlyList<FenceGap>? gaps, float bearing, float slack)
    {
        if (gaps is null) return false;
        foreach (var gap in gaps)
            if (MathF.Abs(Angles.Shortest(bearing, gap.Bearing)) < gap.HalfWidth + slack) return true;
        return false;
    }

    /// <summary>Returns a mesh of two parts: the stakes and the ropes.</summary>
    public static Mesh Build(float radius, IReadOnlyList<FenceGap>? gaps = null)
    {
        var count = (int)MathF.Round(radius * MathF.Tau / Spacing);
        Facets facets = new();
        Dice dice = new(Seed);
        for (var stake = 0; stake < count; stake++)
        {
            var bearing = 360f * stake / count;
            // Each stake draws its numbers even in a gap, so that the others stay the same.
            float thicknessDraw = dice.Next(), heightDraw = dice.Next(), leanDraw = dice.Next();
            var outward = Direction(bearing);
            Vector3 side = new(outward.Z, 0, -outward.X);
            var axis = (Vector3.UnitY + outward * (.08f + .1f * leanDraw) + side * (.08f * (dice.Next() - .5f))).Unit();
            var twist = 72 * dice.Next();
            if (InGap(gaps, bearing, 0)) continue;
            var wood = Vector3.Lerp(Brown, Grey, Noise.Hash(stake, 1)) * (.82f + .26f * Noise.Hash(stake, 2));
            Stake(facets, outward * radius - Vector3.UnitY * .2f, axis, side, twist, Thickness * (.85f + .3f * thicknessDraw),
                1.55f + .6f * heightDraw, wood);
        }
        var stakes = facets.Count;
        foreach (var height in RopeHeights)
            foreach (var offset in (ReadOnlySpan<float>)[-1.05f * Thickness, 1.05f * Thickness])
                Tie(facets, radius + offset + .13f * height, height - RopeWidth / 2, count / 2, offset > 0, gaps);
        return facets.ToMesh("Palisade", stakes);
    }

    private static void Stake(Facets facets, Vector3 foot, Vector3 axis, Vector3 side, float twist, float radius, float height,
        Vector3 wood)
    {
        Vector3 top = foot + axis * height, tip = top + axis * (2.6f * radius);
        Span<Vector3> rim = stackalloc Vector3[Corners + 1];
        // The five sides are 72 degrees apart. The first corner stands twice in the list, which closes the rim.
        for (var i = 0; i <= Corners; i++) rim[i] = Vector3.Transform(side, Rotations.About(axis, twist + 72 * i)) * radius;
        for (var i = 0; i < Corners; i++)
        {
            var (here, next) = (rim[i], rim[i + 1]);
            var face = wood * (i % 2 == 0 ? .92f : 1.05f);
            facets.Add(foot + here, top + here, top + next, here + next, face * Foot, face * Top, face * Top);
            facets.Add(foot + here, top + next, foot + next, here + next, face * Foot, face * Top, face * Foot);
            facets.Add(top + here, tip, top + next, here + next + axis * radius, face * Top * 1.1f, face * Cut, face * Top * 1.1f);
        }
    }

    /// <summary>Adds one side of a rope: a band of many straight parts around the ring, without those in its gaps.</summary>
    /// <param name="isOuter">Whether the band is seen from outside the ring.</param>
    private static void Tie(Facets facets, float radius, float bottom, int parts, bool isOuter, IReadOnlyList<FenceGap>? gaps)
    {
        for (var part = 0; part < parts; part++)
        {
            if (InGap(gaps, (part + .5f) * 360 / parts, 0)) continue;
            Vector3 from = Direction(part * 360f / parts) * radius, to = Direction((part + 1) * 360f / parts) * radius;
            var facing = isOuter ? from : -from;
            Vector3 under = Vector3.UnitY * bottom, over = Vector3.UnitY * (bottom + RopeWidth);
            var rope = Rope * (part % 2 == 0 ? .9f : 1.06f);
            facets.Add(from + under, from + over, to + over, facing, rope * .6f, rope, rope);
            facets.Add(from + under, to + over, to + under, facing, rope * .6f, rope, rope * .6f);
        }
    }

    /// <summary>Returns the direction of a bearing, which is given in degrees from z towards x.</summary>
    private static Vector3 Direction(float bearing)
    {
        var (sin, cos) = MathF.SinCos(bearing * Angles.ToRadians);
        return new(sin, 0, cos);
    }

    /// <summary>Collects triangles that share no vertices, each turned to face a given way.</summary>
    private sealed class Facets
    {
        private readonly List<Vector3> points = [];
        private readonly List<Vector4> colours = [];

        public int Count => points.Count;

        /// <summary>Adds a triangle with a colour for each corner.</summary>
        public void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 facing, Vector3 first, Vector3 second, Vector3 third)
        {
            if (Vector3.Dot(Vector3.Cross(b - a, c - a), facing) < 0) (b, c, second, third) = (c, b, third, second);
            points.AddRange([a, b, c]);
            colours.AddRange([new(first, 1), new(second, 1), new(third, 1)]);
        }

        public Mesh ToMesh(string name, int firstPart) => new Mesh(name)
        {
            Positions = [.. points], Colours = [.. colours],
            Parts = [[.. Enumerable.Range(0, firstPart)], [.. Enumerable.Range(firstPart, points.Count - firstPart)]],
        }.WithNormals().WithBounds();
    }
}
