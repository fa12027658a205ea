using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Colours along a line from 0 to 1, each with the place where it is reached.</summary>
public sealed class Gradient(params (float At, Colour Colour)[] keys)
{
    public static readonly Gradient White = new((0, Colour.White));

    public static Gradient Line(Colour from, Colour to) => new((0, from), (1, to));

    /// <summary>Returns a gradient of one colour.</summary>
    public static Gradient Plain(Colour colour) => new((0, colour));

    /// <summary>Returns a gradient with separate keys for colour and alpha.</summary>
    public static Gradient Of((float At, Colour Colour)[] colours, (float At, float Alpha)[] alphas)
    {
        Gradient colour = new(colours);
        Curve alpha = new([.. alphas.Select(key => new System.Numerics.Vector2(key.At, key.Alpha))]);
        return new([.. colours.Select(key => key.At).Concat(alphas.Select(key => key.At)).Distinct().Order()
            .Select(at => (at, colour.At(at) with { A = alpha.At(at) }))]);
    }

    public Colour At(float place)
    {
        if (place <= keys[0].At) return keys[0].Colour;
        for (var i = 1; i < keys.Length; i++)
            if (place < keys[i].At)
                return Colour.Mix(keys[i - 1].Colour, keys[i].Colour, (place - keys[i - 1].At) / (keys[i].At - keys[i - 1].At));
        return keys[^1].Colour;
    }
}
