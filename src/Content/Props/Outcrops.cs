using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Props;

/// <summary>
/// Landmarks of arenas and roads: stones and burnt-out chimneys that stand where some maps have rocks, and pyres. They are made a
/// metre wide and shown about twice as large, so the tallest rise above all fighters. Stones with the rocks' material are white and
/// take its colour.
/// </summary>
public static class Outcrops
{
    /// <summary>A standing stone, chipped at its top. A broken one lies beside its stump.</summary>
    public static Shape Monolith(int seed, bool broken = false)
    {
        Dice dice = new(seed);
        Shape shape = new();
        var frame = Matrix4x4.CreateRotationZ(dice.Around(.07f)) * Matrix4x4.CreateRotationX(dice.Around(.05f));
        shape.With(Rock.Carve(seed, 6, new(.66f, broken ? .95f : dice.Between(1.9f, 2.4f), .56f)), frame);
        if (broken)
            shape.With(
                Rock.Carve(seed + 1, 5, new(.36f, .7f, .32f)),
                Matrix4x4.CreateRotationZ(1.5f) * Matrix4x4.CreateRotationY(.5f) * Matrix4x4.CreateTranslation(.16f, .1f, .3f));
        return shape;
    }

    /// <summary>Six-sided columns of basalt.</summary>
    public static Shape Columns(int seed)
    {
        Dice dice = new(seed);
        Shape shape = new();
        const float Reach = .155f, Apart = Reach * 1.74f;
        for (var column = 0; column < 7; column++)
        {
            // One column in the middle and six around it, each broken off at a height of its own.
            var (sin, cos) = SinCos(column * Tau / 6);
            var middle = column == 0 ? Vector3.Zero : new Vector3(sin, 0, cos) * Apart;
            var height = column == 0 ? dice.Between(1.45f, 1.75f) : dice.Between(.25f, 1.5f);
            var tint = Vector3.One * dice.Between(.74f, 1.02f);
            Vector3 slant = new(dice.Around(.05f), height, dice.Around(.05f)), top = middle + slant;
            for (var side = 0; side < 6; side++)
            {
                Vector3 from = Corner(side), to = Corner(side + 1), outward = from + to;
                shape.Slab(
                    middle + from - .15f * Vector3.UnitY, middle + to - .15f * Vector3.UnitY, top + to * .96f, top + from * .96f, outward,
                    tint * (.92f + .08f * (side % 3)), tint * .5f);
                shape.Facet(top + from * .96f, top + to * .96f, top + .02f * Vector3.UnitY, Vector3.UnitY, tint * 1.12f);
            }
        }
        return shape;

        static Vector3 Corner(int side)
        {
            var (sin, cos) = SinCos((side + .5f) * Tau / 6);
            return new Vector3(sin, 0, cos) * Reach;
        }
    }

    /// <summary>Slabs of rock that frost has split and tilted, sharp against the sky.</summary>
    public static Shape Shards(int seed)
    {
        Dice dice = new(seed);
        var lean = dice.Between(.16f, .34f);
        return new Shape()
            .With(Rock.Carve(seed, 4, new(.56f, 1.9f, .42f)), Matrix4x4.CreateRotationX(lean) * Matrix4x4.CreateTranslation(.04f, -.05f, -.1f))
            .With(
                Rock.Carve(seed + 1, 4, new(.46f, 1.15f, .4f)),
                Matrix4x4.CreateRotationX(lean * 1.5f) * Matrix4x4.CreateRotationY(dice.Around(.5f))
                    * Matrix4x4.CreateTranslation(-.08f, -.05f, .1f));
    }

    /// <summary>A piece of a sandstone wall: a crag, and the parts that broke off it.</summary>
    public static Shape Crag(int seed)
    {
        Dice dice = new(seed);
        Vector3 sand = new(1.16f, .98f, .82f), shade = new(.98f, .8f, .67f);
        var height = dice.Between(1.6f, 2);
        Shape shape = new();
        shape.With(Rock.Carve(seed, 8, new(.62f, height, .56f), sand), Matrix4x4.CreateRotationZ(dice.Around(.08f)));
        for (var part = 1; part < 3; part++)
            shape.With(
                Rock.Carve(seed + part, 5, new(.5f, height * dice.Between(.4f, .72f), .44f), part == 1 ? shade : sand * .92f),
                Matrix4x4.CreateTranslation(0, 0, .17f) * Matrix4x4.CreateRotationY(part * Spiral.Step + dice.Around(.6f)));
        return shape;
    }

    /// <summary>The hearth and chimney that are left of a burnt house.</summary>
    public static Shape Chimney(int seed)
    {
        Dice dice = new(seed);
        Shape shape = new();
        Vector3 stone = Stonework.Stone * .92f, soot = new(.12f, .1f, .095f), brand = new(.2f, .15f, .12f);
        float low = -.1f, half = .42f;
        for (var course = 0; course < 9; course++)
        {
            var height = dice.Between(.15f, .21f);
            if (course == 4) half = .25f;
            var frame = Matrix4x4.CreateRotationY(dice.Around(.05f)) * Matrix4x4.CreateTranslation(dice.Around(.012f), 0, dice.Around(.012f));
            shape.Block(frame, new(-half, low, -half * .85f), new(half, low + height, half * .85f), stone * dice.Between(.72f, 1.06f), bevel: 0,
                taper: .006f);
            low += height - .004f;
            half -= .008f;
        }
        // The mouth of the fireplace, and a beam that fell against it.
        shape.Block(Matrix4x4.Identity, new(-.2f, 0, .3f), new(.2f, .38f, .365f), soot, 0);
        shape.Block(Matrix4x4.Identity, new(-.28f, .38f, .28f), new(.28f, .47f, .4f), stone * 1.05f, 0);
        shape.Block(
            Matrix4x4.CreateRotationZ(.5f + dice.Around(.12f)) * Matrix4x4.CreateTranslation(.46f, -.05f, -.16f), new(-.045f, 0, -.045f),
            new(.045f, 1.02f, .045f), brand, 0);
        return shape;
    }

    /// <summary>Charred beams that fell across each other. The raised end of each still glows.</summary>
    public static Shape Pyre()
    {
        Dice dice = new(791);
        Shape shape = new();
        Vector3 coal = new(.13f, .1f, .09f), glow = new(1.5f, .5f, .12f);
        for (var beam = 0; beam < 6; beam++)
        {
            float halfThickness = dice.Between(.06f, .09f), halfLength = dice.Between(.55f, 1.05f);
            var frame = Matrix4x4.CreateRotationX(MathF.PI / 2 - dice.Between(.06f, .22f))
                * Matrix4x4.CreateRotationY(beam * 1.1f + dice.Around(.3f)) * Matrix4x4.CreateTranslation(dice.Around(.25f), .02f, dice.Around(.25f));
            shape.Block(frame, new(-halfThickness, -halfLength, -halfThickness), new(halfThickness, halfLength, halfThickness),
                coal * dice.Between(.7f, 1.3f), 0);
            shape.Block(frame, new(-halfThickness * .8f, halfLength - .03f, -halfThickness * .8f),
                new(halfThickness * .8f, halfLength + .012f, halfThickness * .8f), glow * dice.Between(.6f, 1),
                0);
        }
        return shape;
    }
}
