using System.Numerics;
using Content.Bodies;

namespace Content.Armies.Figures;

/// <summary>The colours by which one tells whose people they are. Cloth in livery is woven grey and dyed by whoever shows it.</summary>
public static class Livery
{
    public static readonly Vector3 Teal = Dyes.Hex(0x1f6262);
    public static readonly Vector3 Ochre = Dyes.Hex(0xad7829);
    public static readonly Vector3 Burgundy = Dyes.Hex(0x5c2230);
    public static readonly Vector3 Night = Dyes.Hex(0x3a3547);

    /// <summary>The grey that takes a dye as it is.</summary>
    private const float Undyed = .62f;

    /// <summary>Has a piece dyed in its wearer's colour; a darker one for what shows less.</summary>
    public static Piece InLivery(this Piece piece, float depth = 1) =>
        piece with { Paint = piece.Paint with { Colour = new(Undyed * depth), Livery = 1 } };

    public static IEnumerable<Piece> InLivery(this IEnumerable<Piece> pieces, float depth = 1) =>
        pieces.Select(piece => piece.InLivery(depth));

    /// <summary>A dye as a copy's placement carries it: three bytes, of which 128 is the paint's own brightness.</summary>
    public static float Pack(Vector3 dye)
    {
        var parts = Vector3.Clamp(dye / Undyed * 128, Vector3.Zero, new(255));
        return MathF.Round(parts.X) + MathF.Round(parts.Y) * 256 + MathF.Round(parts.Z) * 65536;
    }
}
