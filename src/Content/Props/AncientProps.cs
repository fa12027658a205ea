using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>
/// Old buildings and other things on mountain meadows, as a battle shows them from above. Stone is white and takes the colour of its
/// land.
/// </summary>
public static class AncientProps
{
    private static readonly Vector3 Dark = new(.2f), Wood = new(.36f, .28f, .2f), Cut = new(.6f, .48f, .33f);

    /// <summary>A burial house: a stone chamber with one small opening, under a stepped roof of slabs.</summary>
    public static Shape Crypt(int seed)
    {
        Shape shape = new();
        Dice dice = new(seed);
        float halfWidth = dice.Between(1.15f, 1.4f), halfDepth = dice.Between(1.3f, 1.7f), height = dice.Between(2, 2.6f);
        var frame = Matrix4x4.Identity;
        shape.Block(frame, new(-halfWidth - .15f, -.8f, -halfDepth - .15f), new(halfWidth + .15f, .25f, halfDepth + .15f), Vector3.One * .86f,
            bevel: .05f);
        shape.Block(frame, new(-halfWidth, .2f, -halfDepth), new(halfWidth, height, halfDepth), Vector3.One, .05f, .06f, .72f);
        shape.Slab(new(-.26f, .75f, -halfDepth + .005f), new(.26f, .75f, -halfDepth + .005f), new(.24f, 1.3f, -halfDepth + .02f),
            new(-.24f, 1.3f, -halfDepth + .02f), -Vector3.UnitZ, Dark);
        const int steps = 4;
        for (var step = 0; step < steps; step++)
        {
            var share = step / (float)steps;
            shape.Block(frame, new(-(halfWidth + .2f) * (1 - share), height + step * .42f, -halfDepth - .2f + share * .3f),
                new((halfWidth + .2f) * (1 - share), height + step * .42f + .42f, halfDepth + .2f - share * .3f),
                Vector3.One * dice.Between(.72f, .84f), 0, .2f, .95f, hangs: true);
        }
        return shape;
    }

    /// <summary>A boat for two, a little more than four metres long, with its oars in it.</summary>
    public static Shape Boat()
    {
        const int ribs = 8;
        const float halfLength = 2.1f, halfWidth = .68f;
        Shape shape = new();
        for (var rib = 0; rib < ribs; rib++)
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            {
                Vector3 keel = Keel(rib), nextKeel = Keel(rib + 1), rim = Rim(rib, side), nextRim = Rim(rib + 1, side), outward = new(side, .3f, 0);
                shape.Slab(keel, nextKeel, nextRim, rim, outward, Wood * 1.1f, Wood * .7f);
                shape.Slab(keel + Vector3.UnitY * .06f, nextKeel + Vector3.UnitY * .06f, nextRim, rim, -outward + Vector3.UnitY, Wood * 1.35f,
                    Wood * .55f);
            }
        foreach (var seat in (ReadOnlySpan<float>)[-.9f, .35f])
            shape.Block(Matrix4x4.Identity, new(-.58f, .36f, seat), new(.58f, .42f, seat + .3f), Cut, 0);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            shape.Block(Matrix4x4.CreateRotationY(side * .06f), new(side * .3f - .035f, .45f, -1.6f), new(side * .3f + .035f, .5f, 1.3f),
                Cut * .85f, 0);
        return shape;

        static float At(int rib) => 2f * rib / ribs - 1;

        static Vector3 Keel(int rib) => new(0, .12f * MathF.Pow(At(rib), 4), At(rib) * halfLength * .94f);

        static Vector3 Rim(int rib, float side) =>
            new(side * halfWidth * MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(MathF.Abs(At(rib)), 2.6f))), .5f + .24f * At(rib) * At(rib),
                At(rib) * halfLength);
    }

    /// <summary>A pile of felled trunks.</summary>
    public static Shape Logs(int seed)
    {
        Shape shape = new();
        Dice dice = new(seed);
        for (var row = 0; row < 3; row++)
            for (var log = 0; log < 4 - row; log++)
            {
                var frame = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateRotationY(dice.Around(.04f))
                    * Matrix4x4.CreateTranslation((log - (3 - row) / 2f) * .62f, .24f + row * .5f, dice.Around(.3f));
                var (half, bark) = (dice.Between(2, 2.5f), Wood * dice.Between(.8f, 1.1f));
                shape.Lathe(frame, 7, new(-half - .01f, .02f, Cut), new(-half, .27f, Cut), new(-half, .3f, bark), new(half, .26f, bark * 1.1f),
                    new(half, .23f, Cut), new(half + .01f, .02f, Cut));
            }
        return shape;
    }
}
