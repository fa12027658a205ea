using System.Numerics;

namespace Content.InterfaceArt.Carving;

/// <summary>Material of a piece. Metal answers light with a sharper glint and a deeper shade than stone.</summary>
/// <param name="Colour">Red, green and blue from 0 to 1.</param>
/// <param name="Metal">How much of it is metal, from 0 for stone to 1 for bronze.</param>
public readonly record struct PieceMaterial(Vector3 Colour, float Metal = 0)
{
    public static readonly PieceMaterial
        Limestone = Of(0xE7DEC9), DeepLimestone = Of(0xE0D6BE), Chalk = Of(0xF0EADB),
        PaleStone = Of(0xD3C8B0), GreyStone = Of(0xADA797);
    public static readonly PieceMaterial
        Ink = Of(0x302A22), Slate = Of(0x3D362D), Umber = Of(0x54422F),
        Moss = Of(0x4F6544), DeepMoss = Of(0x475338);
    public static readonly PieceMaterial Bronze = Of(0x8A6940, 1), DarkBronze = Of(0x7D623B, 1), White = Of(0xFFFFFF);
    public static readonly PieceMaterial Blood = Of(0x8E2A22), Ember = Of(0xDB8029);

    public static PieceMaterial Of(uint hex, float metal = 0) =>
        new(new Vector3(hex >> 16 & 255, hex >> 8 & 255, hex & 255) / 255, metal);
}
