using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static Content.Props.Matrices;
using static Content.Props.VillageHouse;

namespace Content.Props;

/// <summary>The family's tower in each of its tiers: three times a building site with scaffolds, and at last complete.</summary>
public static class VillageTower
{
    public const int Tiers = 4;

    /// <summary>Height of the complete tower, in metres.</summary>
    private const float Size = 17;

    /// <summary>Share of the tower's height that the shaft of a <see cref="Watchtower"/> has.</summary>
    private const float ShaftShare = .727f;

    /// <summary>Share of the shaft that stands in each tier.</summary>
    private static readonly float[] Built = [.3f, .55f, .8f, 1];

    /// <summary>Returns the metres that a tier is high.</summary>
    public static float Height(int tier) => tier == Tiers - 1 ? Size : Built[tier] * ShaftShare * Size;

    /// <summary>Builds a tier, from 0 to the complete tower.</summary>
    public static Shape Raise(int tier)
    {
        Shape shape = new();
        shape.With(Watchtower.Raise(Built[tier]), Sized(Size) * Turned(MathF.PI));
        Base(shape);
        if (tier < Tiers - 1) Site(shape, Height(tier), new(tier + 5));
        return shape;
    }

    /// <summary>Adds the step on which the tower stands.</summary>
    private static void Base(Shape shape) =>
        shape.Block(Matrix4x4.Identity, new(-2.9f, -1.5f, -2.9f), new(2.9f, .22f, 2.9f), Stonework.Stone * .8f, bevel: .1f, taper: .05f, foot: .6f);

    /// <summary>Adds a building site: planks in the open shaft, scaffolds in front, a hoist, and stones that lie ready.</summary>
    private static void Site(Shape shape, float height, Dice dice)
    {
        var frame = Matrix4x4.Identity;
        var half = HalfAt(height);
        for (var plank = 0; plank < 8; plank++)
        {
            var x = float.Lerp(-half, half, plank / 8f);
            shape.Block(frame, new(x + .02f, height - .5f, -half + .1f), new(x + half / 4 - .02f, height - .4f, half - .1f),
                Beam * dice.Between(.8f, 1.2f), .015f);
        }
        // The course that is being laid.
        for (var side = 0; side < 4; side++)
            for (var x = -half; x < half - .3f;)
            {
                var width = MathF.Min(dice.Between(.45f, .9f), half - x);
                if (dice.Chance(.72f))
                    shape.Block(Turned(side * MathF.PI / 2), new(x + .02f, height - .35f, half - .5f),
                        new(x + width - .02f, height + dice.Between(.04f, .34f), half), Stonework.Stone * dice.Between(.85f, 1.1f), .04f);
                x += width;
            }
        Scaffold(shape, height, half, dice);
        // The hoist: a post, an arm, a rope with a basket.
        shape.Block(frame, new(half * .3f - .09f, height - .5f, -.09f), new(half * .3f + .09f, height + 2.3f, .09f), Beam * 1.1f, .02f);
        shape.Block(Rolled(-.12f) * Moved(half * .3f, height + 2.1f, 0), new(-1, -.07f, -.08f), new(half + 1.5f, .07f, .08f), Beam * 1.2f, .02f);
        var rope = half * 1.3f + 1.35f;
        shape.Block(frame, new(rope - .015f, height * .55f, -.015f), new(rope + .015f, height + 1.9f, .015f), new(.55f, .46f, .32f), .004f);
        shape.Lathe(Moved(rope, height * .55f - .45f, 0), 8, new(Height: 0, Radius: .24f, Beam), new(.45f, .36f, Beam * 1.3f),
            new(.4f, .3f, Stonework.Stone * .7f), new(.5f, .01f, Stonework.Stone));
        for (var stone = 0; stone < 9; stone++)
        {
            var stoneFrame = Turned(dice.Next() * 3) * Moved(-4.6f + stone % 3 * .68f + dice.Around(.08f), stone / 6 * .55f,
                -2.6f + stone / 3 % 2 * .62f + dice.Around(.06f));
            shape.Block(stoneFrame, new(-.3f, -.25f, -.22f), new(.3f, .32f, .22f), Stonework.Stone * dice.Between(.85f, 1.12f), .05f);
        }
    }

    private static void Scaffold(Shape shape, float height, float half, Dice dice)
    {
        const float storey = 2.4f;
        float front = -3.35f, back = -2.55f;
        var frame = Matrix4x4.Identity;
        var top = height + .6f;
        foreach (var x in (ReadOnlySpan<float>)[-2.2f, 0, 2.2f])
            foreach (var z in (ReadOnlySpan<float>)[front, back])
                shape.Block(Rolled(dice.Around(.012f)), new(x - .06f, -.6f, z - .06f), new(x + .06f, top + dice.Between(0, .7f), z + .06f),
                    Beam * dice.Between(1, 1.3f), .02f);
        for (var floor = MathF.Min(storey, height - .4f); floor < top; floor += storey)
        {
            foreach (var z in (ReadOnlySpan<float>)[front, back])
                shape.Block(frame, new(-2.5f, floor - .1f, z - .05f), new(2.5f, floor, z + .05f), Beam * 1.15f, .015f);
            for (var plank = 0; plank < 3; plank++)
                shape.Block(frame, new(-2.35f - dice.Next() * .3f, floor, front + .02f + plank * .27f),
                    new(2.35f + dice.Next() * .3f, floor + .06f, front + .26f + plank * .27f), Beam * dice.Between(1.1f, 1.5f), .015f);
            shape.Block(Rolled(.82f) * Moved(-2.2f, floor - storey + .1f, front - .07f), new(0, -.04f, -.03f), new(3.2f, .04f, .03f), Beam * 1.2f,
                .012f);
        }
        // A tie into the wall, which holds the scaffold.
        shape.Block(frame, new(-.05f, top - .8f, front), new(.05f, top - .7f, -half + .3f), Beam, .015f);
    }

    /// <summary>Returns half of the shaft's width at a height.</summary>
    private static float HalfAt(float height) =>
        float.Lerp(Watchtower.HalfFoot, Watchtower.HalfTop, height / (ShaftShare * Size)) * Size / Watchtower.Height;
}
