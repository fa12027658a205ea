using Content.InterfaceArt;
using Content.InterfaceArt.Pieces;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Text;

namespace Varrow.Interface;

/// <summary>
/// Creates the parts that the views of both games consist of. A new part covers its parent until it is placed. Texts are given in
/// English and shown in the player's language.
/// </summary>
public static partial class UiFactory
{
    /// <summary>
    /// Distances of a frame from the edges of a plate and of a large slab, of the content from a frame, and of the content from a framed
    /// edge.
    /// </summary>
    public const float OrnamentInset = 14, OrnamentInsetSlab = 40, OrnamentGap = 8, OrnamentClearance = 33;

    public static readonly Colour
        Ink = StoneBronzeUiTheme.Ink, MutedInk = StoneBronzeUiTheme.MutedInk, Chalk = StoneBronzeUiTheme.Chalk, Bronze = StoneBronzeUiTheme.Bronze,
        Moss = StoneBronzeUiTheme.Moss, Blood = StoneBronzeUiTheme.Hex(0x8E2A22), OrnamentInk = Ink.Faded(.55f);

    private static StoneBronze Skin => StoneBronzeUiTheme.Skin;

    /// <summary>Creates a page over the game's picture.</summary>
    /// <param name="scale">Pixels in one unit of the page.</param>
    /// <param name="order">Pages with a higher order lie above it.</param>
    public static Box Page(string name, float scale, int order)
    {
        var root = new SceneObject(name).Add<CanvasRoot>();
        (root.ReferenceSize, root.Order) = (Screen.Size / scale, order);
        return root.Box;
    }

    public static Box Group(this Box parent, string name) => new SceneObject(name, parent.Transform).Add<Box>().Fill();

    public static Image Image(this Box parent, string name, Sprite? sprite = null, Colour? colour = null)
    {
        var image = new SceneObject(name, parent.Transform).Add<Image>();
        (image.Sprite, image.Colour) = (sprite, colour ?? Colour.White);
        image.Box.Fill();
        return image;
    }

    public static Image Sprite(
        this Box parent, string name, Sprite? sprite, Vector2 anchor, Vector2 at, Vector2 size, Colour? colour = null)
    {
        var image = parent.Image(name, sprite, colour);
        image.Box.Place(anchor, Anchor.Middle, at, size);
        return image;
    }

    /// <summary>Adds a picture by its name in the skin.</summary>
    public static Image Sign(this Box parent, string picture, Vector2 anchor, Vector2 at, float size) =>
        parent.Sprite(picture, Skin.Sprite(picture), anchor, at, new(size));

    /// <param name="scale">Divides the width of the plate's edges, so that small plates have narrower ones.</param>
    public static Image Plate(this Box parent, string name, PlateKind surface, float scale = 1)
    {
        var plate = parent.Image(name);
        StoneBronzeUiTheme.Apply(plate, surface);
        if (scale != 1) plate.EdgeScale = scale;
        return plate;
    }

    public static Image Plate(
        this Box parent, string name, PlateKind surface, Vector2 anchor, Vector2 pivot, Vector2 at, Vector2 size, float scale = 1)
    {
        var plate = parent.Plate(name, surface, scale);
        plate.Box.Place(anchor, pivot, at, size);
        return plate;
    }

    public static Image FullScreen(this Box parent, string name, Sprite? sprite, Colour colour) => parent.Image("Fx" + name, sprite, colour);

    public static Label Label(
        this Box parent, string name, string english, TextRole role, float size, Colour? colour = null,
        TextAlignment alignment = TextAlignment.Centre)
    {
        var label = new SceneObject(name, parent.Transform).Add<Label>();
        label.Style = new(FontOf(role), size) { Alignment = alignment, LetterSpacing = role == TextRole.Caption ? 6 : 0 };
        (label.Material, label.Colour) = (Skin.Material(StoneBronze.Plates + RoleMaterial(role)), colour ?? Ink);
        label.Box.Fill();
        if (english.Length > 0) LocalizedText.Set(label, english);
        return label;
    }

    /// <summary>Adds a text on one line. It is placed by its middle or, if it is aligned to a side, by that side.</summary>
    public static Label Label(
        this Box parent, string name, string english, TextRole role, float size, Vector2 anchor, Vector2 at, float width, Colour? colour = null,
        TextAlignment alignment = TextAlignment.Centre)
    {
        var label = parent.Label(name, english, role, size, colour, alignment);
        label.Style = label.Style with { Wraps = false };
        label.Box.Place(anchor, new((int)alignment % 3 / 2f, .5f), at, new(width, 1.5f * size));
        return label;
    }

    /// <summary>Lets a text shrink until it fits into its box.</summary>
    public static Label BestFit(this Label label, float smallest)
    {
        label.Style = label.Style with { SmallestSize = smallest, Overflow = TextOverflow.Ellipsis };
        return label;
    }

    /// <summary>Keeps a text on one line and lets it shrink until it fits into its box.</summary>
    public static Label OneLine(this Label label, float smallest)
    {
        label.Style = label.Style with { Wraps = false };
        return label.BestFit(smallest);
    }

    /// <summary>Keeps a text on one line and lets it shrink to seven tenths of its size until it fits into its box.</summary>
    public static Label OneLine(this Label label) => label.OneLine(.7f * label.Style.Size);

    /// <summary>Shows tags in a text instead of obeying them, since other people or their machines wrote it.</summary>
    public static Label WithoutTags(this Label label)
    {
        label.Style = label.Style with { Tags = false };
        return label;
    }

    /// <summary>Gives texts that stand side by side one common size, which suits the longest.</summary>
    public static void FitAlike(float smallest, float largest, params ReadOnlySpan<Label> labels)
    {
        var size = largest;
        foreach (var label in labels)
        {
            label.Style = label.Style with { Size = largest };
            size = MathF.Min(size, label.BestFit(smallest).LayoutResult.FontSize);
        }
        foreach (var label in labels) label.Style = label.Style with { Size = size };
    }

    public static string RoleMaterial(TextRole role) => role switch
    {
        TextRole.Heading => "PvP Heading",
        TextRole.Caption => "HUD Caption",
        TextRole.Emphasis => "Emphasis Caption",
        TextRole.Small or TextRole.Narrow => "Small Text",
        TextRole.World => "World Text",
        TextRole.Body => "Body Text",
    };

    private static Font FontOf(TextRole role) => role switch
    {
        TextRole.Body or TextRole.Small => Skin.Regular,
        TextRole.Narrow => Skin.Narrow,
        TextRole.Heading or TextRole.Caption or TextRole.Emphasis or TextRole.World => Skin.SemiBold,
    };
}
