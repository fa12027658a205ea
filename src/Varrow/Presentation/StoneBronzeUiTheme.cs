using Content.Skin;
using Content.Skin.Pieces;
using Engine.Canvas;
using Engine.Graphics;

namespace Varrow.Presentation;

/// <summary>Limestone, bronze and ink: what panels, buttons and texts of both games look like.</summary>
public static class StoneBronzeUiTheme
{
    public static readonly Colour
        Limestone = Hex(0xE7DEC9), Chalk = Hex(0xF4EFE2), ActionLight = Hex(0xFCFBF4), ActionInk = Hex(0x171511), Bronze = Hex(0x8A6940),
        Moss = Hex(0x4F6544), ReadyInk = Hex(0x1B2B20), Ink = Hex(0x302A22), MutedInk = Hex(0x655E50), Disabled = Hex(0xADA797);

    private static readonly Lazy<StoneBronze> Made = new(static () => new());

    /// <summary>All pictures, fonts and materials, carved when they are first asked for.</summary>
    public static StoneBronze Skin => Made.Value;

    /// <summary>Begins to carve on other cores.</summary>
    public static void Prepare() => Task.Run(static () => _ = Made.Value);

    public static Colour Hex(uint value) => new((value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f);

    public static Sprite? Resolve(Surface surface) => Skin.Sprite(StoneBronze.Plates + surface);

    /// <summary>Makes an image a plate of that kind.</summary>
    public static void Apply(Image image, Surface surface)
    {
        image.Sprite = Resolve(surface);
        image.EdgeScale = surface is Surface.Panel or Surface.Ability or Surface.TreePanel ? 1.25f : 1;
        image.Colour = Colour.White;
        image.Material = Skin.Material(StoneBronze.Plates + (surface == Surface.Input ? "Input Surface" : "Surface"));
        image.Mark = surface == Surface.Primary ? 1 : 0;
    }

    /// <summary>The colour in which a text can be read on a plate.</summary>
    public static Colour TextOn(Surface surface, bool usable = true) => surface switch
    {
        Surface.Primary => usable ? ActionLight : Chalk,
        Surface.Bronze or Surface.Selection or Surface.Ability or Surface.SelectedCard => Chalk,
        _ => Ink,
    };
}
