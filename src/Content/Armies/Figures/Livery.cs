using System.Numerics;
using Content.Bodies;

namespace Content.Armies.Figures;

/// <summary>Cloth that shows which side a fighter is on. It is grey in the mesh, and dyed when it is drawn.</summary>
public static class Livery
{
    /// <summary>Brightness of the grey cloth, which shows a dye unchanged.</summary>
    private const float Undyed = .62f;

    /// <summary>Returns the piece in the colour of its wearer's side. A lower depth makes it darker.</summary>
    public static Piece InLivery(this Piece piece, float depth = 1) =>
        piece with { Paint = piece.Paint with { Colour = new(Undyed * depth), Livery = 1 } };

    public static IEnumerable<Piece> InLivery(this IEnumerable<Piece> pieces, float depth = 1) =>
        pieces.Select(piece => piece.InLivery(depth));

    /// <summary>
    /// Packs a dye into the one number that a copy's placement has for it: three bytes, of which 128 is the paint's own brightness.
    /// </summary>
    public static float Pack(Vector3 dye)
    {
        var parts = Vector3.Clamp(dye / Undyed * 128, Vector3.Zero, new(255));
        return MathF.Round(parts.X) + MathF.Round(parts.Y) * 256 + MathF.Round(parts.Z) * 65536;
    }
}
