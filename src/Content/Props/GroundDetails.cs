using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>Small things that show only from nearby, and keep open land from looking like a carpet. All are light grey and take a colour.</summary>
public static class GroundDetails
{
    /// <summary>Late flowers, as high as the grass. From above hardly more than their heads can be seen.</summary>
    public static Shape Flowers(int seed)
    {
        const int rays = 5;
        Shape shape = new();
        Dice dice = new(seed);
        for (var flower = 0; flower < 6; flower++)
        {
            Vector3 top = new(dice.Around(.55f), dice.Between(.2f, .45f), dice.Around(.55f));
            var (tone, reach, turn) = (Vector3.One * dice.Between(.82f, 1.1f), dice.Between(.055f, .115f), dice.Next());
            var heart = shape.Add(top, Vector3.UnitY, tone * .8f);
            for (var ray = 0; ray < rays; ray++)
            {
                var (sin, cos) = MathF.SinCos((ray + turn) * MathF.Tau / rays);
                shape.Add(top + new Vector3(sin * reach, -.02f, cos * reach), Vector3.UnitY, tone);
            }
            for (var ray = 0; ray < rays; ray++) shape.Face(heart, heart + 1 + ray, heart + 1 + (ray + 1) % rays);
        }
        return shape;
    }

    /// <summary>A few stones, sunk into the turf.</summary>
    public static Shape Stones(int seed)
    {
        Shape shape = new();
        Dice dice = new(seed);
        for (var stone = 0; stone < 3; stone++)
        {
            var size = dice.Between(.14f, .42f);
            shape.With(Rock.Carve(seed * 7 + stone, 5, new(size * 1.3f, size * .7f, size), Vector3.One * dice.Between(.88f, 1.06f)),
                Matrix4x4.CreateRotationY(dice.Next() * MathF.Tau) * Matrix4x4.CreateTranslation(dice.Around(.8f), -.04f, dice.Around(.8f)));
        }
        return shape;
    }
}
