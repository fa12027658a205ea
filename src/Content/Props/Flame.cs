using System.Numerics;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>Cards and specks for the fire shader: tongues of flame, glow, smoke, and what floats in the air.</summary>
public static class Flame
{
    /// <summary>How the shader tells them apart, in a normal's third part.</summary>
    private const float Tongue = 0, Glow = 1, Column = .5f, Mote = -1;

    public static void Fire(Shape shape, Vector3 foot, Dice dice)
    {
        Card(shape, foot + new Vector3(0, .3f, 0), 2.4f, Glow, dice.Next(), Vector3.One);
        for (int tongue = 0; tongue < 3; tongue++)
        {
            float size = .95f - .2f * tongue;
            Vector3 aside = new Vector3(dice.Around(.12f), 0, dice.Around(.12f)) * tongue;
            Card(shape, foot + aside + Vector3.UnitY * size * .84f, size, Tongue, dice.Next(), Vector3.One);
        }
    }

    /// <summary>Heat without flame, under ruins that still smoulder.</summary>
    public static void Smoulder(Shape shape, Vector3 foot, float size) => Card(shape, foot, size, Glow, .3f, Vector3.One);

    public static void Smoke(Shape shape, Vector3 foot, float height, Vector3 colour, Dice dice) =>
        Card(shape, foot + Vector3.UnitY * height * .48f, height / 2, Column, dice.Next(), colour);

    /// <summary>Specks in a box that the shader keeps about the eye.</summary>
    public static void Air(Shape shape, Motes motes)
    {
        Dice dice = new(77);
        for (int mote = 0; mote < motes.Count; mote++)
        {
            Vector3 place = new Vector3(dice.Next(), dice.Next(), dice.Next()) * 16, colour = dice.Pick<Vector3>(motes.Colours);
            float seed = dice.Next(), size = Size(motes.Size * dice.Between(.6f, 1.5f));
            shape.Face(
                shape.Point(place, new(-1, -.58f, Mote), colour, seed, size),
                shape.Point(place, new(1, -.58f, Mote), colour, seed, size),
                shape.Point(place, new(0, 1, Mote), colour, seed, size));
        }
    }

    private static void Card(Shape shape, Vector3 middle, float size, float kind, float seed, Vector3 colour)
    {
        uint Corner(float x, float y) => shape.Point(middle, new(x, y, kind), colour, seed, Size(size));
        shape.Face(Corner(-1, -1), Corner(1, -1), Corner(1, 1), Corner(-1, 1));
    }

    /// <summary>Sizes from a centimetre to forty metres in eight bits.</summary>
    private static float Size(float metres) => MathF.Sqrt(metres / 40);
}
