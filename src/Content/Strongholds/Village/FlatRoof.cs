using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Village;

/// <summary>Roof of beams under beaten clay, with flat stones along its edges that keep the clay from being washed away.</summary>
internal static class FlatRoof
{
    /// <summary>Metres from the top of the walls to the surface of the roof.</summary>
    public const float Thick = .33f;

    private static readonly Vector3 Loam = new(.71f, .565f, .39f), Grass = new(.5f, .54f, .27f);

    /// <summary>Puts a roof on four walls.</summary>
    public static void Cover(this BuildingParts building, Dice dice, in TowerWalls walls)
    {
        var frame = Matrix4x4.CreateTranslation(walls.Crown);
        var half = walls.Top + new Vector2(.24f);
        for (var beam = .35f - half.X; beam < half.X - .2f; beam += dice.Between(.9f, 1.2f))
            building.Body.Block(frame, new(beam - .09f, -.22f, -half.Y - .32f), new(beam + .09f, -.04f, .2f - half.Y),
                Timber * dice.Between(1, 1.4f), bevel: 0);
        building.Body.Block(frame, new(-half.X, -.04f, -half.Y), new(half.X, .3f, half.Y), Loam * .5f, 0, .03f, .7f, hangs: true);
        TowerWalls rim = new(walls.Crown + new Vector3(0, Thick, 0), half, half, 1);
        Clay(building.Roofs, dice, rim.At, half - new Vector2(.06f));
        for (var side = 0; side < TowerWalls.Sides; side++) Kerb(building.Body, dice, rim, side);
    }

    /// <summary>Adds the clay. Every roof was mended in another year: some are pale and bare, others overgrown from the rim.</summary>
    private static void Clay(Shape shape, Dice dice, Vector3 middle, Vector2 half)
    {
        const int cells = 4;
        var (tint, green, first) = (Loam * dice.Between(.92f, 1.12f), dice.Next(), shape.Vertices.Length);
        var mapping = Matrix3x2.CreateRotation(dice.Next() * MathF.Tau) * Matrix3x2.CreateScale(1 / ClayRoofTexture.Metres);
        for (var row = 0; row <= cells; row++)
            for (var column = 0; column <= cells; column++)
            {
                var at = new Vector2(2f * column / cells - 1, 2f * row / cells - 1);
                var rim = MathF.Max(MathF.Abs(at.X), MathF.Abs(at.Y));
                var colour = Vector3.Lerp(tint * dice.Between(.94f, 1.08f), Grass, green * rim * rim * dice.Next()) * (rim < 1 ? 1 : .7f);
                at *= half;
                shape.Add(new(middle + new Vector3(at.X, 0, at.Y), Vector3.UnitY, new(colour, 1), Vector2.Transform(at, mapping)));
            }
        for (var row = 0; row < cells; row++)
            for (var column = 0; column < cells; column++)
            {
                var a = first + row * (cells + 1) + column;
                shape.Face(a, a + cells + 1, a + cells + 2, a + 1);
            }
    }

    /// <summary>Adds the edge of flat stones, sunk into the clay. No two are of the same size, and a few are missing.</summary>
    private static void Kerb(Shape shape, Dice dice, in TowerWalls rim, int side)
    {
        var end = rim.HalfWidth(side, 0);
        for (float left = -end, right; left < end - .2f; left = right)
        {
            right = left + dice.Between(.5f, 1.05f);
            if (right > end - .3f) right = end;
            if (dice.Chance(.1f)) continue;
            float height = dice.Between(.05f, .13f), protrusion = dice.Between(.03f, .12f), depth = dice.Between(.26f, .42f);
            var tint = Stone * dice.Between(.82f, 1.04f);
            Vector3 a = rim.On(side, left + .02f, height, protrusion), b = rim.On(side, right - .02f, height, protrusion + dice.Around(.03f)),
                c = rim.On(side, right - .04f, -.02f, -depth), d = rim.On(side, left + .03f, -.02f, dice.Around(.06f) - depth),
                drop = new(0, height + .1f, 0);
            shape.Slab(a, b, c, d, Vector3.UnitY, tint);
            shape.Slab(a - drop, b - drop, b, a, TowerWalls.Outward(side), tint * .95f, tint * .75f);
        }
    }

    /// <summary>Adds the round stone with which the clay is rolled firm after rain.</summary>
    public static void Roller(this BuildingParts building, Dice dice, Vector3 at)
    {
        const float half = .5f, radius = .19f;
        var frame = Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateRotationY(dice.Next() * 3)
            * Matrix4x4.CreateTranslation(at + new Vector3(0, radius, 0));
        building.Body.Lathe(frame, 7, new(-half, .02f, Stone * .7f), new(-half, radius, Stone), new(half, radius, Stone),
            new(half, .02f, Stone * .7f));
        var axle = Vector3.TransformNormal(new(0, half + .25f, 0), frame);
        building.Body.Pole(frame.Translation - axle, frame.Translation + axle, startRadius: .04f, endRadius: .04f, Timber);
    }
}
