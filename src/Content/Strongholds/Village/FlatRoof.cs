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

    public static void Cover(this BuildingParts made, Dice dice, in TowerWalls walls)
    {
        var here = Matrix4x4.CreateTranslation(walls.Crown);
        var half = walls.Top + new Vector2(.24f);
        for (var beam = .35f - half.X; beam < half.X - .2f; beam += dice.Between(.9f, 1.2f))
            made.Body.Block(here, new(beam - .09f, -.22f, -half.Y - .32f), new(beam + .09f, -.04f, .2f - half.Y),
                Timber * dice.Between(1, 1.4f), 0);
        made.Body.Block(here, new(-half.X, -.04f, -half.Y), new(half.X, .3f, half.Y), Loam * .5f, 0, .03f, .7f);
        TowerWalls rim = new(walls.Crown + new Vector3(0, Thick, 0), half, half, 1);
        Clay(made.Roofs, dice, rim.At, half - new Vector2(.06f));
        for (var side = 0; side < TowerWalls.Sides; side++) Kerb(made.Body, dice, rim, side);
    }

    /// <summary>Adds the clay. Every roof was mended in another year: some are pale and bare, others overgrown from the rim.</summary>
    private static void Clay(Shape shape, Dice dice, Vector3 middle, Vector2 half)
    {
        const int parts = 4;
        var (tint, green, first) = (Loam * dice.Between(.92f, 1.12f), dice.Next(), shape.Corners.Length);
        var lie = Matrix3x2.CreateRotation(dice.Next() * MathF.Tau) * Matrix3x2.CreateScale(1 / ClayRoofTexture.Metres);
        for (var row = 0; row <= parts; row++)
            for (var column = 0; column <= parts; column++)
            {
                var at = new Vector2(2f * column / parts - 1, 2f * row / parts - 1);
                var rim = MathF.Max(MathF.Abs(at.X), MathF.Abs(at.Y));
                var seen = Vector3.Lerp(tint * dice.Between(.94f, 1.08f), Grass, green * rim * rim * dice.Next()) * (rim < 1 ? 1 : .7f);
                at *= half;
                shape.Add(new(middle + new Vector3(at.X, 0, at.Y), Vector3.UnitY, new(seen, 1), Vector2.Transform(at, lie)));
            }
        for (var row = 0; row < parts; row++)
            for (var column = 0; column < parts; column++)
            {
                var a = first + row * (parts + 1) + column;
                shape.Face(a, a + parts + 1, a + parts + 2, a + 1);
            }
    }

    /// <summary>Adds the edge of flat stones, sunk into the clay. No two are of the same size, and a few are missing.</summary>
    private static void Kerb(Shape shape, Dice dice, in TowerWalls rim, int side)
    {
        var end = rim.Wide(side, 0);
        for (float left = -end, right; left < end - .2f; left = right)
        {
            right = left + dice.Between(.5f, 1.05f);
            if (right > end - .3f) right = end;
            if (dice.Chance(.1f)) continue;
            float high = dice.Between(.05f, .13f), proud = dice.Between(.03f, .12f), deep = dice.Between(.26f, .42f);
            var tint = Stone * dice.Between(.82f, 1.04f);
            Vector3 a = rim.On(side, left + .02f, high, proud), b = rim.On(side, right - .02f, high, proud + dice.Around(.03f)),
                c = rim.On(side, right - .04f, -.02f, -deep), d = rim.On(side, left + .03f, -.02f, dice.Around(.06f) - deep),
                drop = new(0, high + .1f, 0);
            shape.Slab(a, b, c, d, Vector3.UnitY, tint);
            shape.Slab(a - drop, b - drop, b, a, TowerWalls.Outward(side), tint * .95f, tint * .75f);
        }
    }

    /// <summary>Adds the round stone with which the clay is rolled firm after rain.</summary>
    public static void Roller(this BuildingParts made, Dice dice, Vector3 at)
    {
        const float half = .5f, thick = .19f;
        var lie = Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateRotationY(dice.Next() * 3)
            * Matrix4x4.CreateTranslation(at + new Vector3(0, thick, 0));
        made.Body.Lathe(lie, 7, new(-half, .02f, Stone * .7f), new(-half, thick, Stone), new(half, thick, Stone),
            new(half, .02f, Stone * .7f));
        var axle = Vector3.TransformNormal(new(0, half + .25f, 0), lie);
        made.Body.Pole(lie.Translation - axle, lie.Translation + axle, .04f, .04f, Timber);
    }
}
