using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>Fireplaces: a bronze bowl on three legs, a ring of stones with logs, a hearth.</summary>
public static class Fireplaces
{
    private static readonly Vector3 Iron = new(.2f, .18f, .17f), Bronze = new(.42f, .3f, .19f), Coal = new(1.9f, .55f, .14f),
        Log = new(.3f, .22f, .16f);

    /// <summary>A brazier. Its coals lie 0.6 m above the ground.</summary>
    public static Shape Brazier()
    {
        Shape shape = new();
        shape.Lathe(Matrix4x4.Identity, 12,
            new(Height: .3f, Radius: .06f, Bronze * .55f), new(.36f, .24f, Bronze * .7f), new(.5f, .36f, Bronze), new(.61f, .4f, Bronze * 1.1f),
            new(.64f, .44f, Bronze * 1.35f),
            new(.64f, .39f, Bronze * .9f), new(.58f, .34f, Coal * .5f), new(.6f, .18f, Coal * .8f), new(.63f, .01f, Coal));
        for (var leg = 0; leg < 3; leg++)
        {
            var frame = Matrix4x4.CreateRotationX(-.24f) * Matrix4x4.CreateRotationY(leg * MathF.Tau / 3 + .4f);
            shape.Block(frame, new(-.04f, -.06f, .33f), new(.04f, .66f, .41f), Iron, bevel: .012f);
            shape.Block(frame, new(-.06f, -.02f, .3f), new(.06f, .04f, .5f), Iron * .9f, .012f);
        }
        return shape;
    }

    /// <summary>A campfire: logs leant together in a ring of stones, a metre and a half across.</summary>
    public static Shape CampFire()
    {
        Shape shape = new();
        Dice dice = new(12);
        for (var stone = 0; stone < 9; stone++)
        {
            var frame = Matrix4x4.CreateScale(dice.Between(.3f, .42f)) * Matrix4x4.CreateTranslation(0, -.04f, .66f)
                * Matrix4x4.CreateRotationY(stone * MathF.Tau / 9 + dice.Around(.1f));
            shape.With(Rock.Carve(stone + 70, 4, new(1.1f, .8f, .9f), new(.5f, .47f, .43f)), frame);
        }
        for (var log = 0; log < 6; log++)
        {
            var frame = Matrix4x4.CreateRotationX(-.85f) * Matrix4x4.CreateTranslation(0, 0, .48f)
                * Matrix4x4.CreateRotationY(log * MathF.Tau / 6 + dice.Around(.2f));
            shape.Lathe(frame, 6, new(-.05f, .07f, Log * .5f), new(.3f, .075f, Log), new(.62f, .05f, new(.12f, .1f, .09f)),
                new(.64f, .01f, Coal * .5f));
        }
        shape.Lathe(Matrix4x4.Identity, 8, new(.02f, .5f, new(.1f, .09f, .085f)), new(.06f, .3f, Coal * .35f),
            new(.1f, .01f, Coal));
        return shape;
    }

    /// <summary>A hearth: a low ring of laid stones, a metre across.</summary>
    public static Shape Hearth()
    {
        Shape shape = new();
        Dice dice = new(13);
        for (var course = 0; course < 2; course++)
            for (var stone = 0; stone < 9; stone++)
            {
                var frame = Matrix4x4.CreateRotationY((stone + course * .5f) * MathF.Tau / 9);
                var tint = new Vector3(.56f, .5f, .42f) * dice.Between(.8f, 1.06f);
                shape.Block(frame, new(-.16f, course * .15f - .03f, .36f + dice.Around(.015f)),
                    new(.16f, .15f + course * .15f, .54f), tint, .025f);
            }
        shape.Lathe(Matrix4x4.Identity, 8, new(.02f, .4f, new(.1f, .09f, .085f)), new(.08f, .25f, Coal * .4f),
            new(.11f, .01f, Coal));
        return shape;
    }
}
