using System.Globalization;
using System.Numerics;

namespace Engine.Numerics;

/// <summary>A colour as a screen shows it, 1 being full; more than 1 glows. Converts to and from four plain numbers.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(0, 0, 0, 0);

    public static implicit operator Vector4(Colour colour) => new(colour.R, colour.G, colour.B, colour.A);

    public static implicit operator Colour(Vector4 numbers) => new(numbers.X, numbers.Y, numbers.Z, numbers.W);

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>Makes a colour brighter or darker; its alpha stays.</summary>
    public static Colour operator *(Colour colour, float light) => new(colour.R * light, colour.G * light, colour.B * light, colour.A);

    public static Colour Mix(Colour from, Colour to, float share) =>
        Vector4.Lerp(from, to, Math.Clamp(share, 0, 1));

    /// <summary>Reads a colour like "#RRGGBB" or "#RRGGBBAA".</summary>
    public static Colour Of(string code)
    {
        if (code is not ['#', .. { Length: 6 or 8 } digits] || !uint.TryParse(digits, NumberStyles.HexNumber, null, out var bits))
            throw new FormatException($"\"{code}\" is no colour like #RRGGBB.");
        if (digits.Length == 6) bits = bits << 8 | 255;
        return new((bits >> 24) / 255f, (bits >> 16 & 255) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f);
    }

    public Colour Faded(float alpha) => this with { A = A * alpha };

    /// <summary>Returns the colour as four bytes, red in the lowest.</summary>
    public uint Packed()
    {
        var bytes = Vector4.Clamp(new(R, G, B, A), Vector4.Zero, Vector4.One) * 255 + new Vector4(.5f);
        return (uint)bytes.X | (uint)bytes.Y << 8 | (uint)bytes.Z << 16 | (uint)bytes.W << 24;
    }
}
