using Content.Shaping;
using static System.MathF;

namespace Battlefield.Campaign.Mountains;

/// <summary>The woods: firs on the slopes and golden crowns in the valleys, each made of a few facets.</summary>
public static class Woods
{
    /// <summary>Edges of the area whose trees some screens show from near by: its largest z and its smallest x coordinate.</summary>
    private const float GroveMostZ = -8, GroveLeastX = -20;

    private static readonly Vector3 Needles = new(.17f, .26f, .19f), Bluish = new(.2f, .31f, .3f);
    private static readonly Vector3[] Leaves =
        [new(.78f, .53f, .16f), new(.7f, .4f, .15f), new(.62f, .5f, .2f), new(.56f, .27f, .14f)];

    /// <summary>
    /// Grows all trees. Those of the area that some screens show from near by are in a shape of their own, and are listed as well.
    /// </summary>
    public static (Shape Woods, Shape Grove, IReadOnlyList<Tree> Trees) Grow(MountainHeights land, Shadows shadows)
    {
        Shape woods = new(), grove = new();
        List<Tree> trees = [];
        Dice dice = new(77);
        for (var z = -64f; z < 78; z += 1.25f + Max(z, 0) * .008f)
            for (var x = -75f - Max(z, 0) * .5f; x < 75 + Max(z, 0) * .5f; x += 1.25f + Max(z, 0) * .008f)
            {
                var foot = land.On(x + dice.Around(.6f), z + dice.Around(.6f));
                var chance = Relief.WoodDensityAt(foot, land.Normal(foot, 1));
                if (!dice.Chance(chance * .8f + (chance > 0 ? .06f : 0))) continue;
                var height = dice.Between(1.05f, 1.9f) * (1 + Max(z, 0) * .004f);
                var isLeafy = Noise.Soft(x / 9 + 50, z / 9) + dice.Around(.25f) - foot.Y * .014f > .42f;
                shadows.Cast(foot, height * (isLeafy ? .28f : .26f), height * (isLeafy ? .75f : .95f), isLeafy ? .35f : 1);
                var isNear = foot.Z < GroveMostZ && foot.X > GroveLeastX;
                if (isNear) trees.Add(new(foot, height, isLeafy));
                var shape = isNear ? grove : woods;
                if (isLeafy) AddCrown(shape, foot, height * .8f, dice.Pick(Leaves) * dice.Between(.85f, 1.15f), dice);
                else AddFir(shape, foot, height, Vector3.Lerp(Needles, Bluish, dice.Next()) * dice.Between(.85f, 1.2f), dice);
            }
        return (woods, grove, trees);
    }

    private static void AddFir(Shape woods, Vector3 foot, float height, Vector3 colour, Dice dice)
    {
        const int sides = 5;
        var turn = dice.Next() * Tau;
        foreach (var (coneFoot, coneTop, coneRadius, brightness) in (ReadOnlySpan<(float, float, float, float)>)[(.1f, .72f, .3f, .86f),
            (.42f, 1, .2f, 1.12f)])
            AddCone(woods, foot + Vector3.UnitY * coneFoot * height, foot + Vector3.UnitY * coneTop * height, coneRadius * height, sides, turn,
                colour * brightness);
    }

    /// <summary>Adds a round crown without a visible trunk: two uneven rings between its bottom and its top.</summary>
    private static void AddCrown(Shape woods, Vector3 foot, float height, Vector3 colour, Dice dice)
    {
        const int sides = 5;
        var turn = dice.Next() * Tau;
        Span<Vector3> rings = stackalloc Vector3[sides * 2];
        for (var i = 0; i < rings.Length; i++)
        {
            var (sin, cos) = SinCos(turn + (i % sides + i / sides * .5f) * Tau / sides);
            var radius = height * (i < sides ? .34f : .36f) * dice.Between(.8f, 1.2f);
            rings[i] = foot + new Vector3(sin * radius, height * (i < sides ? .34f : .7f) * dice.Between(.9f, 1.1f), cos * radius);
        }
        Vector3 top = foot + Vector3.UnitY * height, bottom = foot + Vector3.UnitY * height * .1f,
            middle = foot + Vector3.UnitY * height * .5f;
        for (var side = 0; side < sides; side++)
        {
            var next = (side + 1) % sides;
            Face(bottom, rings[side], rings[next], .66f);
            Face(rings[side], rings[next], rings[sides + side], .88f);
            Face(rings[next], rings[sides + side], rings[sides + next], .98f);
            Face(rings[sides + side], rings[sides + next], top, 1.14f);
        }

        void Face(Vector3 a, Vector3 b, Vector3 c, float brightness) =>
            AddRoundedFacet(woods, a, b, c, middle, colour * brightness * dice.Between(.93f, 1.07f));
    }

    private static void AddCone(Shape woods, Vector3 foot, Vector3 tip, float radius, int sides, float turn, Vector3 colour)
    {
        for (var side = 0; side < sides; side++)
        {
            Vector3 left = On(side), right = On(side + 1);
            AddRoundedFacet(woods, left, right, tip, foot, colour);
        }

        Vector3 On(int side)
        {
            var (sin, cos) = SinCos(turn + side * Tau / sides);
            return foot + new Vector3(sin, 0, cos) * radius;
        }
    }

    /// <summary>Adds a facet whose normals are bent away from the plant's middle, so that it looks round.</summary>
    private static void AddRoundedFacet(Shape woods, Vector3 a, Vector3 b, Vector3 c, Vector3 middle, Vector3 colour)
    {
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        if (Vector3.Dot(normal, a + b + c - 3 * middle) < 0) (b, c, normal) = (c, b, -normal);
        woods.Face(On(a), On(b), On(c));

        int On(Vector3 at) => woods.Add(at, Vector3.Normalize(normal + Vector3.Normalize(at - middle) * .9f), colour);
    }

    public readonly record struct Tree(Vector3 Foot, float Height, bool IsLeafy);
}
