using System.Numerics;
using Content.Places;
using Content.Props;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Puzzle;

/// <summary>Table by the window on an autumn evening: boards, a felt cloth, the tray for sixteen stones, and a bowl of nuts.</summary>
public static class GamingTable
{
    /// <summary>Distance from the middle to the table's edges.</summary>
    private const float Reach = 17;

    /// <summary>Width and thickness of the table's boards.</summary>
    private const float Board = 1.5f, BoardThick = .2f;

    /// <summary>Width and height of the frame around the stones.</summary>
    private const float Rim = .42f, RimHigh = .34f;

    private static readonly Vector3 Oak = new(.255f, .195f, .15f), DarkOak = new(.22f, .16f, .12f), Socket = new(.135f, .1f, .08f),
        Bronze = new(.56f, .42f, .26f), Felt = new(.25f, .115f, .125f), Band = new(.5f, .39f, .25f), Thread = new(.66f, .61f, .51f),
        Clay = new(.5f, .3f, .19f), Nut = new(.4f, .26f, .14f);

    /// <summary>Builds the table around the middle of a square board with this many cells a side. The stones stand at height 0.</summary>
    public static void Lay(Transform under, int cells, float spacing)
    {
        Shape wood = new(), stone = new();
        Top(wood);
        Cloth(wood, cells * spacing / 2 + Rim + .8f);
        Tray(wood, stone, cells, spacing);
        Bowl(stone, new(3.1f, -.2f, -4.3f));
        under.Show(wood.ToMesh("Table"), SharedMaterials.Timber);
        under.Show(stone.ToMesh("Things on the table"), SharedMaterials.Masonry);
        Window(under);
    }

    /// <summary>Adds the planks, which run away from a player who sits at the board's corner.</summary>
    private static void Top(Shape shape)
    {
        Dice dice = new(21);
        var frame = Matrices.Turned(MathF.PI / 4);
        shape.Block(frame, new(-Reach, -.6f, -Reach), new(Reach, -.26f, Reach), Socket * .5f, bevel: 0);
        for (var x = -Reach; x < Reach; x += Board)
        {
            var tint = Oak * dice.Between(.82f, 1.2f);
            for (var z = -Reach - dice.Between(0, 9); z < Reach;)
            {
                var end = z + dice.Between(9, 15);
                shape.Block(
                    frame, new(x + .02f, -.2f - BoardThick, z + .015f), new(x + Board - .02f, -.2f + dice.Around(.006f), end),
                    tint * dice.Between(.93f, 1.07f), .03f);
                z = end;
            }
        }
    }

    /// <summary>Adds a felt cloth with a border of triangles, as laid on chests and given to brides.</summary>
    private static void Cloth(Shape shape, float half)
    {
        const float high = -.17f, above = .004f, border = .5f;
        shape.Block(Matrix4x4.Identity, new(-half, -.2f, -half), new(half, high, half), Felt, .012f);
        for (var side = 0; side < 4; side++)
        {
            var frame = Matrices.Turned(side * MathF.PI / 2);
            Stripe(border + .1f, .05f, Thread);
            Stripe(.1f, .06f, Band);
            var count = (int)(2 * (half - border) / .42f);
            var width = 2 * (half - border) / count;
            for (var i = 0; i < count; i++)
            {
                var left = -half + border + i * width;
                shape.Facet(
                    At(left, half - .2f), At(left + width, half - .2f), At(left + width / 2, half - border + .02f), Vector3.UnitY,
                    i % 2 == 0 ? Band : Thread);
            }
            for (var i = 0; i < 46; i++)
            {
                var x = float.Lerp(-half, half, (i + .5f) / 46);
                shape.Block(frame, new(x - .018f, -.2f, half), new(x + .018f, -.185f, half + .2f), Thread * .8f, .004f);
            }

            void Stripe(float inside, float width, Vector3 colour) => shape.Slab(
                At(-half + inside, half - inside), At(half - inside, half - inside), At(half - inside, half - inside - width),
                At(-half + inside, half - inside - width), Vector3.UnitY, colour);

            Vector3 At(float x, float z) => Vector3.Transform(new(x, high + above, z), frame);
        }
    }

    /// <summary>Adds the tray: a frame that looks mitred, and a hollow for each stone.</summary>
    private static void Tray(Shape wood, Shape metal, int cells, float spacing)
    {
        var half = cells * spacing / 2 + .06f;
        wood.Block(Matrix4x4.Identity, new(-half, -.17f, -half), new(half, -.05f, half), DarkOak * .7f, .01f);
        for (var row = 0; row < cells; row++)
            for (var column = 0; column < cells; column++)
            {
                var middle = new Vector3(row - (cells - 1) / 2f, 0, column - (cells - 1) / 2f) * spacing;
                var size = new Vector3(NumberStone.Side / 2 + .01f, 0, NumberStone.Side / 2 + .01f);
                wood.Block(Matrix4x4.Identity, middle - size - new Vector3(0, .1f, 0), middle + size - new Vector3(0, .02f, 0), Socket, .02f);
            }
        for (var side = 0; side < 4; side++)
        {
            var frame = Matrices.Turned(side * MathF.PI / 2);
            wood.Block(frame, new(-half - Rim, -.17f, half), new(half, RimHigh, half + Rim), DarkOak * (side % 2 == 0 ? 1 : 1.12f), .05f);
            // Each side bears an arrow, since stones can be pushed in that direction.
            foreach (var end in (ReadOnlySpan<float>)[-1, 1])
                wood.Block(
                    frame, new(MathF.Min(end * .42f, end * (half - .1f)), RimHigh - .01f, half + .18f),
                    new(MathF.Max(end * .42f, end * (half - .1f)), RimHigh + .01f, half + .23f), Bronze * .8f, .004f);
            wood.Facet(Arrow(-.17f, .12f), Arrow(.17f, .12f), Arrow(0, .32f), Vector3.UnitY, Bronze);
            metal.Lathe(
                Matrices.Moved(-half - Rim / 2, RimHigh, half + Rim / 2) * frame, 10,
                new(Height: -.02f, Radius: .15f, Bronze * .7f), new(.03f, .15f, Bronze), new(.08f, .1f, Bronze * 1.3f),
                new(.1f, .005f, Bronze * 1.5f));

            Vector3 Arrow(float x, float fromEdge) => Vector3.Transform(new(x, RimHigh + .006f, half + fromEdge), frame);
        }
    }

    private static void Bowl(Shape shape, Vector3 at)
    {
        var frame = Matrices.Moved(at);
        shape.Lathe(frame, 20,
            new(0, .42f, Clay * .6f), new(.06f, .45f, Clay * .8f), new(.3f, .82f, Clay), new(.56f, .95f, Clay * 1.1f), new(.62f, .95f, Clay * 1.25f),
            new(.62f, .88f, Clay * 1.1f), new(.5f, .86f, Clay * .7f), new(.2f, .6f, Clay * .4f), new(.16f, .01f, Clay * .35f));
        Dice dice = new(5);
        for (var i = 0; i < 17; i++)
        {
            var (sin, cos) = MathF.SinCos(i * Spiral.Step);
            var distance = .72f * MathF.Sqrt(i / 17f);
            var nut = Matrices.Sized(dice.Between(.14f, .19f)) * Matrices.Moved(sin * distance, .52f - distance * .12f, cos * distance) * frame;
            shape.With(Rock.Carve(i + 3, 9, new(1, .9f, 1), Nut * dice.Between(.8f, 1.25f)), nut);
        }
    }

    /// <summary>Adds a window that is never drawn: it only shapes the evening light by the shadow of its bars.</summary>
    private static void Window(Transform under)
    {
        Shape bars = new();
        const float distance = 13, high = 10.4f;
        var frame = Matrices.Turned(MathF.PI * .625f);
        Bar(-30, -5.4f, -6, 30);
        Bar(6.6f, 30, -6, 30);
        Bar(-5.4f, 6.6f, high + 4.6f, 30);
        Bar(-5.4f, 6.6f, -6, high - 5.4f);
        Bar(.35f, .75f, -6, 30);
        Bar(-5.4f, 6.6f, high - .4f, high);
        var wall = under.Show(bars.ToMesh("Window"), SharedMaterials.Timber);
        wall.Shadows = ShadowMode.Only;

        void Bar(float left, float right, float low, float top) =>
            bars.Block(frame, new(left, low, distance), new(right, top, distance + .3f), Vector3.One, 0);
    }
}
