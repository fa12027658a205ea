using Content.InterfaceArt;
using Content.InterfaceArt.Pieces;
using Engine.Canvas;
using Engine.Graphics;

namespace Varrow.Interface;

/// <summary>The look of panels, buttons and texts in both games: limestone, bronze and ink.</summary>
public static class StoneBronzeUiTheme
{
    public static readonly Colour
        Limestone = Hex(0xE7DEC9), Chalk = Hex(0xF4EFE2), ActionLight = Hex(0xFCFBF4), ActionInk = Hex(0x171511), Bronze = Hex(0x8A6940),
        Moss = Hex(0x4F6544), ReadyInk = Hex(0x1B2B20), Ink = Hex(0x302A22), MutedInk = Hex(0x655E50), Disabled = Hex(0xADA797);

    private static readonly Lazy<StoneBronze> LazySkin = new(static () =>
    {
        StoneBronze skin = new();
        // With any other material, the soft edges and lights of these pictures turn dark.
        Graphic.DefaultMaterial = skin.Material("Picture");
        return skin;
    });

    /// <summary>All pictures, fonts and materials, generated when they are first asked for.</summary>
    public static StoneBronze Skin => LazySkin.Value;

    /// <summary>Generates the skin in advance, which takes a while.</summary>
    public static void Prepare() => _ = LazySkin.Value;

    public static Colour Hex(uint value) => new((value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f);

    public static Sprite? Resolve(PlateKind surface) => Skin.Sprite(StoneBronze.Plates + surface);

    /// <summary>Makes an image a plate of this kind. Its former tint and picture are replaced.</summary>
    public static void Apply(Image? image, PlateKind surface)
    {
        if (image == null) return;
        (image.Sprite, image.TemporarySprite, image.IsHollow) = (Resolve(surface), null, false);
        image.EdgeScale = surface is PlateKind.Panel or PlateKind.Ability or PlateKind.TreePanel ? 1.25f : 1;
        image.Colour = Colour.White;
        image.Material = Skin.Material(StoneBronze.Plates + (surface == PlateKind.Input ? "Input Surface" : "Surface"));
        image.Mark = surface == PlateKind.Primary ? 1 : 0;
    }

    /// <summary>Makes a button a plate, also while it is pressed or disabled, with captions that are readable on it.</summary>
    public static void ApplyButton(Button? button, PlateKind surface, PlateKind disabledSurface = PlateKind.Disabled)
    {
        if (button == null) return;
        Apply(button.Target as Image, surface);
        button.PressedSprite = Resolve(surface == PlateKind.Primary ? PlateKind.Selection : PlateKind.Input);
        button.DisabledSprite = Resolve(surface == PlateKind.MutedCard ? PlateKind.MutedCard : disabledSurface);
        var ink = TextOn(surface, button.Interactable);
        foreach (var label in button.Owner.GetAllInChildren<Label>(includeInactive: true)) label.Colour = ink;
    }

    /// <summary>Makes a button a bronze plate with a cross, which replaces its caption.</summary>
    public static void ApplyCloseButton(Button? button)
    {
        if (button == null) return;
        ApplyButton(button, PlateKind.Bronze);
        foreach (var label in button.Owner.GetAllInChildren<Label>(includeInactive: true))
        {
            LocalizedText.SetLiteral(label, "×");
            label.Owner.SetActive(false);
        }
        var place = button.Transform.Child("Close Icon");
        var icon = place != null ? place.Get<StoneBronzeOrnament>() : null;
        if (icon == null) icon = new SceneObject("Close Icon", button.Transform).Add<StoneBronzeOrnament>();
        (icon.Kind, icon.Colour, icon.TakesPointers) = (StoneBronzeOrnament.Motif.Close, Chalk, false);
        icon.Box.Fill().Span(new(.25f), new(.75f));
    }

    /// <summary>Returns a text colour that is readable on the plate.</summary>
    public static Colour TextOn(PlateKind surface, bool usable = true) => surface switch
    {
        PlateKind.Primary => usable ? ActionLight : Chalk,
        PlateKind.Bronze or PlateKind.Selection or PlateKind.Ability or PlateKind.SelectedCard => Chalk,
        _ => Ink,
    };
}
